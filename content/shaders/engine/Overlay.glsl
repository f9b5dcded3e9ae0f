// Pictures and plain shapes of the interface.
#property texture _MainTex white
#blend alpha
#vertex
#include "OverlayVertex.glsl"
#fragment
in vec4 surfaceColour;
in vec2 coordinates;
out vec4 pixel;
void main() { pixel = texture(_MainTex, coordinates) * surfaceColour; }
