// Lines of LineDrawer on a canvas, with smooth edges.
#include "InterfaceMesh.glsl"

void main() {
    float across = abs(coordinates.y * 2 - 1), step = max(fwidth(coordinates.y) * 2, 1e-6);
    pixel = surfaceColour * _Tint * vec4(1, 1, 1, InsideMasks() * clamp((1 - across) / step, 0, 1));
}
