// Slanting dark bars, which fade into one tone in the distance.
#property colour _Bars #3B454F
#include "ShapeSurface.glsl"

void main() {
    Surface surface = ShapeSurface();
    float place = (shapePosition.x + shapePosition.y + shapePosition.z) / 2.4, grain = fwidth(place) + 1e-6;
    float bar = clamp((abs(fract(place) - 0.5) - 0.25) / grain + 0.5, 0, 1);
    bar = mix(bar, 0.5, smoothstep(0.3, 0.8, grain));
    surface.paint = mix(surface.paint, _Bars.rgb, 0.95 * bar);
    Show(surface);
}
