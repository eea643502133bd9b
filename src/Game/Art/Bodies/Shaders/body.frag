#include "scene.glsl"
in vec3 worldPosition, surfaceNormal, surfaceColour;
flat in vec3 hairColour;
in vec2 surfaceUv;
in vec4 mixture;
uniform sampler2D _Sheet;
out vec4 pixel;

void main()
{
    vec3 n = normalize(surfaceNormal), towardsEye = normalize(eye - worldPosition);
    float cloth = mixture.x, face = mixture.y, hair = mixture.z, open = mixture.w;
    vec4 painted = texture(_Sheet, surfaceUv);

    // On a face the channels are inks: hair, white, dark, and what is left for lips and shade.
    vec3 inks = painted.r * hairColour * .85 + painted.g * vec3(.97, .96, .94) + painted.b * vec3(.10, .065, .05)
        + max(painted.a - painted.r - painted.g - painted.b, 0.) * surfaceColour * vec3(.46, .25, .24);
    vec3 colour = mix(surfaceColour, surfaceColour * (1. - painted.a) + inks, face);
    colour = mix(colour, painted.rgb, cloth);
    float strand = sin(surfaceUv.y * 61. + surfaceUv.x * 2.) * .6 + sin(surfaceUv.y * 143. + 1.) * .4;
    colour *= 1. + hair * strand * .11;
    colour *= colour;

    float sun = sunReaching(worldPosition), towardsLight = dot(n, lightDirection);
    // Light creeps round soft things, and further round skin.
    float lit = clamp(towardsLight * .8 + .2, 0., 1.);
    lit = mix(lit, smoothstep(0., .55, lit), .45);
    float skin = (1. - cloth) * (1. - hair);
    lit = mix(lit, clamp(towardsLight * .6 + .42, 0., 1.), skin * .7);
    vec3 ambient = mix(groundLight, skyLight, n.y * .5 + .5) * open * (.72 + .28 * smoothstep(0., .5, worldPosition.y));
    ambient = mix(ambient, dot(ambient, vec3(.33)) * vec3(1.10, .93, .84), skin * .6);
    vec3 light = colour * (ambient + lightColour * lit * sun * mix(open, 1., .6));

    float rim = pow(1. - max(dot(n, towardsEye), 0.), 3.5);
    light += rim * (.10 + .45 * colour) * skyLight * smoothstep(-.2, .7, n.y) * open;
    float facing = max(dot(n, normalize(towardsEye + lightDirection)), 0.);
    light += sun * lightColour * pow(facing, 28.) * mix(.06, .025, cloth) * (1. - hair);
    // Strands catch the light one by one.
    light += hair * (sun * lightColour + skyLight) * pow(facing, 7.) * (.5 + strand) * .035;
    pixel = vec4(graded(hazed(light, worldPosition)), 1.);
}
