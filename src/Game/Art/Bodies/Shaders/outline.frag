uniform vec4 _OutlineColor;
out vec4 pixel;

// A little below white: it marks somebody and is no lamp.
void main() { pixel = vec4(_OutlineColor.rgb * .94, _OutlineColor.a); }
