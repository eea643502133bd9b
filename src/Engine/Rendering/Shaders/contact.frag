in vec2 place;
flat in float darkness, darkest;
out vec4 pixel;

void main()
{
    float along = place.y - darkest;
    vec2 away = vec2(place.x, along / (1. - sign(along) * darkest));
    float inside = max(1. - dot(away, away), 0.);
    pixel = vec4(0., 0., 0., darkness * inside * inside);
}
