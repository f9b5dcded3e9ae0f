// What the air of a planet leaves of the light behind it; its own light is added afterwards.
#queue transparent
#blend multiply
#depth test
#cull front
#include "Air.glsl"
#include "AroundPlanet.glsl"
void main() { pixel = vec4(pow(vec3(SkyAt(normalize(worldPosition)).a), transmittanceColor.rgb * 0.1), 1); }
