#include "scene.glsl"
in vec3 worldPosition;
in vec2 cloth;
in float fold;
flat in vec2 kind;
uniform vec4 _Color, _SecondColor;
out vec4 pixel;

void main()
{
    // Halves, a broad bar, a cross or stripes: whatever somebody's aunt could sew.
    vec2 p = cloth / vec2(.975, .625);
    float second = kind.x < .2 ? step(fract(p.y * .25 + .05), .5) : kind.x < .5 ? step(abs(p.x - 2.), .75) : kind.x < .8 ? step(.5, fract(p.x * .5)) : step(min(abs(p.x - 1.5), abs(p.y - 6.6)), .34);
    vec3 colour = mix(mix(_Color.rgb, _SecondColor.rgb, second), vec3(.55, .5, .42), kind.y);
    vec3 light = skyLight * .62 + lightColour * (.42 + .18 * lampsAround) * max(sunReaching(worldPosition), .35);
    pixel = vec4(graded(hazed(colour * colour * light * (1. + .32 * fold), worldPosition)), 1.);
}
