// Squares as fine ground is laid out: red to the right, green ahead.
#property vector _Right 1 0 0
#property vector _Forward 0 0 1
#property vector _Offset
#cull front
#fragment
in vec3 worldPosition;
in vec3 worldNormal;
out vec4 pixel;
void main() {
    vec2 place = vec2(dot(_Right.xyz, worldPosition), dot(_Forward.xyz, worldPosition)) + _Offset.xy;
    vec2 square = step(0.5, fract(place));
    float facing = max(dot(normalize(worldNormal), -normalize(worldPosition)), 0);
    pixel = vec4(vec3(fract(place), abs(square.x - square.y)) * facing, 1);
}
