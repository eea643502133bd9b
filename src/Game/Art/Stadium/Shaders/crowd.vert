#include "place.glsl"
layout(location = 0) in vec3 position;
layout(location = 2) in vec2 uv;
layout(location = 3) in vec4 colour;
uniform float _Excitement;
out vec2 place;
flat out vec2 row;
out float sky;

const float HEIGHT = 1.56, TALLEST = 1.34, HIGHEST_JUMP = .28;

void main()
{
    // The strip ends where nobody's head can be: painting nothing costs as much as painting people.
    float top = min((TALLEST + HIGHEST_JUMP * _Excitement) / HEIGHT, 1.);
    place = vec2(uv.x, uv.y * top);
    row = colour.rg * 255.;
    sky = colour.a;
    show(placed(position - vec3(0., uv.y * (1. - top) * HEIGHT, 0.)));
}
