#include "scene.glsl"
in vec3 worldPosition;
in vec3 direction;
uniform sampler2D _Noise;
uniform vec4 _Zenith, _Horizon, _Clouds; // the clouds' opacity: how much of the sky they cover
uniform float _Stars;
out vec4 pixel;

void main()
{
    vec3 d = normalize(direction);
    float height = max(d.y, 0.);
    vec3 colour = mix(_Horizon.rgb, _Zenith.rgb, pow(height, .55));

    if (_Stars > 0.)
    {
        vec2 p = d.xz / (d.y + .35) * 34.;
        vec2 cell = floor(p);
        float lot = fract(sin(dot(cell, vec2(12.99, 78.23))) * 43758.5);
        vec2 spot = vec2(fract(lot * 17.), fract(lot * 31.)) * .7 + .15;
        colour += _Stars * step(.90, lot) * smoothstep(.09, .0, length(fract(p) - spot)) * smoothstep(.06, .35, d.y) * (.4 + .6 * fract(lot * 53.));
    }

    vec2 ceiling = d.xz / (d.y + .12) + time * .0012;
    float wisp = texture(_Noise, ceiling * .035).r * .6 + texture(_Noise, ceiling * .09).g * .4;
    float threshold = mix(.78, .22, _Clouds.a);
    float cloud = smoothstep(threshold, threshold + .22, wisp) * smoothstep(.02, .2, d.y);
    colour = mix(colour, _Clouds.rgb * (.86 + .28 * wisp), cloud * .8);
    colour += lightColour * pow(max(dot(d, lightDirection), 0.), 160.) * .6 * (1. - _Stars) * (1. - _Clouds.a);
    pixel = vec4(graded(colour), 1.);
}
