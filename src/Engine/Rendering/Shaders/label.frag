in vec2 surfaceUv;
in vec4 surfaceColour;
uniform vec4 _OutlineColor;
uniform sampler2D _MainTex;
out vec4 pixel;

void main()
{
    vec4 ink = texture(_MainTex, surfaceUv);
    pixel = vec4(surfaceColour.rgb * ink.r + _OutlineColor.rgb * ink.g, ink.a) * surfaceColour.a;
}
