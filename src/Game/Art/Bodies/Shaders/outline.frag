uniform vec4 _OutlineColor;
out vec4 pixel;

void main() { pixel = _OutlineColor; }
