// A pattern as it shows on a new part: slate on white.
#include "InterfaceShape.glsl"

void main() {
    float second = texture(_MainTex, PlaceInShape()).r;
    pixel = vec4(mix(vec3(0.914, 0.902, 0.875), vec3(0.275, 0.322, 0.373), second), surfaceColour.a * CoverHere());
}
