#include "scene.glsl"
in vec3 worldPosition, surfaceNormal, surfaceColour;
flat in vec3 hairColour;
in vec2 surfaceUv;
in vec4 mixture;
in vec2 onPrint;
flat in vec4 print;
uniform sampler2D _Sheet, _Prints;
out vec4 pixel;

void main()
{
    vec3 n = normalize(surfaceNormal), towardsEye = normalize(eye - worldPosition);
    float cloth = mixture.x, face = mixture.y, open = mixture.w;
    vec4 painted = texture(_Sheet, surfaceUv);
    // The slopes are taken outside, where every neighbour knows them.
    vec2 letters = print.xy + onPrint * print.zw, right = dFdx(letters), down = dFdy(letters);
    if (onPrint == clamp(onPrint, 0., 1.))
    {
        vec4 ink = textureGrad(_Prints, letters, right, down);
        painted.rgb = painted.rgb * (1. - ink.a) + ink.rgb;
    }

    // Where hair grows thin it ends strand by strand.
    float hair = clamp(mixture.z * 2.2 - painted.g * 1.3, 0., 1.);

    // On a face the channels are inks: hair, white, dark, and what is left for lips and shade.
    vec3 inks = painted.r * hairColour * .85 + painted.g * vec3(.97, .96, .94) + painted.b * vec3(.10, .065, .05)
        + max(painted.a - painted.r - painted.g - painted.b, 0.) * surfaceColour * vec3(.46, .25, .24);
    vec3 colour = mix(surfaceColour, surfaceColour * (1. - painted.a) + inks, face);
    colour = mix(colour, painted.rgb, cloth);
    colour = mix(colour, hairColour * (.62 + .80 * painted.r), hair);
    colour *= colour;

    float sun = sunReaching(worldPosition), towardsLight = dot(n, lightDirection);
    // Light creeps round soft things, and further round skin.
    float lit = clamp(towardsLight * .8 + .2, 0., 1.);
    lit = mix(lit, smoothstep(0., .55, lit), .45);
    float skin = (1. - cloth) * (1. - hair);
    lit = mix(lit, clamp(towardsLight * .5 + .48, 0., 1.), skin);
    // Floodlights stand all around: they reach the sides almost as well as the top.
    lit = mix(lit, .58 + .36 * n.y, lampsAround);
    // Skin has no deep creases, and what is pale must not burn out.
    open = mix(open, 1., skin * .5);
    vec3 ambient = mix(groundLight, skyLight, n.y * .5 + .5) * open * (.72 + .28 * smoothstep(0., .5, worldPosition.y));
    ambient = mix(ambient, dot(ambient, vec3(.33)) * vec3(1.10, .93, .84), skin * .6);
    vec3 light = colour * (1. - .16 * skin) * (ambient + lightColour * lit * sun * mix(open, 1., .6));

    float rim = 1. - max(dot(n, towardsEye), 0.);
    rim *= rim * rim;
    light += rim * (.08 + .55 * colour) * (skyLight * .8 + lightColour * sun * (.10 + .25 * lampsAround)) * clamp(n.y * 1.1 + .35, 0., 1.) * open;
    float facing = max(dot(n, normalize(towardsEye + lightDirection)), 0.);
    float f2 = facing * facing, f4 = f2 * f2, f8 = f4 * f4;
    light += sun * lightColour * (f8 * f8 * f8 * f4) * mix(.06, .025, cloth) * (1. - hair);
    // Strands catch the light one by one.
    light += hair * (sun * lightColour + skyLight) * (f4 * f2 * facing) * painted.r * .10;
    pixel = vec4(graded(hazed(light, worldPosition)), 1.);
}
