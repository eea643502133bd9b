// The light of the scene, the same for everything that is drawn.
uniform vec3 lightDirection, lightColour, skyLight, groundLight, eye, fogColour;
uniform vec2 fogRange;
uniform vec4 roofOpening; // centre x and z, half size x and z
uniform vec4 roofShape;   // corner radius, height, 1 where there is a roof, how sharply the light ends below its edge
uniform float lampsAround; // 1 where lamps shine from all sides instead of a sun
uniform float time;
uniform float lightShare; // 1, or what is left of sun and lamps in a shadow on the ground

// How much of the sun comes in through the hole in the roof: follow the ray up to the roof and look where it arrives.
float sunReaching(vec3 p)
{
    vec2 away = p.xz + lightDirection.xz / lightDirection.y * (roofShape.y - p.y) - roofOpening.xy;
    vec2 d = abs(away) - roofOpening.zw + roofShape.x;
    float outside = length(max(d, 0.)) + min(max(d.x, d.y), 0.) - roofShape.x;
    return 1. - roofShape.z * clamp(outside * roofShape.w + .5, 0., 1.);
}

vec3 lightOn(vec3 normal, vec3 p)
{
    return mix(groundLight, skyLight, normal.y * .5 + .5) + lightColour * (max(dot(normal, lightDirection), .6 * lampsAround) * sunReaching(p) * lightShare);
}

vec3 hazed(vec3 colour, vec3 p)
{
    return mix(colour, fogColour, clamp((length(p - eye) - fogRange.x) / (fogRange.y - fogRange.x), 0., 1.));
}

// From light to the screen: a soft shoulder for what is too bright, more colour, then the screen's curve with deep
// shadows and clear lights. Nothing that is only lit gets quite white: that is left to what shines by itself, and glows.
vec3 graded(vec3 colour)
{
    colour = colour * (1. + colour * .13) / (1. + colour * .58);
    colour = mix(vec3(dot(colour, vec3(.3, .59, .11))), colour, 1.12);
    vec3 root = sqrt(clamp(colour, 0., 1.));
    return root * (.80 + root * (.60 - .46 * root));
}

vec3 shining(vec3 colour)
{
    return graded(colour) * 1.07;
}
