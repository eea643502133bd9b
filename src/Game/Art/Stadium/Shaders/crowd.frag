#include "scene.glsl"
// One strip is a whole row of people. Each place draws its own person by lot: clothes, skin, pose and when to jump.
in vec3 worldPosition;
in vec2 place;
flat in vec2 row;
in float sky;
uniform sampler2D _MainTex; // eight poses: red paints the shirt, green the skin, blue what is dark
uniform vec4 _Color, _SecondColor;
uniform float _Excitement;  // 0 sits, 1 jumps
uniform float _Loyalty;     // how many wear the colours
uniform float _SecondShare; // and how many of them the second one
uniform float _Empty;
out vec4 pixel;

const float HEIGHT = 1.56;

void main()
{
    vec2 across = dFdx(place), down = dFdy(place);
    float seed = mod(floor(place.x) * 7.13 + row.x * 31.7 + row.y * 3.37, 97.);
    vec4 lots = fract(sin(seed * 1.7 + .3) * vec4(4373.3, 7919.7, 1931.1, 5573.9));
    float a = lots.x, b = lots.y, taste = lots.z;
    if (a < _Empty) discard;

    float jump = max(0., sin(time * (4. + a) + b * 6.28)) * _Excitement * step(.45, b);
    float pose = floor(lots.w * 7.99);
    if (jump > .12) pose = mod(pose, 3.) + 5.;
    float height = (place.y * HEIGHT - .28 * jump) / (1.20 + .14 * b);
    if (height < 0. || height > 1.) discard;

    vec2 scale = vec2(.74 / 8., -1.3);
    vec4 part = textureGrad(_MainTex, vec2((pose + .5 + (fract(place.x) - .5) * .74) / 8., 1. - height), across * scale, down * scale);
    if (part.a < .5) discard;
    part.rgb /= part.a;

    vec3 own = mix(_Color.rgb, _SecondColor.rgb, step(fract(lots.w * 13.7), _SecondShare));
    float other = fract(taste * 17.);
    vec3 everyday = other < .30 ? vec3(.70, .70, .71) : other < .78 ? vec3(.15, .18, .27) * (.7 + a) : vec3(a, b, fract(a * 7.)) * .55 + .12;
    vec3 shirt = taste < _Loyalty ? own * (.82 + .40 * a) : everyday;
    vec3 skin = mix(vec3(.82, .58, .43), vec3(.32, .19, .12), b * a * 1.4);
    vec3 colour = shirt * shirt * part.r + skin * skin * part.g + vec3(.03, .025, .03) * part.b;
    vec3 light = skyLight * (.25 + .60 * sky) + lightColour * .5 * sunReaching(worldPosition);
    colour *= light * mix(.35, 1., smoothstep(0., .65, height));
    // By night some hold up their phones.
    vec2 phone = vec2(fract(place.x) - .5 - (b - .5) * .4, height - .80 - .1 * a);
    float shines = lampsAround * step(.955, fract(taste * 31.)) * smoothstep(.012, .0, dot(phone, phone));
    pixel = vec4(graded(hazed(colour, worldPosition)) + shines, 1.);
}
