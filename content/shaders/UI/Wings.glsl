// The nose of the own vessel on the attitude ball: two wings and a dot, in a dark outline.
#include "InterfaceShape.glsl"

float ToSegment(vec2 point, vec2 a, vec2 b) {
    vec2 way = b - a;
    return length(point - a - way * clamp(dot(point - a, way) / dot(way, way), 0, 1));
}

void main() {
    vec2 place = (PlaceInShape() - 0.5) * vec2(120, 44);  // canvas units
    float unit = fwidth(place.x);
    vec2 side = vec2(abs(place.x), place.y);
    float wing = min(ToSegment(side, vec2(53, 3), vec2(27, 3)), ToSegment(side, vec2(27, 3), vec2(14, -10)));
    float edge = min(wing - 3, length(place - vec2(0, 0)) - 4);
    float shape = clamp(0.5 - edge / unit, 0, 1), outline = clamp(0.5 - (edge - 3) / unit, 0, 1);
    vec3 colour = mix(vec3(0.043, 0.067, 0.094), vec3(1, 0.71, 0.27), shape);
    pixel = vec4(colour, surfaceColour.a * outline * InsideMasks());
}
