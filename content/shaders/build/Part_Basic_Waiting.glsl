// Parts that wait aside: see-through, but only the nearest surface shows.
#queue transparent

#pass Distance
#write none
#fragment
void main() {}

#pass Colour
#blend alpha
#depth test
#include "PartSurface.glsl"

void main() {
    if (IsInDoorway()) discard;
    Show(PartSurface());
    pixel.a = 0.35;
}
