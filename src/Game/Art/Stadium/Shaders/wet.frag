#include "scene.glsl"
// The film of water on a wet pitch: it mirrors the light under the edge of the roof, blurred by blades and drops.
in vec3 worldPosition;
uniform vec4 roofOpening; // centre x and z, half size x and z
uniform vec2 roofShape;   // corner radius and height
uniform sampler2D _Noise;
out vec4 pixel;

void main()
{
    vec3 away = worldPosition - eye;
    float distance = length(away);
    vec3 ray = away / distance;
    vec4 water = texture(_Noise, worldPosition.xz * .031);
    vec4 ripple = texture(_Noise, worldPosition.xz * .43 + vec2(0., time * .35));
    ray.xz += (ripple.rg - .5) * .07;

    // Where the mirrored ray comes up under the roof: lamps hang along its edge. Wet blades stand at all angles and draw
    // them out towards us, so flat rays count as steeper ones.
    vec2 up = worldPosition.xz + ray.xz / (.30 - ray.y * .75) * roofShape.y - roofOpening.xy;
    vec2 d = abs(up) - roofOpening.zw + roofShape.x;
    float outside = length(max(d, 0.)) + min(max(d.x, d.y), 0.) - roofShape.x;
    float lamps = .5 + .5 * cos(atan(up.y / roofOpening.w, up.x / roofOpening.z) * 26.);
    float band = 1. / (1. + outside * outside * .006);
    vec3 light = lampsAround * lightColour * band * (.10 + 1.7 * lamps * lamps * lamps) + skyLight * .35 * clamp(.5 - outside * .03, 0., 1.);

    float flatness = 1. + ray.y;
    flatness *= flatness;
    float film = (.5 + ripple.b) * (.10 + .90 * flatness * flatness) * (.45 + .75 * smoothstep(.35, .75, water.r));
    vec3 mirrored = max(sqrt(light * film * .15) * .98 - .09, 0.);
    // It covers what it outshines, so that white lines stay lines.
    pixel = vec4(mirrored, min(max(mirrored.r, max(mirrored.g, mirrored.b)) * 1.1, 1.));
}
