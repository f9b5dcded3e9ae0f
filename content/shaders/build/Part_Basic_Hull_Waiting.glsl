// Hulls that wait aside
#include "Part_Basic_Waiting.glsl"
