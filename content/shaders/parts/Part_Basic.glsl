// Parts of rockets
#include "PartSurface.glsl"
#include "NozzleGlow.glsl"

void main() {
    ShowPart(PartSurface());
    pixel.rgb += NozzleGlow();
}
