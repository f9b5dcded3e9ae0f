// Parts of rockets
#include "PartSurface.glsl"
#include "NozzleGlow.glsl"

void main() {
    Show(PartSurface());
    pixel.rgb += NozzleGlow();
}
