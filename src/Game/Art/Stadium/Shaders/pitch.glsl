// The white lines, as distances to them: sharp from any height, and as thin as the picture allows.
const vec2 CENTRE = vec2(-.055, -48.4115);
const vec2 HALF_PITCH = vec2(34.885, 54.4485);

float painted(float distance, float pixelSize)
{
    return clamp(.5 + (.06 - abs(distance)) / pixelSize, 0., 1.) * clamp(.12 / pixelSize + .35, 0., 1.);
}

float markings(vec2 p)
{
    vec2 q = p - CENTRE, a = abs(q);
    // Each direction has its own pixel size: one common size smears lines that are seen at a flat angle.
    vec2 f = max(fwidth(p), vec2(.012));
    float coarse = max(f.x, f.y);
    float fromLine = HALF_PITCH.y - a.y;
    vec2 fromMark = vec2(a.x, fromLine - 11.);
    float circle = length(q), arc = length(fromMark), corner = length(vec2(a.x - HALF_PITCH.x, fromLine));
    float circlePixel = max(fwidth(circle), .012), arcPixel = max(fwidth(arc), .012);
    if (a.x > HALF_PITCH.x + .15 + f.x || a.y > HALF_PITCH.y + .15 + f.y) return 0.;

    float line = max(painted(a.x - HALF_PITCH.x, f.x), painted(fromLine, f.y));
    line = max(line, painted(a.y, f.y));
    line = max(line, painted(circle - 9.15, circlePixel));
    line = max(line, clamp(.5 + (.14 - min(circle, arc)) / coarse, 0., 1.));
    if (a.x < 20.22) line = max(line, painted(fromLine - 16.5, f.y));
    if (fromLine < 16.56) line = max(line, painted(a.x - 20.16, f.x));
    if (a.x < 9.22) line = max(line, painted(fromLine - 5.5, f.y));
    if (fromLine < 5.56) line = max(line, painted(a.x - 9.16, f.x));
    if (fromLine > 16.5) line = max(line, painted(arc - 9.15, arcPixel));
    return max(line, painted(corner - 1., coarse));
}
