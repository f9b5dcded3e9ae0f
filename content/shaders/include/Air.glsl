// Air around a ball, without steps: how much of it a glance meets, and how it looks in the sun.
// Heights in metres; amounts in whole airs, as seen straight up from sea level.
#property float _Radius 318550
#property float _AirScale 2500
#property vector _AirLight
#property vector _AirDepth

// From this height out to space, climbing with this sine.
float AirAbove(float height, float climb) {
    float level = sqrt(1.5708 * (_Radius + height) / _AirScale);
    return exp(-height / _AirScale) * level / ((level - 1) * climb + 1);
}

// How the light of the sun is left where it stands so high.
vec3 SunThroughAir(float sunHeight) {
    return mix(vec3(1.0, 0.42, 0.16), vec3(1), smoothstep(-0.03, 0.3, sunHeight)) * smoothstep(-0.14, 0.1, sunHeight);
}

vec3 AirLeft(float amount) { return exp(-_AirDepth.rgb * amount); }
vec3 AirGlow(float amount, float sunHeight) {
    return _AirLight.rgb * (1 - AirLeft(amount)) * SunThroughAir(sunHeight);
}
