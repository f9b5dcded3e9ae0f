// Hulls of parts with an inside: open where their door is.
#queue cutout
#include "PartSurface.glsl"

void main() {
    Surface surface = PartSurface();
    if (IsInDoorway()) discard;
    ShowPart(surface);
}
