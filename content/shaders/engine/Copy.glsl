#property texture _MainTex
#depth off
#include "FullScreen.glsl"
void main() { pixel = texture(_MainTex, coordinates); }
