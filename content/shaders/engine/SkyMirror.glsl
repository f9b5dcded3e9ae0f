// Unfolds the reflection cube: up in the middle, down in the corners. Rough surfaces see a wide part of it at once.
#property cube _Cube
#property float _Roughness 0
#depth off
#include "FullScreen.glsl"
#include "Unfold.glsl"

void main() {
    vec3 way = Fold(coordinates), side = normalize(cross(way, vec3(0.31, 0.2, 0.93))), other = cross(way, side);
    vec3 sum = textureLod(_Cube, way, _Roughness * 3).rgb;
    const int samples = 24;
    for (int i = 0; i < samples; ++i) {
        float angle = i * 2.3999632, reach = _Roughness * 1.1 * sqrt((i + 0.5) / samples);
        sum += textureLod(_Cube, way + (side * cos(angle) + other * sin(angle)) * reach, _Roughness * 3).rgb;
    }
    pixel = vec4(sum / (samples + 1), 1);
}
