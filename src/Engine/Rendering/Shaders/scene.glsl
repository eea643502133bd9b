// The light of the scene, the same for everything that is drawn.
uniform vec3 lightDirection, lightColour, skyLight, groundLight, eye, fogColour;
uniform vec2 haze;     // its share at the eye and what each metre adds
uniform vec4 roofHole; // its middle as light sees it from height 0, negative, and half its size less the corners' radius
uniform vec4 roofEdge; // how far light moves aside for each metre that it sinks, and how it ends: its strength there and the loss with each metre
uniform float lampsAround; // 1 where lamps shine from all sides instead of a sun
uniform float time;
uniform float lightShare; // 1, or what is left of sun and lamps in a shadow on the ground

// How much of the sun comes in through the hole in the roof: follow the ray up to the roof and look where it arrives.
float sunReaching(vec3 p)
{
    vec2 d = abs(p.xz - roofEdge.xy * p.y + roofHole.xy) - roofHole.zw;
    return clamp(roofEdge.z - roofEdge.w * (length(max(d, 0.)) + min(max(d.x, d.y), 0.)), 0., 1.);
}

vec3 lightOn(vec3 normal, vec3 p)
{
    return mix(groundLight, skyLight, normal.y * .5 + .5) + lightColour * (max(dot(normal, lightDirection), .6 * lampsAround) * sunReaching(p) * lightShare);
}

vec3 hazed(vec3 colour, vec3 p)
{
    return mix(colour, fogColour, clamp(haze.x + haze.y * length(p - eye), 0., 1.));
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
