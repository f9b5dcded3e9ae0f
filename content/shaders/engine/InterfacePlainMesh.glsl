// A mesh on a canvas in its own colours.
#include "InterfaceMesh.glsl"
void main() { pixel = surfaceColour * _Tint * vec4(1, 1, 1, InsideMasks()); }
