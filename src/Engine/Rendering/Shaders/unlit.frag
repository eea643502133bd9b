in vec3 worldPosition;
in vec2 surfaceUv;
in vec4 surfaceColour;
uniform vec4 _Color;
uniform sampler2D _MainTex;
out vec4 pixel;

void main()
{
    vec4 base = surfaceColour * _Color;
    // Not quite white, or everything that only marks a place would glow like a lamp.
    pixel = vec4(base.rgb * base.a * .94, base.a) * texture(_MainTex, surfaceUv);
}
