#include "place.glsl"
layout(location = 0) in vec3 position;

void main()
{
    show(placed(position));
}
