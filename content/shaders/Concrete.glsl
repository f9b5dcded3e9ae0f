// Slabs with dark joints between them, which fade in the distance.
#property float _Slab 7.5
#define LIES_ON_GROUND
#include "ShapeSurface.glsl"

void main() {
    Surface surface = ShapeSurface();
    vec2 slab = shapePosition.xz / _Slab, grain = fwidth(slab) + 1e-6;
    vec2 away = abs(fract(slab) - 0.5);  // 0.5 at the joint
    vec2 joint = clamp((away - 0.5 + 0.008) / grain + 0.5, 0, 1) * min(0.016 / grain, 1);
    if (abs(normalize(worldNormal).y) > 0.7) surface.paint *= 1 - 0.22 * max(joint.x, joint.y);
    Show(surface);
}
