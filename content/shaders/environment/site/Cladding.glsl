// Walls of upright sheets with dark seams. Each has a tint and gloss of its own; all of it fades in the distance.
#property vector _Sheet 5.1 12 0 0
#include "Noise.glsl"
#include "ShapeSurface.glsl"

void main() {
    Surface surface = ShapeSurface();
    vec3 side = abs(cross(dFdx(shapePosition), dFdy(shapePosition)));
    vec2 alongX = shapePosition.xy / _Sheet.xy, alongZ = shapePosition.zy / _Sheet.xy;
    vec2 grainX = fwidth(alongX), grainZ = fwidth(alongZ);
    bool runsAlongZ = side.x > side.z;
    vec2 sheet = runsAlongZ ? alongZ : alongX, grain = (runsAlongZ ? grainZ : grainX) + 1e-4;

    vec2 away = abs(fract(sheet) - 0.5), reach = 0.06 / _Sheet.xy;  // 0.5 at the seam
    vec2 seam = clamp((away - 0.5 + reach) / grain + 0.5, 0, 1) * min(2 * reach / grain, 1);
    float near = 1 - smoothstep(0.15, 0.6, max(grain.x, grain.y)), own = Random(floor(sheet)) - 0.5;
    surface.paint *= (1 - 0.28 * max(seam.x, seam.y)) * (1 + 0.07 * own * near);
    surface.smoothness += 0.24 * (fract(own * 7.3) - 0.5) * near;
    Show(surface);
}
