// One triangle that covers the whole target; no corners need to be sent for it.
out vec2 place;

void main()
{
    vec2 corner = vec2(gl_VertexID == 1 ? 2. : 0., gl_VertexID == 2 ? 2. : 0.);
    place = corner;
    gl_Position = vec4(corner * 2. - 1., 0., 1.);
}
