// Meadows with large soft patches of a drier green.
#property colour _Dry #A2B07A
#include "Noise.glsl"
#include "ShapeSurface.glsl"

void main() {
    Surface surface = ShapeSurface();
    float patches = Clouds(shapePosition.xz / 260, 4);
    surface.paint = mix(surface.paint, _Dry.rgb, smoothstep(0.5, 0.68, patches));
    float near = 1 / (1 + length(worldPosition) * 0.02);
    surface.paint *= 1 + 0.35 * near * (Clouds(shapePosition.xz * 0.8, 3) - 0.5);
    Show(surface);
}
