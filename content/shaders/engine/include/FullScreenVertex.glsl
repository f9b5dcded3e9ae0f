// One triangle that covers the target; the picture's coordinates go from 0 to 1 on it.
out vec2 coordinates;

void main() {
    coordinates = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2;
    gl_Position = vec4(coordinates * 2 - 1, 0, 1);
}
