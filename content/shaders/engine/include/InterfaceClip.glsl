// Masks of a canvas cut off what lies beyond their round corners. Distances are pixels from the edge, negative inside.
#property vector[4] _ClipBoxes
#property vector _ClipRadii -1 -1 -1 -1

#fragment
float ToBox(vec2 point, vec2 halfSize, float radius) {
    vec2 corner = abs(point) - halfSize + radius;
    return length(max(corner, 0)) + min(max(corner.x, corner.y), 0) - radius;
}

float Cover(float toEdge) { return clamp(0.5 - toEdge, 0, 1); }

float InsideMasks() {
    float cover = 1;
    for (int i = 0; i < 4 && _ClipRadii[i] >= 0; ++i)
        cover *= Cover(ToBox(gl_FragCoord.xy - _ClipBoxes[i].xy, _ClipBoxes[i].zw, _ClipRadii[i]));
    return cover;
}
