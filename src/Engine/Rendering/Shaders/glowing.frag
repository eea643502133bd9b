uniform sampler2D _MainTex;
uniform vec2 targetSize;
uniform float strength;
out vec4 pixel;

void main()
{
    pixel = vec4(texture(_MainTex, gl_FragCoord.xy / targetSize).rgb * strength, 1.);
}
