#include "scene.glsl"
in vec3 worldPosition, surfaceNormal;
in vec2 surfaceUv; // metres of net
in vec4 surfaceColour;
uniform vec4 _Color;
out vec4 pixel;
const float CORD = .03; // half its thickness, as a share of a mesh

void main()
{
    vec2 mesh = surfaceUv / .12, blur = fwidth(mesh);
    vec2 away = .5 - abs(fract(mesh) - .5);
    // Thinner than a pixel a cord is as wide as one, and paler: so it neither breaks up nor flickers.
    vec2 thick = max(vec2(CORD), blur * .6);
    vec2 on = smoothstep(thick + blur * .5, max(thick - blur * .5, 0.), away) * sqrt(CORD / thick);
    // Too far away to tell the cords apart, the net is an even veil.
    on = mix(on, vec2(.13), clamp(blur * 1.6 - .4, 0., 1.));
    float opacity = max(on.x, on.y) * .92;
    vec3 light = _Color.rgb * .85 * (skyLight + lightColour * .4 * sunReaching(worldPosition));
    pixel = vec4(graded(light) * opacity, opacity);
}
