// The open sky of a planet, from within and from space. What stands in it fogs itself.
#keywords DIMMED
#queue transparent
#blend premultiplied
#depth test
#cull front
#property float up_ground -1
#include "Air.glsl"
#include "AroundPlanet.glsl"

void main() {
    vec3 way = normalize(worldPosition);
    if (dot(way, dirUp.xyz) < up_ground) discard;
    vec4 table = SkyAt(way);
    float left = pow(table.a, dot(transmittanceColor.rgb, vec3(0.0333)));
#ifdef DIMMED  // by AtmosphereTran.glsl
    left = 1;
#endif
    pixel = vec4(AirLight(table, way) * exposure, 1 - left);
}
