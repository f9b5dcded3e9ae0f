// What the air of a planet leaves of the light behind it; its own light is added afterwards.
#queue transparent
#blend multiply
#depth test
#cull off
#include "Air.glsl"
vec4 AirAt(vec3 way) { return vec4(pow(vec3(SkyAt(way).a), transmittanceColor.rgb * 0.1), 1); }
#include "AroundEye.glsl"
