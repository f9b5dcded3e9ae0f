// Parts that wait aside
#include "SeeThrough.glsl"
#include "PartSurface.glsl"

void main() {
    if (IsInDoorway()) discard;
    Show(PartSurface());
    pixel.a = 0.35;
}
