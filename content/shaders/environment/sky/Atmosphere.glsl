// The open sky of a planet, from within and from space. What stands in it fogs itself.
#keywords DIMMED
#queue transparent
#blend premultiplied
#depth test
#cull off
#include "Air.glsl"

vec4 AirAt(vec3 way) {
    vec4 table = SkyAt(way);
    float left = pow(table.a, dot(transmittanceColor.rgb, vec3(0.0333)));
#ifdef DIMMED  // by AtmosphereTran.glsl
    left = 1;
#endif
    return vec4(AirLight(table, way) * exposure, 1 - left);
}
#include "AroundEye.glsl"
