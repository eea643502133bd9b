#include "body.glsl"
uniform float _OutlineWidth;
uniform vec3 eye;

// The body blown up by some pixels and moved back a little, so that only its rim shows.
void main()
{
    vec3 world, turned;
    bend(world, turned);
    if (!isWorn(trait(0))) world = vec3(0., -99., 0.);
    show(world + normalize(world - eye) * .15);
    vec2 aside = (viewProjection * vec4(turned, 0.)).xy;
    gl_Position.xy += normalize(aside + 1e-5) * _OutlineWidth / 720. * 2. * vec2(.5625, 1.) * gl_Position.w;
}
