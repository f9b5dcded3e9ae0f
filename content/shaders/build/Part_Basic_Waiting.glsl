// Parts that wait aside
#include "SeeThrough.glsl"
#include "PartSurface.glsl"

void main() {
    Surface surface = PartSurface();
    if (IsInDoorway()) discard;
    ShowPart(surface);
    pixel.a = 0.65;
}
