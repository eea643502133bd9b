uniform sampler2D _MainTex;
uniform vec2 targetSize, pixelSize;
uniform float strength;
out vec4 pixel;

void main()
{
    vec2 place = gl_FragCoord.xy / targetSize, d = pixelSize;
    vec3 sum = texture(_MainTex, place + d).rgb + texture(_MainTex, place - d).rgb + texture(_MainTex, place + vec2(d.x, -d.y)).rgb + texture(_MainTex, place + vec2(-d.x, d.y)).rgb;
    pixel = vec4(sum * .25 * strength, 0.);
}
