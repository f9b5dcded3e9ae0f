#property texture _MainTex
#depth off
#vertex
#include "FullScreenVertex.glsl"
#fragment
in vec2 coordinates;
out vec4 pixel;
void main() { pixel = texture(_MainTex, coordinates); }
