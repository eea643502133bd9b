// Snow that lies on the ground in drifts: the more of it, the fewer gaps.
uniform sampler2D _Noise;
uniform float _SnowCoverage, _SnowNoiseScale, _SnowNoiseContrast;
uniform vec4 _SnowTint;

float snowAt(vec2 p)
{
    if (_SnowCoverage <= 0.) return 0.;
    float drift = texture(_Noise, p * _SnowNoiseScale).r * .65 + texture(_Noise, p * _SnowNoiseScale * 7.3).r * .35;
    return clamp((drift - .5) * _SnowNoiseContrast * .5 + _SnowCoverage * 1.5 - .25, 0., 1.) * min(1., _SnowCoverage * 2.5);
}

vec3 snowColour(float grain)
{
    return _SnowTint.rgb * _SnowTint.rgb * (.72 + .10 * grain);
}
