#include "place.glsl"
layout(location = 0) in vec3 position;
uniform vec3 eye;
out vec3 direction;

void main()
{
    direction = position;
    worldPosition = eye + position;
    gl_Position = viewProjection * vec4(worldPosition, 1.);
    gl_Position.z = gl_Position.w * .99999;
}
