#include "scene.glsl"
in vec3 worldPosition, surfaceNormal;
in vec2 surfaceUv;
in vec4 surfaceColour; // its opacity: how much open sky this place sees
uniform vec4 _Color, _EmisColor;
#ifdef PATTERN
uniform sampler2D _MainTex;
#endif
uniform float _OpenAir; // 1 for what stands outside and never under the roof
out vec4 pixel;

void main()
{
    vec3 normal = normalize(surfaceNormal);
    vec3 colour = surfaceColour.rgb * _Color.rgb;
#ifdef PATTERN
    colour *= texture(_MainTex, surfaceUv).rgb;
#endif
    colour *= colour;
    float sun = max(sunReaching(worldPosition), _OpenAir * (1. - .85 * lampsAround)) * max(dot(normal, lightDirection), .4 * lampsAround);
    vec3 light = mix(groundLight, skyLight, normal.y * .5 + .5) * surfaceColour.a + lightColour * sun;
    pixel = vec4(graded(hazed(colour * light + _EmisColor.rgb * _EmisColor.rgb * .15 * surfaceColour.a, worldPosition)), 1.);
}
