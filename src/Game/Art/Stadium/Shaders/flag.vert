#include "place.glsl"
// Cloth that hangs on a pole at one of its edges and beats more the farther it is from there.
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 uv;
layout(location = 3) in vec4 colour;
uniform float _WaveTime, _WaveSpeed, _WaveFrequency, _WaveAmplitude, _TipFlutter, _PinSide, _PinSharpness, _NormalPush;
out vec3 surfaceNormal;
out vec2 surfaceUv;
out vec4 surfaceColour;

void main()
{
    float away = _PinSide > .5 ? 1. - uv.x : uv.x;
    float free = pow(away, 1. / max(_PinSharpness, .1)) * away;
    float phase = away * _WaveFrequency - _WaveTime * _WaveSpeed * 3.;
    float wave = sin(phase + uv.y * .8) * _WaveAmplitude * 3. + sin(phase * 2.7 + uv.y * 5.) * _TipFlutter * away;
    float slope = cos(phase + uv.y * .8) * _WaveAmplitude * 3. * _WaveFrequency * free;
    vec3 p = position + normal * wave * free * _NormalPush;
    p.y -= .06 * away * away;
    surfaceNormal = placedNormal(normalize(normal - vec3(slope * 1.6, 0., 0.)));
    surfaceUv = uv;
    surfaceColour = colour;
    show(placed(p));
}
