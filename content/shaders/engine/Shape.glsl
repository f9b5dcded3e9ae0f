// Plain surfaces of shapes.
#include "ShapeSurface.glsl"

void main() { Show(ShapeSurface()); }
