// Roads and runways.
#define LIES_ON_GROUND
#include "ShapeSurface.glsl"

void main() { Show(ShapeSurface()); }
