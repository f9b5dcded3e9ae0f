// Meadows with large soft patches of a drier green.
#property colour _Dry #A2B07A
#include "Noise.glsl"
#include "ShapeSurface.glsl"

void main() {
    Surface surface = ShapeSurface();
    float patches = Clouds(shapePosition.xz / 260, 4);
    surface.paint = mix(surface.paint, _Dry.rgb, smoothstep(0.5, 0.68, patches));
    Show(surface);
}
