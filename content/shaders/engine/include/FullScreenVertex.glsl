// One triangle that covers the target; the picture's coordinates go from 0 to 1 on it. HAND_OVER may be defined before:
// what else its corners do.
#ifndef HAND_OVER
#define HAND_OVER
#endif
out vec2 coordinates;

void main() {
    coordinates = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2;
    gl_Position = vec4(coordinates * 2 - 1, 0, 1);
    HAND_OVER
}
