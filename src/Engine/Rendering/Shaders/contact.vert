// The soft shade where a person stands or lies: one patch under each foot and one under the hips.
layout(location = 0) in vec3 position; // a point of the body, in the pose in which it is modelled
layout(location = 1) in vec3 corner;   // x, z: the patch's corner, y: metres to there
layout(location = 2) in vec2 reach;    // how dark it is, and from how high it is still cast
layout(location = 3) in vec4 joint;
uniform mat4 viewProjection;
uniform sampler2D bones;
uniform float firstRow, groundHeight;
out vec2 place;
flat out float darkness;

void main()
{
    int row = int(firstRow) + gl_InstanceID, at = int(joint.x) * 3;
    vec4 p = vec4(position, 1.);
    vec3 world = vec3(dot(texelFetch(bones, ivec2(at, row), 0), p), dot(texelFetch(bones, ivec2(at + 1, row), 0), p), dot(texelFetch(bones, ivec2(at + 2, row), 0), p));
    float closeness = clamp(1. - (world.y - groundHeight) / reach.y, 0., 1.);
    place = corner.xz;
    darkness = reach.x * closeness;
    // What casts nothing shrinks to a point.
    gl_Position = viewProjection * vec4(world.x + corner.x * corner.y * sign(closeness), groundHeight, world.z + corner.z * corner.y * sign(closeness), 1.);
    gl_Position.z -= .0007;
}
