#include "scene.glsl"
in vec3 worldPosition, surfaceNormal;
in vec2 surfaceUv;
in vec4 surfaceColour; // its opacity: how brightly it glows
uniform vec4 _Color;
out vec4 pixel;

void main()
{
    vec3 colour = surfaceColour.rgb * surfaceColour.rgb;
    // What faces down is a clear sheet in the roof: the sky shines through it.
    // By night there is none to speak of, and the lamps give them a little.
    vec3 light = normalize(surfaceNormal).y < -.5 ? colour * skyLight * mix(1.5, .2, lampsAround) : colour * (skyLight * .35 + surfaceColour.a * 2.4 * _Color.rgb);
    pixel = vec4(graded(hazed(light, worldPosition)), 1.);
}
