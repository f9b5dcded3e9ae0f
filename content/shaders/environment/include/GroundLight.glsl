// Sun and sky over a place on a planet, from the table that PlanetLight.glsl fills. It holds for the whole planet at
// once, whatever shadow the rocket is in.
#property texture _LightColorGradient white
#property float _LightIntensity 1.65
#property float _AmbientLightIntensity 1

float LightReach() { return 0.5 - 0.5 / textureSize(_LightColorGradient, 0).x; }  // from the middle to the outer texels
vec3 LightRow(float sunHeight, float row, float reach) {
    float part = sign(sunHeight) * sqrt(abs(sunHeight));
    return textureLod(_LightColorGradient, vec2(part * reach + 0.5, (row + 0.5) / 3), 0).rgb;
}
vec3 LightRow(float sunHeight, float row) { return LightRow(sunHeight, row, LightReach()); }
vec3 Sunlight(float sunHeight) { return LightRow(sunHeight, 0) * _LightIntensity; }
// `facing` is 1 for what faces up, -1 for what faces down.
vec3 Skylight(float sunHeight, float facing) { return LightRow(sunHeight, 1.5 - 0.5 * facing) * _AmbientLightIntensity; }
