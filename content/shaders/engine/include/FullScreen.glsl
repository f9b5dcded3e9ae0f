// Begins a pass over the whole target. What follows is its fragment stage: `coordinates` go from 0 to 1 over the picture.
#vertex
#include "FullScreenVertex.glsl"
#fragment
in vec2 coordinates;
out vec4 pixel;
