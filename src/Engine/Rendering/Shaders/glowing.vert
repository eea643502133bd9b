// The window in cells of eight by eight places of the glow. Cells without any light shrink to a point: by day that is
// nearly all of them, and painting nothing costs as much as painting something.
uniform sampler2D _MainTex;
const float CELL = 8.;

void main()
{
    vec2 size = vec2(textureSize(_MainTex, 0));
    int across = int(ceil(size.x / CELL)), cell = gl_VertexID / 6, corner = gl_VertexID % 6;
    vec2 from = vec2(cell % across, cell / across) * CELL;

    // One look between four places sees them all, neighbours included.
    float light = 0.;
    for (int y = 0; y < 5; y++)
        for (int x = 0; x < 5; x++)
        {
            vec3 look = textureLod(_MainTex, (from + vec2(x, y) * 2.) / size, 0.).rgb;
            light = max(light, max(look.r, max(look.g, look.b)));
        }

    vec2 towards = vec2(corner == 1 || corner == 2 || corner == 4, corner == 2 || corner == 4 || corner == 5);
    vec2 place = min(from + towards * (light > .001 ? CELL : 0.), size) / size;
    gl_Position = vec4(place * 2. - 1., 0., 1.);
}
