#include "place.glsl"
// A large cloth that many hands hold up: it swells and sinks a little all over.
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 uv;
layout(location = 3) in vec4 colour;
uniform float time;
out vec3 surfaceNormal;
out vec2 surfaceUv;
out vec4 surfaceColour;

void main()
{
    float swell = sin(position.x * .55 + time * 1.7) * .5 + sin(position.x * .23 - position.y * .6 + time * 2.3) * .5;
    float slope = cos(position.x * .55 + time * 1.7) * .28 + cos(position.x * .23 - position.y * .6 + time * 2.3) * .12;
    surfaceNormal = placedNormal(normalize(normal - vec3(slope, 0., 0.)));
    surfaceUv = uv;
    surfaceColour = colour;
    show(placed(position + normal * swell * .35));
}
