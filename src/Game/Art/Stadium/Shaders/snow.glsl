// Snow that lies on the ground in drifts: the more of it, the fewer gaps. Of a half-covered pitch half is white.
uniform sampler2D _Noise;
uniform float _SnowCoverage, _SnowNoiseScale, _SnowNoiseContrast;
uniform vec4 _SnowTint;

// Takes the unevenness of the ground itself, in patches and in grains, for the finer shapes.
float snowAt(vec2 p, float patch_, float grain)
{
    float drift = texture(_Noise, p * _SnowNoiseScale).r * .45 + patch_ * .30 + grain * .25;
    return smoothstep(0., .30, (drift - .5) * _SnowNoiseContrast * .45 + _SnowCoverage * .6 - .21) * step(.001, _SnowCoverage);
}

vec3 snowColour(float grain)
{
    return _SnowTint.rgb * _SnowTint.rgb * vec3(.84, .81, .76) * (.94 + .12 * grain);
}
