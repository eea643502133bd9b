#include "scene.glsl"
#include "snow.glsl"
in vec3 worldPosition, surfaceNormal;
in vec2 surfaceUv;
in vec4 surfaceColour;
uniform vec4 _Color;
uniform sampler2D _MainTex;
uniform float _OpenAir;
out vec4 pixel;

void main()
{
    vec2 p = worldPosition.xz;
    vec3 grain = texture(_Noise, p * .11).rgb;
    vec3 colour = surfaceColour.rgb * _Color.rgb * texture(_MainTex, surfaceUv).rgb;
    colour *= colour * (.85 + .3 * grain.r);
    colour = mix(colour, snowColour(grain.b), snowAt(p));
    float sun = max(sunReaching(worldPosition), _OpenAir) * lightDirection.y;
    pixel = vec4(graded(hazed(colour * (skyLight * .85 * surfaceColour.a + lightColour * sun), worldPosition)), 1.);
}
