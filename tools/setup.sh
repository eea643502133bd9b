# Sourced by play, test and bench: makes sure that the system libraries are there.
# On Debian and Ubuntu missing ones are installed; elsewhere one line says what is missing.

# Without links in it: the builder would take one project under two paths for two.
here="$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd -P)"
export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1 DOTNET_SKIP_FIRST_TIME_EXPERIENCE=1

# Takes names of packages. Those that carry a version or a release in their name are given as a pattern.
need_packages() {
    local missing=() names=() name installed
    installed="$(dpkg-query -W -f='${Package} ${Status}\n' | sed -n 's/ [^ ]* ok installed$//p')"
    for name in "$@"; do grep -qxE "$name" <<< "$installed" || missing+=("$name"); done
    [ ${#missing[@]} -eq 0 ] && return 0

    local as_root=()
    if [ "$(id -u)" -ne 0 ]; then
        command -v sudo >/dev/null || { echo "Please install: ${missing[*]}" >&2; return 0; }
        as_root=(sudo)
    fi
    echo "Installing what the game needs: ${missing[*]}" >&2
    # A fresh machine doesn't know any package before the first update.
    "${as_root[@]}" apt-get update -qq >/dev/null || true
    for name in "${missing[@]}"; do names+=("$(apt-cache pkgnames | grep -xE "$name" | sort -V | tail -n 1 || true)"); done
    "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends ${names[*]} >/dev/null ||
        echo "That failed; the game may not start, or be silent, until they are there." >&2
}

if command -v dpkg-query >/dev/null && command -v apt-get >/dev/null; then
    need_packages libgl1 libgl1-mesa-dri libfontconfig1 libx11-6 libxrandr2 libxinerama1 libxcursor1 libxi6 libpulse0 \
        'libasound2(t64)?' 'libicu[0-9]+' xvfb xauth fonts-noto-core fonts-noto-extra fonts-noto-cjk
else
    echo "Not a Debian system: the game needs OpenGL, fontconfig, ICU, X11 and the Noto Sans fonts, and ALSA or PulseAudio for its sound." >&2
fi

# Runs a command with the user's display, or with a virtual one where there is none.
with_display() {
    if [ -n "${DISPLAY:-}" ] && [ -z "${WHISTLEMARK_VIRTUAL:-}" ]; then
        "$@"
    else
        [ -n "${WHISTLEMARK_VIRTUAL:-}" ] || echo "No X display found (on Wayland, Xwayland gives one): using a virtual one that nobody sees." >&2
        xvfb-run -a -s "-screen 0 ${WHISTLEMARK_SCREEN:-2560x1440}x24 +extension GLX" "$@"
    fi
}
