#include "scene.glsl"
in vec3 worldPosition, surfaceNormal;
in vec2 surfaceUv;
in vec4 surfaceColour;
uniform vec4 _Color;
uniform sampler2D _MainTex;
out vec4 pixel;

void main()
{
    vec3 toEye = normalize(eye - worldPosition), normal = normalize(surfaceNormal);
    // Light shines through cloth: its far side is only a little darker.
    float towards = dot(normal, lightDirection) * sign(dot(normal, toEye));
    vec3 colour = surfaceColour.rgb * _Color.rgb * texture(_MainTex, surfaceUv).rgb;
    vec3 light = skyLight * (.55 + .2 * abs(normal.y)) + lightColour * sunReaching(worldPosition) * (towards > 0. ? .2 + .7 * towards : .2 - .2 * towards);
    light += lampsAround * lightColour * (.34 + .12 * normal.x * normal.x);
    pixel = vec4(graded(hazed(colour * colour * light, worldPosition)), 1.);
}
