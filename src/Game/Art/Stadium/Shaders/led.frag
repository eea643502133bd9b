#include "scene.glsl"
in vec3 worldPosition, surfaceNormal;
in vec2 surfaceUv;
in vec4 surfaceColour;
uniform vec4 _Color;
uniform sampler2D _MainTex;
uniform vec4 _Window; // the part of the world in which the board shines: axis x and z, from, to
uniform float _ScrollSpeed, _Tiling;
out vec4 pixel;

void main()
{
    float along = dot(worldPosition.xz, _Window.xy);
    if (_Window.w > _Window.z && (along < _Window.z || along > _Window.w)) discard;
    vec3 picture = texture(_MainTex, vec2((surfaceUv.x + time * _ScrollSpeed) * _Tiling, surfaceUv.y)).rgb * _Color.rgb;
    // Close up one sees the single lamps.
    vec2 lamp = worldPosition.y * vec2(0., 40.) + vec2(along * 40., 0.);
    vec2 blur = fwidth(lamp);
    vec2 dot_ = abs(fract(lamp) - .5);
    float grid = mix(1.15 - .9 * max(dot_.x, dot_.y) * max(dot_.x, dot_.y) * 2., 1., clamp(max(blur.x, blur.y) * 1.6, 0., 1.));
    pixel = vec4(graded(hazed(picture * picture * 1.5 * grid, worldPosition)) * 1.03, 1.);
}
