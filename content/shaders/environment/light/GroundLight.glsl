// Sun and sky over a place on a planet, from the table that PlanetLight.glsl fills. It holds for the whole planet at
// once, whatever shadow the rocket is in.
#property texture _LightColorGradient white
#property float _LightIntensity 1.65
#property float _AmbientLightIntensity 1

vec3 LightRow(float sunHeight, float row) {
    float part = sign(sunHeight) * sqrt(abs(sunHeight)), width = textureSize(_LightColorGradient, 0).x;
    return textureLod(_LightColorGradient, vec2(((part * 0.5 + 0.5) * (width - 1) + 0.5) / width, (row + 0.5) / 3), 0).rgb;
}
vec3 Sunlight(float sunHeight) { return LightRow(sunHeight, 0) * _LightIntensity; }
// `facing` is 1 for what faces up, -1 for what faces down.
vec3 Skylight(float sunHeight, float facing) { return LightRow(sunHeight, 1.5 - 0.5 * facing) * _AmbientLightIntensity; }
