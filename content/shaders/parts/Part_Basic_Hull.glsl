// Hulls of parts with an inside: open where their door is.
#queue cutout
#include "PartSurface.glsl"

void main() {
    if (IsInDoorway()) discard;
    Show(PartSurface());
}
