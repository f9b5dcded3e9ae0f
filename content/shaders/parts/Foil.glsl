// Gold foil, crumpled by hand.
#include "ShapeSurface.glsl"
#include "Creases.glsl"

float Height(vec3 p) { return Creases(7 * vec2(p.x + 0.7 * p.z, 1.3 * p.y + 0.6 * p.z - 0.3 * p.x), 2.3, 0.5); }

void main() {
    Surface surface = ShapeSurface();
    vec3 right = dFdx(shapePosition), up = dFdy(shapePosition);
    float here = Height(shapePosition);
    vec2 rise = vec2(Height(shapePosition + right), Height(shapePosition + up)) - here;
    surface.normal = Creased(surface.normal, worldPosition, rise * 0.05 / (1 + 50 * length(right)));
    surface.paint *= 0.8 + 0.5 * here;
    Show(surface);
}
