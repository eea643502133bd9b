#include "scene.glsl"
in vec3 worldPosition;
uniform vec4 _Color;
uniform float _Size;
uniform sampler2D _MainTex;
out vec4 pixel;

void main()
{
    vec3 colour = _Color.rgb * texture(_MainTex, worldPosition.xz / _Size).rgb;
    colour *= colour * lightOn(vec3(0., 1., 0.), worldPosition);
    pixel = vec4(graded(hazed(colour, worldPosition)), 1.);
}
