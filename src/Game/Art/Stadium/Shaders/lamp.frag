#include "scene.glsl"
in vec3 worldPosition, surfaceNormal;
in vec2 surfaceUv;
in vec4 surfaceColour;
uniform vec4 _EmissionColor;
uniform sampler2D _MainTex;
out vec4 pixel;

void main()
{
    vec3 colour = texture(_MainTex, surfaceUv).rgb;
    colour *= colour;
    pixel = vec4(shining(hazed(colour * (skyLight + _EmissionColor.rgb * colour.g * 6.), worldPosition)), 1.);
}
