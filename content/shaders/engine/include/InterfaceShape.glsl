// Shapes on a canvas: round boxes, arcs and rings, with edges softened over one pixel.
// A picture's own shader asks for PlaceInShape(), from 0 to 1 across and up, and multiplies its alpha by CoverHere().
// What `extra` holds stands in engine/canvas/drawing/Painter.cpp.
#property texture _MainTex white
#blend alpha
#vertex
#include "OverlayVertex.glsl"
#include "InterfaceClip.glsl"
in vec4 surfaceColour;
in vec2 coordinates;
in vec4 extra;
out vec4 pixel;

const int BLURRED = 1, TEXTURED = 2, LETTER = 3, ARC = 4;
const float fullTurn = 6.2831853;

float ToLine(float toEdge, float width) { return width > 0 ? abs(toEdge + width / 2) - width / 2 : toEdge; }

// A part of a disc or ring: clockwise from the first angle, as far as the second.
float ToArc(vec2 point, float radius, vec2 angles, float width) {
    float edge = ToLine(length(point) - radius, width);
    if (angles.y >= fullTurn - 0.001) return edge;
    float turn = mod(atan(point.x, point.y) - angles.x, fullTurn);
    float past = turn <= angles.y ? -min(turn, angles.y - turn) : min(turn - angles.y, fullTurn - turn);
    return max(edge, past * length(point));
}

int KindHere() { return int(extra.w / 1024); }
float LineHere() { return extra.w - KindHere() * 1024 - 1; }
vec2 PlaceInShape() { return coordinates / extra.xy / 2 + 0.5; }

float CoverHere() {
    float toEdge = KindHere() == ARC ? ToArc(coordinates, extra.x, extra.yz, LineHere())
                                     : ToLine(ToBox(coordinates, extra.xy, extra.z), LineHere());
    return Cover(toEdge) * InsideMasks();
}
