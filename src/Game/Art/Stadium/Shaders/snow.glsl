// Snow that lies on the ground in drifts: the more of it, the fewer gaps.
uniform sampler2D _Noise;
uniform float _SnowCoverage, _SnowNoiseScale, _SnowNoiseContrast;
uniform vec4 _SnowTint;

float snowAt(vec2 p)
{
    if (_SnowCoverage <= 0.) return 0.;
    float drift = texture(_Noise, p * _SnowNoiseScale).r * .45 + texture(_Noise, p * _SnowNoiseScale * 6.7).g * .30 + texture(_Noise, p * .23).b * .25;
    return smoothstep(0., .30, (drift - .5) * _SnowNoiseContrast * .45 + _SnowCoverage * 1.35 - .42);
}

vec3 snowColour(float grain)
{
    return _SnowTint.rgb * _SnowTint.rgb * vec3(.84, .81, .76) * (.94 + .12 * grain);
}
