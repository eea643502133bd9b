#include "place.glsl"
layout(location = 0) in vec3 position;
layout(location = 2) in vec2 uv;
layout(location = 3) in vec4 colour;
out vec2 place;
flat out vec2 row;
out float sky;

void main()
{
    place = uv;
    row = colour.rg * 255.;
    sky = colour.a;
    show(placed(position));
}
