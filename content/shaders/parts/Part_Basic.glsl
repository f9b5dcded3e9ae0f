// Parts of rockets
#include "PartSurface.glsl"

void main() { Show(PartSurface()); }
