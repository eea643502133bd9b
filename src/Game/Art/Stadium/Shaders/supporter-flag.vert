#include "place.glsl"
// Everybody swings his flag from side to side at a beat of his own, and the cloth trails behind.
layout(location = 0) in vec3 position; // the hands on the pole
layout(location = 1) in vec3 normal;   // along the row of seats
layout(location = 2) in vec2 uv;       // metres along the row and up the pole
layout(location = 3) in vec4 colour;   // pattern, beat, 1 for the pole
uniform float time;
out vec2 cloth;
out float fold;
flat out vec2 kind;

void main()
{
    float beat = time * (1.5 + colour.g) + colour.g * 40., away = uv.x * (1. - colour.b);
    float swing = sin(beat) * .42, sine = sin(swing), cosine = cos(swing);
    float wave = sin(away * 2.1 - time * 7. + colour.g * 20.);
    vec2 p = vec2(uv.x * .92, uv.y + wave * away * .05 - away * .10);
    vec3 outward = vec3(normal.z, 0., -normal.x);
    vec3 local = normal * (p.x * cosine + p.y * sine) + vec3(0., p.y * cosine - p.x * sine, 0.) + outward * (wave * away * .16 + cos(beat) * p.y * .10);
    cloth = uv;
    fold = cos(away * 2.1 - time * 7. + colour.g * 20.) * min(away, 1.);
    kind = colour.rb;
    show(placed(position + local));
}
