// Draws a finished picture with smooth edges. Where brightness jumps, the edge is followed to both ends: how far along
// it we are tells how much of this pixel the other side would cover, had the edge been drawn finely.
uniform sampler2D _MainTex;
uniform vec2 size;
out vec4 pixel;

const int LOOKS = 5;

float at(ivec2 p)
{
    vec3 colour = texelFetch(_MainTex, p, 0).rgb;
    return colour.g + colour.r * .5;
}

void main()
{
    ivec2 here = clamp(ivec2(gl_FragCoord.xy), ivec2(1), ivec2(size) - 2);
    vec4 own = texelFetch(_MainTex, here, 0);
    float m = own.g + own.r * .5;
    float n = at(here + ivec2(0, 1)), s = at(here - ivec2(0, 1)), e = at(here + ivec2(1, 0)), w = at(here - ivec2(1, 0));
    float brightest = max(m, max(max(n, s), max(e, w))), contrast = brightest - min(m, min(min(n, s), min(e, w)));

    // Does brightness change more from row to row, or from column to column?
    bool level = max(abs(n - m), abs(s - m)) >= max(abs(e - m), abs(w - m));
    ivec2 along = level ? ivec2(1, 0) : ivec2(0, 1), across = level ? ivec2(0, 1) : ivec2(1, 0);
    float ahead = level ? n : e, behind = level ? s : w;
    if (abs(behind - m) > abs(ahead - m))
    {
        across = -across;
        ahead = behind;
    }

    // Between the two rows lies the mean of both, until one of them turns.
    float sum = m + ahead, turned = abs(ahead - m) * .5;
    float left = 0., right = 0., leftEnd = 0., rightEnd = 0.;
    bool isEdge = contrast > max(.06, brightest * .125);
    for (int i = isEdge ? 0 : LOOKS; i < LOOKS; i++)
    {
        // The farther away, the less a pixel matters.
        float pace = i < 2 ? 1. : 2.;
        left += abs(leftEnd) < turned ? pace : 0.;
        right += abs(rightEnd) < turned ? pace : 0.;
        ivec2 a = here - along * int(left), b = here + along * int(right);
        leftEnd = at(a) + at(a + across) - sum;
        rightEnd = at(b) + at(b + across) - sum;
        if (min(abs(leftEnd), abs(rightEnd)) >= turned) break;
    }

    // Only the half of the step that bends towards this pixel covers it.
    float nearer = min(left, right), end = left < right ? leftEnd : rightEnd;
    float share = isEdge && (end < 0.) != (m < ahead) ? .5 - nearer / (left + right) : 0.;
    pixel = mix(own, texelFetch(_MainTex, here + across, 0), share);
}
