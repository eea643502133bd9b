#include "scene.glsl"
in vec3 worldPosition, surfaceNormal;
in vec2 surfaceUv; // metres of net
in vec4 surfaceColour;
uniform vec4 _Color;
out vec4 pixel;

void main()
{
    vec2 mesh = surfaceUv / .12, blur = fwidth(mesh);
    vec2 cord = abs(fract(mesh) - .5);
    vec2 on = smoothstep(.5 - .075 - blur, vec2(.5 - .03), cord);
    // Too far away to tell the cords apart, the net is an even veil.
    on = mix(on, vec2(.13), clamp(blur * 1.6 - .4, 0., 1.));
    float opacity = max(on.x, on.y) * .85;
    vec3 light = _Color.rgb * .85 * (skyLight + lightColour * .4 * sunReaching(worldPosition));
    pixel = vec4(graded(light) * opacity, opacity);
}
