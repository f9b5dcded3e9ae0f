// The loud colour of whatever has lost its shader.
#cull off
#fragment
out vec4 pixel;
void main() { pixel = vec4(1, 0, 1, 1); }
