// Slabs with dark joints between them, which fade in the distance.
#property float _Slab 7.5
#property vector _Soot 0 0 0 0  // x and z of a launch pad and, mirrored, of another; black up to here, clean from there
#define LIES_ON_GROUND
#include "Noise.glsl"
#include "ShapeSurface.glsl"

void main() {
    Surface surface = ShapeSurface();
    vec2 slab = shapePosition.xz / _Slab, grain = fwidth(slab) + 1e-6;
    vec2 away = abs(fract(slab) - 0.5);  // 0.5 at the joint
    vec2 joint = clamp((away - 0.5 + 0.008) / grain + 0.5, 0, 1) * min(0.016 / grain, 1);
    vec3 side = abs(cross(dFdx(shapePosition), dFdy(shapePosition)));
    if (side.y > max(side.x, side.z)) {
        surface.paint *= 1 - 0.22 * max(joint.x, joint.y);
        surface.paint *= 0.98 + 0.04 * Random(floor(slab));
    }
    surface.paint *= 0.95 + 0.1 * Clouds(shapePosition.xz * 0.1 + shapePosition.y * 0.07, 4);
    if (_Soot.w > 0) {
        vec2 from = vec2(shapePosition.x, abs(shapePosition.z)) - _Soot.xy;
        float far = length(from) * (0.75 + 0.5 * Clouds(from * 0.16, 3));
        surface.paint *= 0.6 + 0.4 * smoothstep(_Soot.z, _Soot.w, far);
    }
    Show(surface);
}
