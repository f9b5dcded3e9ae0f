// Plain ground, to see what the beautiful one costs.
#fragment
in vec3 worldNormal;
out vec4 pixel;
void main() { pixel = vec4(vec3(0.2 + 0.1 * normalize(worldNormal).y), 1); }
