// Hulls for the look inside: cut open on the viewer's side. Where the wall is cut, it is plain.
#queue cutout
#cull off
#property vector _Cut 0 0 0 1
#include "PartSurface.glsl"

void main() {
    Surface surface = PartSurface();
    if (IsInDoorway() || dot(_Cut.xyz, shapePosition) > _Cut.w) discard;
    if (!gl_FrontFacing) surface = Surface(worldPosition, -surface.normal, vec3(0.55), 0.2, 0);
    ShowPart(surface);
}
