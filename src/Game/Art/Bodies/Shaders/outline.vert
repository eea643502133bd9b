#include "body.glsl"
uniform float _OutlineWidth;

// The body blown up by some pixels and pushed back, so that only its rim shows.
void main()
{
    vec3 world, turned;
    bend(world, turned);
    if (!isWorn(trait(0))) world = vec3(0., -99., 0.);
    show(world);
    vec2 aside = (viewProjection * vec4(turned, 0.)).xy;
    gl_Position.xy += normalize(aside + 1e-5) * _OutlineWidth / 720. * 2. * vec2(.5625, 1.) * gl_Position.w;
    gl_Position.z += .004 * gl_Position.w;
}
