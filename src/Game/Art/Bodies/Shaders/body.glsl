// Everybody's joints and traits, one row to a person: 29 joints of three rows each, then 16 colours and numbers.
#include "place.glsl"
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 uv;
layout(location = 3) in vec4 joints;
layout(location = 4) in vec4 shares;
layout(location = 5) in vec4 kind; // ink, hair style, openness, how much face, hair or long sleeve covers the skin
uniform sampler2D bones;
uniform float firstRow;
const int FirstTrait = 87;

int row() { return int(firstRow) + gl_InstanceID; }

vec4 trait(int number) { return texelFetch(bones, ivec2(FirstTrait + number, row()), 0); }

void bend(out vec3 world, out vec3 turned)
{
    vec4 x = vec4(0.), y = vec4(0.), z = vec4(0.);
    int own = row();
    for (int i = 0; i < 4; i++)
    {
        if (shares[i] <= 0.) break;
        int at = int(joints[i]) * 3;
        x += texelFetch(bones, ivec2(at, own), 0) * shares[i];
        y += texelFetch(bones, ivec2(at + 1, own), 0) * shares[i];
        z += texelFetch(bones, ivec2(at + 2, own), 0) * shares[i];
    }

    vec4 p = vec4(position, 1.);
    // Long sleeves fall wide over the arms, and over the hem of a short sleeve.
    float wide = kind.x == 8. ? trait(3).w : kind.x == 0. ? -trait(3).w : 0.;
    p.xyz += normal * (wide * kind.w / 255. * .06);
    if (kind.x == 3.)
    {
        // Broad jaws and narrow ones, short noses and long ones.
        vec4 features = trait(3);
        p.x *= 1. + features.x * smoothstep(1.69, 1.60, p.y) * smoothstep(1.53, 1.58, p.y);
        p.z += features.y * smoothstep(.024, .006, abs(p.x)) * smoothstep(.088, .105, p.z) * smoothstep(1.64, 1.66, p.y);
    }

    world = vec3(dot(x, p), dot(y, p), dot(z, p));
    turned = vec3(dot(x.xyz, normal), dot(y.xyz, normal), dot(z.xyz, normal));
}

// Clothes that are switched off shrink to a point that nobody sees.
bool isWorn(vec4 tiles) { return kind.x > 2.5 || tiles[int(kind.x)] >= 0.; }
