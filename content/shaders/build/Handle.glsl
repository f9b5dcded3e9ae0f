// Handles and marks of the building bay: their own colour, a little rounded, over everything.
#property colour _Color #FFFFFF
#queue 3900
#blend alpha
#depth off

#fragment
in vec3 worldPosition;
in vec3 worldNormal;
out vec4 pixel;

void main() {
    float facing = abs(dot(normalize(worldNormal), normalize(worldPosition)));
    pixel = vec4(_Color.rgb * (0.62 + 0.38 * facing), _Color.a);
}
