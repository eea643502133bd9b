# Sourced by play, test and bench: makes sure that the system libraries are there.
# On Debian and Ubuntu missing ones are installed; elsewhere one line says what is missing.

here="$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd)"
export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1 DOTNET_SKIP_FIRST_TIME_EXPERIENCE=1

need_packages() {
    local missing=() name
    for name in "$@"; do
        dpkg-query -W -f='${Status}' "$name" 2>/dev/null | grep -q 'ok installed' || missing+=("$name")
    done
    [ ${#missing[@]} -eq 0 ] && return 0

    local as_root=()
    if [ "$(id -u)" -ne 0 ]; then
        command -v sudo >/dev/null || { echo "Please install: ${missing[*]}" >&2; return 0; }
        as_root=(sudo)
    fi
    echo "Installing what the game needs: ${missing[*]}" >&2
    "${as_root[@]}" apt-get update -qq >/dev/null
    DEBIAN_FRONTEND=noninteractive "${as_root[@]}" apt-get install -y -qq --no-install-recommends "${missing[@]}" >/dev/null
}

if command -v dpkg-query >/dev/null && command -v apt-get >/dev/null; then
    icu="$(apt-cache pkgnames libicu 2>/dev/null | grep -E '^libicu[0-9]+$' | sort -V | tail -n 1)"
    need_packages libgl1 libgl1-mesa-dri libfontconfig1 libx11-6 libxrandr2 libxinerama1 libxcursor1 libxi6 \
        xvfb xauth fonts-noto-core fonts-noto-extra fonts-noto-cjk ${icu:+"$icu"}
else
    echo "Not a Debian system: the game needs OpenGL, fontconfig, X11 and the Noto Sans fonts." >&2
fi

# Runs a command with the user's display, or with a virtual one where there is none.
with_display() {
    if [ -n "${DISPLAY:-}${WAYLAND_DISPLAY:-}" ] && [ -z "${WHISTLEMARK_VIRTUAL:-}" ]; then
        "$@"
    else
        [ -n "${WHISTLEMARK_VIRTUAL:-}" ] || echo "No display found: using a virtual one that nobody sees." >&2
        xvfb-run -a -s "-screen 0 ${WHISTLEMARK_SCREEN:-2560x1440}x24 +extension GLX" "$@"
    fi
}
