#include "scene.glsl"
in vec3 worldPosition, surfaceNormal;
in vec2 surfaceUv;
in vec4 surfaceColour;
uniform vec4 _Color, _EmissionColor;
uniform sampler2D _MainTex;
out vec4 pixel;

void main()
{
    vec4 base = surfaceColour * _Color;
    vec4 texel = texture(_MainTex, surfaceUv);
    vec3 colour = base.rgb * texel.rgb / max(texel.a, .004);
    colour = colour * colour * lightOn(normalize(surfaceNormal), worldPosition) + _EmissionColor.rgb;
    float opacity = base.a * texel.a;
    pixel = vec4(graded(hazed(colour, worldPosition)) * opacity, opacity);
}
