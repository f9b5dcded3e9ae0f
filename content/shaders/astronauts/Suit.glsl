// Surfaces of shapes that bend with bones: suits of astronauts.
#property vector[54] _Bones
#define BENDS
#include "ShapeSurface.glsl"

void main() { Show(ShapeSurface()); }
