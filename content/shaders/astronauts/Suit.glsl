// Surfaces of shapes that bend with bones: suits of astronauts. What is rough is cloth, with soft folds.
#property vector[54] _Bones
#define BENDS
#include "ShapeSurface.glsl"
#include "Creases.glsl"

void main() {
    Surface surface = ShapeSurface();
    vec3 p = shapePosition;
    float folds = Creases(vec2(7 * p.x + 6 * p.z, 15 * p.y + 5 * p.x - 6 * p.z), 2.1, 0.4);
    vec3 folded = Creased(surface.normal, worldPosition, 0.009 * vec2(dFdx(folds), dFdy(folds)));
    if (surfaceFinish.x == 1) surface.smoothness = surfaceFinish.y;  // cloth and shell share the first paint
    if (surfaceFinish.y < 0.2) {
        surface.normal = folded;
        surface.paint *= 1 - 0.15 * (0.35 - min(folds, 0.35));
    }
    Show(surface);
}
