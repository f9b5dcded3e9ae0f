// Plain surfaces of parts that wait aside
#include "SeeThrough.glsl"
#include "ShapeSurface.glsl"

void main() {
    Show(ShapeSurface());
    pixel.a = 0.65;
}
