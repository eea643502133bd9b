// The soft shade where a person stands or lies: one patch under each foot and one under the hips. Where lamps shine, also
// two faint streaks for each, from the feet to where the head's shadow falls.
layout(location = 0) in vec3 position; // a point of the body, in the pose in which it is modelled
layout(location = 1) in vec3 corner;   // x, z: the patch's corner, y: metres to there
layout(location = 2) in vec2 reach;    // how dark it is, and from how high it is still cast
layout(location = 3) in vec4 joint;    // the bone, and the lamp's number from 1 on
uniform mat4 viewProjection, lamps;
uniform sampler2D bones;
uniform float firstRow, groundHeight;
out vec2 place;
flat out float darkness, darkest; // how dark, and where between the ends

void main()
{
    int row = int(firstRow) + gl_InstanceID, at = int(joint.x) * 3;
    vec4 p = vec4(position, 1.);
    vec3 world = vec3(dot(texelFetch(bones, ivec2(at, row), 0), p), dot(texelFetch(bones, ivec2(at + 1, row), 0), p), dot(texelFetch(bones, ivec2(at + 2, row), 0), p));
    float height = world.y - groundHeight, closeness = clamp(1. - height / reach.y, 0., 1.);
    vec2 ahead = vec2(0., 1.);
    darkest = 0.;
    if (joint.y > 0.)
    {
        vec4 lamp = lamps[int(joint.y) - 1];
        vec3 ray = world - lamp.xyz;
        ahead = normalize(ray.xz);
        world.xz -= ray.xz / ray.y * max(height, 0.);
        closeness = lamp.w;
        darkest = -.75;
    }

    place = corner.xz;
    darkness = reach.x * closeness;
    // What casts nothing shrinks to a point.
    vec2 aside = (vec2(ahead.y, -ahead.x) * corner.x + ahead * corner.z) * (corner.y * sign(closeness));
    gl_Position = viewProjection * vec4(world.x + aside.x, groundHeight, world.z + aside.y, 1.);
    gl_Position.z -= .0007;
}
