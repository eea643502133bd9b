#include "body.glsl"
out vec3 surfaceNormal, surfaceColour;
flat out vec3 hairColour;
out vec2 surfaceUv;
out vec4 mixture; // how much cloth and face, how dense the hair, and how open to the sky
out vec2 onPrint; // the place on the piece of cloth that a print covers, 0..1 there
flat out vec4 print; // corner and size of that piece on the common sheet of prints
uniform vec4 _Sheets; // columns and rows of the common sheet of pictures, then of that of prints
uniform vec4 _PrintedBack, _PrintedShorts; // place and size on a kit's picture, in its pixels from the upper left
uniform float _KitSize, _PrintSize; // edges of a kit's picture and of a print

// The place on the common sheet of pictures; heights count from below, rows from above.
vec2 onSheet(float tile, vec2 place)
{
    return (vec2(mod(tile, _Sheets.x), floor(tile / _Sheets.x)) + vec2(place.x, 1. - place.y)) / _Sheets.xy;
}

// Name and numbers lie on the back of the shirt and on the front of the shorts.
void lay(float tile, int ink)
{
    onPrint = vec2(-1.);
    if (ink > 1 || tile < 0.) return;
    vec4 piece = ink == 0 ? _PrintedBack : _PrintedShorts;
    onPrint = (vec2(uv.x, 1. - uv.y) * _KitSize - piece.xy) / piece.zw;
    vec2 left = ink == 0 ? vec2(0.) : vec2(_PrintedBack.z, 0.);
    print = vec4(vec2(mod(tile, _Sheets.z), floor(tile / _Sheets.z)) + left / _PrintSize, piece.zw / _PrintSize) / _Sheets.zwzw;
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
    lay(tiles.w, ink);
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
