// For both stages, before Air.glsl in the second: what it needs to know comes from the corners. Where processors draw, a
// pixel pays for each value that it reads by itself as for a look-up. Cards (CARD) have room for few values from corners,
// and read these quickly.
#ifdef CARD
#ifdef VERTEX
void HandOverAir() {}
#endif
#elif defined(VERTEX)
flat out vec4 steadyAir[7];
void HandOverAir() {
    steadyAir = vec4[](vec4(dirToSun.xyz, exposure), vec4(dirUp.xyz, sunShare), vec4(dirEast.xyz, rangeSize),
                       vec4(planetCentre.xyz - cameraPosition.xyz, atmosphereRadius),
                       vec4(transmittanceColor.rgb, up_horizon), vec4(sunGlow.rgb, up_max),
                       vec4(planetRadius, pivotV, horizonConcentration, openSky));
}
#else
flat in vec4 steadyAir[7];
#define dirToSun steadyAir[0]
#define exposure steadyAir[0].w
#define dirUp steadyAir[1]
#define sunShare steadyAir[1].w
#define dirEast steadyAir[2]
#define rangeSize steadyAir[2].w
#define planetCentre steadyAir[3]
#define cameraPosition vec4(0)
#define atmosphereRadius steadyAir[3].w
#define transmittanceColor steadyAir[4]
#define up_horizon steadyAir[4].w
#define sunGlow steadyAir[5]
#define up_max steadyAir[5].w
#define planetRadius steadyAir[6].x
#define pivotV steadyAir[6].y
#define horizonConcentration steadyAir[6].z
#define openSky steadyAir[6].w
#endif
