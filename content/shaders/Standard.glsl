// Parts and buildings: one paint, lit by sun and sky.
#property colour _Color_1 #E9E6DF
#property float _Color_1_Smoothness 0.5
#property float _Color_1_Metallic 0

#fragment
in vec3 worldPosition;
in vec3 worldNormal;
in vec4 surfaceColour;
out vec4 pixel;

void main() {
    vec3 normal = normalize(worldNormal);
    vec3 paint = _Color_1.rgb * surfaceColour.rgb;
    vec3 light = ambientLight.rgb * (0.75 + 0.25 * normal.y) + sunLight.rgb * max(dot(normal, sunDirection.xyz), 0);
    pixel = vec4(paint * light, 1);
}
