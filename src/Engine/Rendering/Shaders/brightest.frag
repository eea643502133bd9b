// What is bright enough to glow, from four places so that small lights don't flicker.
uniform sampler2D _MainTex;
uniform vec2 targetSize, pixelSize, threshold;
out vec4 pixel;

vec3 bright(vec2 p)
{
    vec3 colour = texture(_MainTex, p).rgb;
    // The tone curve has pressed all strong light together below white: draw it apart again.
    float light = max(colour.r, max(colour.g, colour.b));
    return colour * colour * smoothstep(threshold.x, threshold.y, light * light / (1.02 - light));
}

void main()
{
    vec2 place = gl_FragCoord.xy / targetSize, d = pixelSize;
    pixel = vec4((bright(place + d) + bright(place - d) + bright(place + vec2(d.x, -d.y)) + bright(place + vec2(-d.x, d.y))) * .25, 0.);
}
