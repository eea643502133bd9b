#include "scene.glsl"
#include "pitch.glsl"
#include "snow.glsl"
in vec3 worldPosition;
uniform vec4 _Color;
uniform sampler2D _BumpMap; // which way the blades were mown
uniform float _Glossiness, _GlossMapScale;
out vec4 pixel;

const vec2 MOWN_AREA = vec2(83., 123.);

void main()
{
    vec3 p = worldPosition;
    float away = length(p - eye);
    vec3 broad = texture(_Noise, p.xz * .045).rgb, fine = texture(_Noise, p.xz * .9).rgb;

    // Blades that lean away from us shine, those that lean towards us show their dark side.
    vec2 lean = texture(_BumpMap, (p.xz - CENTRE) / MOWN_AREA + .5).rg * 2. - 1.;
    float shine = clamp(.5 + dot(lean, vec2(.55, .8)), 0., 1.);
    vec3 colour = mix(vec3(.060, .185, .034), vec3(.104, .262, .050), shine);
    colour *= .86 + .28 * broad.r;
    colour = mix(colour, colour * vec3(1.22, 1.05, .8), broad.g * .35);
    colour *= 1. + ((fine.b - .5) * 1.5 + (texture(_Noise, p.xz * vec2(.31, .23)).b - .5) * .8) * exp(-away * .04);
    colour *= _Color.rgb * _Color.rgb;

    float snow = snowAt(p.xz);
    colour = mix(colour, snowColour(fine.b), snow);
    // On snow the lines are painted red, as they always were.
    colour = mix(colour, mix(vec3(.80, .84, .78), vec3(.85, .16, .03), snow) * (.9 + .2 * fine.r), markings(p.xz) * .9);

    float sun = sunReaching(p) * lightShare;
    vec3 lit = colour * (skyLight * .78 * mix(.8, 1., lightShare) + lightColour * lightDirection.y * sun);

    // Wet grass mirrors the sky towards the horizon, in patches where the water stands.
    float gloss = max(_Glossiness, _GlossMapScale);
    vec3 toEye = (eye - p) / away;
    float flat_ = pow(1. - toEye.y, 4.) * smoothstep(.30, .9, gloss) * (.25 + .75 * smoothstep(.45, .7, broad.r));
    lit += fogColour * flat_ * .24 * (1. - snow);
    pixel = vec4(graded(hazed(lit, p)), 1.);
}
