#include "place.glsl"
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 uv;
layout(location = 3) in vec4 colour;
out vec3 surfaceNormal;
out vec2 surfaceUv;
out vec4 surfaceColour;

void main()
{
    surfaceNormal = placedNormal(normal);
    surfaceUv = uv;
    surfaceColour = colour;
    show(placed(position));
}
