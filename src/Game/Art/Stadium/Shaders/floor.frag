#include "scene.glsl"
#include "snow.glsl"
in vec3 worldPosition;
in vec4 surfaceColour;
uniform vec4 _Color;
uniform float _OpenAir;
out vec4 pixel;

void main()
{
    vec3 grain = texture(_Noise, worldPosition.xz * .11).rgb;
    vec3 colour = surfaceColour.rgb * _Color.rgb;
    colour *= colour * (.85 + .3 * grain.r);
#ifdef SNOW
    colour = mix(colour, snowColour(grain.b), snowAt(worldPosition.xz, grain.g, grain.b));
#endif
    float sun = max(sunReaching(worldPosition), _OpenAir * (1. - .85 * lampsAround)) * lightDirection.y;
    pixel = vec4(graded(hazed(colour * (skyLight * .85 * surfaceColour.a + lightColour * sun), worldPosition)), 1.);
}
