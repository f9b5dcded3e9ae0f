// Plain surfaces of parts that wait aside: see-through, but only the nearest one shows.
#queue transparent

#pass Distance
#write none
#fragment
void main() {}

#pass Colour
#blend alpha
#depth test
#include "ShapeSurface.glsl"

void main() {
    Show(ShapeSurface());
    pixel.a = 0.35;
}
