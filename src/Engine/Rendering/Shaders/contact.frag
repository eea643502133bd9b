in vec2 place;
flat in float darkness;
out vec4 pixel;

void main()
{
    float inside = max(1. - dot(place, place), 0.);
    pixel = vec4(0., 0., 0., darkness * inside * inside);
}
