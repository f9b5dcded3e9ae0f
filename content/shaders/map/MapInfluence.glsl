// The sphere in which a planet's pull counts: a breath of light, more at its rim.
#queue 3015
#blend alpha
#depth test
#cull front
#property colour _Color #FFFFFF
#property float _Opacity 0

#fragment
in vec3 worldPosition;
in vec3 worldNormal;
out vec4 pixel;

void main() {
    float facing = min(abs(dot(normalize(worldNormal), normalize(worldPosition))), 1);
    pixel = vec4(_Color.rgb, _Opacity * (1 + 5 * pow(1 - facing, 4)));
}
