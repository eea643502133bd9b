// Puts a corner into the world and onto the screen. Every vertex shader ends with show(), so that anything can cast
// a shadow: the same shape is then drawn again, flattened onto the ground.
layout(location = 8) in vec4 placeX;
layout(location = 9) in vec4 placeY;
layout(location = 10) in vec4 placeZ;
uniform mat4 viewProjection;
uniform vec3 lightDirection;
uniform float isShadow;
uniform float groundHeight;
out vec3 worldPosition;

vec3 placed(vec3 p)
{
    return vec3(dot(placeX, vec4(p, 1.)), dot(placeY, vec4(p, 1.)), dot(placeZ, vec4(p, 1.)));
}

// Right also where an object is squeezed in one direction.
vec3 placedNormal(vec3 n)
{
    vec3 x = placeX.xyz, y = placeY.xyz, z = placeZ.xyz;
    return normalize(vec3(dot(cross(y, z), n), dot(cross(z, x), n), dot(cross(x, y), n)));
}

void show(vec3 world)
{
    if (isShadow > 0.)
    {
        world.xz -= lightDirection.xz / lightDirection.y * max(world.y - groundHeight, 0.);
        world.y = groundHeight;
    }

    worldPosition = world;
    gl_Position = viewProjection * vec4(world, 1.);
    // A thousandth of the way nearer than the grass it lies on, and still below what is painted a finger's breadth above it.
    gl_Position.z -= .0005 * isShadow;
}
