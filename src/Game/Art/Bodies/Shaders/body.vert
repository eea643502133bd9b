#include "body.glsl"
out vec3 surfaceNormal, surfaceColour;
flat out vec3 hairColour;
out vec2 surfaceUv;
out vec4 mixture; // how much cloth and face, how dense the hair, and how open to the sky
const vec2 Sheet = vec2(8., 6.);

// The place on the common sheet of pictures; heights count from below, rows from above.
vec2 onSheet(float tile, vec2 place)
{
    return (vec2(mod(tile, Sheet.x), floor(tile / Sheet.x)) + vec2(place.x, 1. - place.y)) / Sheet;
}

void main()
{
    vec3 world;
    bend(world, surfaceNormal);
    vec4 tiles = trait(0);
    int ink = int(kind.x);
    vec4 skin = trait(1);
    mixture = vec4(ink < 3 ? 1. : 0., ink == 3 ? kind.w / 255. : 0., ink == 5 ? kind.w / 255. : 0., kind.z / 255.);
    surfaceColour = trait(ink).rgb;
    vec4 hair = trait(5);
    hairColour = hair.rgb;
    surfaceUv = uv;
    if (ink < 3) surfaceUv = onSheet(tiles[ink], uv);
    if (ink == 8 && trait(3).w > 0.)
    {
        // A long sleeve is of the shirt's own cloth.
        mixture.x = 1.;
        surfaceUv = onSheet(tiles[0], vec2(.078, .62));
    }

    if (ink == 3)
    {
        surfaceColour = skin.rgb;
        vec2 beard = vec2(mod(skin.a, 2.), 1. - floor(skin.a / 2.));
        surfaceUv = onSheet(trait(2).a, (beard + uv) * .5);
    }

    if (ink == 5)
    {
        surfaceColour = skin.rgb;
        surfaceUv = onSheet(hair.a, uv);
    }

    if (!isWorn(tiles)) world = vec3(0., -99., 0.);
    show(world);
}
