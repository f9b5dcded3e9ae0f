// Cloth in the wind: it never lies quite still.
#property float _Noise_Strength_X 0.8
#property float _Noise_Strength_Y 0.8
#include "ShapeSurface.glsl"
#include "Noise.glsl"

void main() {
    Surface surface = ShapeSurface();
    float around = atan(shapePosition.x, shapePosition.z) * 4, up = shapePosition.y * 5 - clockTime.x * 6;
    vec2 ripple = vec2(Noise(vec2(around, up)), Noise(vec2(around + 17, up * 1.3))) - 0.5;
    vec3 side = normalize(cross(surface.normal, vec3(0.3, 0.9, 0.2)));
    surface.normal = normalize(surface.normal + side * ripple.x * _Noise_Strength_X * 0.5 +
                               cross(surface.normal, side) * ripple.y * _Noise_Strength_Y * 0.5);
    Show(surface);
}
