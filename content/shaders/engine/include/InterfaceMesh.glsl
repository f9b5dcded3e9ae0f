// Meshes on a canvas. Their shaders multiply by surfaceColour, which fades with its group, by _Tint and by InsideMasks().
#property colour _Tint #FFFFFF
#blend alpha
#vertex
#include "OverlayVertex.glsl"
#include "InterfaceClip.glsl"
in vec4 surfaceColour;
in vec2 coordinates;
in vec4 extra;
out vec4 pixel;
