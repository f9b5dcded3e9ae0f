// Everything on a canvas: round shapes, arcs, letters, pictures and blurred glass, with edges softened over one pixel.
// What `extra` holds stands in engine/canvas/drawing/Painter.cpp.
#property texture _MainTex white
#property texture _Letters white
#property texture _Backdrop black
#property vector _ScreenSize 1 1 1 1
#property vector[4] _ClipBoxes
#property vector _ClipRadii -1 -1 -1 -1
#blend alpha
#vertex
#include "OverlayVertex.glsl"
#fragment
in vec4 surfaceColour;
in vec2 coordinates;
in vec4 extra;
out vec4 pixel;

const int BLURRED = 1, TEXTURED = 2, LETTER = 3, ARC = 4;
const float fullTurn = 6.2831853;

// Distances are pixels from the edge, negative inside.
float ToBox(vec2 point, vec2 halfSize, float radius) {
    vec2 corner = abs(point) - halfSize + radius;
    return length(max(corner, 0)) + min(max(corner.x, corner.y), 0) - radius;
}
float ToLine(float toEdge, float width) { return width > 0 ? abs(toEdge + width / 2) - width / 2 : toEdge; }

// A part of a disc or ring: clockwise from the first angle, as far as the second.
float ToArc(vec2 point, float radius, vec2 angles, float width) {
    float edge = ToLine(length(point) - radius, width);
    if (angles.y >= fullTurn - 0.001) return edge;
    float turn = mod(atan(point.x, point.y) - angles.x, fullTurn);
    float past = turn <= angles.y ? -min(turn, angles.y - turn) : min(turn - angles.y, fullTurn - turn);
    return max(edge, past * length(point));
}

float Cover(float toEdge) { return clamp(0.5 - toEdge, 0, 1); }

float InsideMasks() {
    float cover = 1;
    for (int i = 0; i < 4 && _ClipRadii[i] >= 0; ++i)
        cover *= Cover(ToBox(gl_FragCoord.xy - _ClipBoxes[i].xy, _ClipBoxes[i].zw, _ClipRadii[i]));
    return cover;
}

void main() {
    int kind = int(extra.w / 1024);
    float line = extra.w - kind * 1024 - 1;
    pixel = surfaceColour;
    if (kind == BLURRED) {
        vec2 halfPixel = 0.5 / textureSize(_Backdrop, 0);  // beyond it, the picture would begin anew
        vec3 behind = texture(_Backdrop, clamp(gl_FragCoord.xy / _ScreenSize.xy, halfPixel, 1 - halfPixel)).rgb;
        pixel = vec4(mix(behind, pixel.rgb, pixel.a), line);  // opacity stands in the place of the line
        line = 0;
    }
    if (kind == TEXTURED) pixel *= texture(_MainTex, coordinates / extra.xy / 2 + 0.5);
    if (kind == LETTER) pixel.a *= texture(_Letters, coordinates).r;
    else if (kind == ARC) pixel.a *= Cover(ToArc(coordinates, extra.x, extra.yz, line));
    else pixel.a *= Cover(ToLine(ToBox(coordinates, extra.xy, extra.z), line));
    pixel.a *= InsideMasks();
}
