#include "scene.glsl"
#include "pitch.glsl"
#ifdef SNOW
#include "snow.glsl"
#endif
in vec3 worldPosition;
uniform vec4 _Color;
uniform sampler2D _BumpMap; // red, green: which way the blades were mown; blue: how thick they stand; alpha: how dry it is
uniform sampler2D _Turf;    // red: single blades; the others: finer and coarser grain
uniform float _Glossiness, _GlossMapScale;
out vec4 pixel;

const vec2 MOWN_AREA = vec2(83., 123.);
const vec2 TURF_AREA = vec2(10. / 3., 40. / 9.);

void main()
{
    // Looking up textures is most of the price of this shader, and it covers most of the picture: two have to do.
    vec3 p = worldPosition;
    vec2 onPitch = p.xz;
#ifdef PLACE
    onPitch = (onPitch - PLACE) / SCALE + CENTRE;
#endif
    float away = length(p - eye);
    vec4 lawn = texture(_BumpMap, (onPitch - CENTRE) / MOWN_AREA + .5);
    vec4 turf = texture(_Turf, p.xz / TURF_AREA);

    // Blades that lean away from us shine, those that lean towards us show their dark side.
    float shine = clamp(.5 + dot(lawn.rg * 2. - 1., vec2(.55, .8)), 0., 1.);
    vec3 colour = mix(vec3(.046, .142, .034), vec3(.092, .222, .050), shine);
    colour *= .86 + .28 * lawn.b;
    colour = mix(colour, colour * vec3(1.22, 1.05, .8), lawn.a * .35);
    colour *= 1. + (turf.r - .5) * 2.3 * (1. / (1. + away * (.04 + away * .0012)));
    colour *= _Color.rgb * _Color.rgb;

    vec3 paint = vec3(.80, .84, .78);
#ifdef SNOW
    float snow = snowAt(p.xz, lawn.a, turf.a);
    colour = mix(colour, snowColour(turf.b), snow);
    // On snow the lines are painted red, as they always were.
    paint = mix(paint, vec3(.85, .16, .03), min(snow * 2.5, 1.));
#endif
    colour = mix(colour, paint * (.9 + .2 * turf.g), markings(onPitch) * .9);

    float sun = sunReaching(p) * lightShare;
    vec3 lit = colour * (skyLight * .78 * mix(.8, 1., lightShare) + lightColour * lightDirection.y * sun);

    // Wet grass mirrors the sky towards the horizon, in patches where the water stands.
    float gloss = max(_Glossiness, _GlossMapScale);
    float low = 1. - (eye.y - p.y) / away;
    low *= low;
    float flat_ = low * low * smoothstep(.30, .9, gloss) * (.25 + .75 * smoothstep(.45, .7, lawn.b));
#ifdef SNOW
    flat_ *= 1. - snow;
#endif
    lit += fogColour * flat_ * .24;
    pixel = vec4(graded(hazed(lit, p)), 1.);
}
