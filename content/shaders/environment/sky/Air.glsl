// Air around a ball, without steps: how much of it a glance meets, and how it looks in the sun.
// Heights in metres; amounts in whole airs, as seen straight up from sea level.
#property float _Radius 318550
#property float _AirScale 2500
#property vector _AirAbove
#property vector _AirAround

// From this height out to space, climbing with this sine.
float AirAbove(float height, float climb) {
    float level = sqrt(1.5708 * (_Radius + height) / _AirScale);
    return exp(-height / _AirScale) * level / ((level - 1) * climb + 1);
}

// What is left of the sun's light on the ground where it stands so high, and in the air above.
vec3 SunOnGround(float sunHeight) {
    return exp(-vec3(0.005, 0.117, 0.3) * 14 / (13 * max(sunHeight, 0) + 1)) * max(sunHeight, 0);
}
vec3 SunInAir(float sunHeight) {
    return mix(vec3(1.0, 0.58, 0.42), vec3(1), smoothstep(-0.03, 0.3, sunHeight)) * smoothstep(-0.14, 0.1, sunHeight);
}

// Of the light behind so much air
vec3 AirLeft(float amount) { return exp(-vec3(0.03, 0.06, 0.12) * amount); }

// A whole air looks as it does overhead, fourteen as they do at the horizon. Before bright ground it shows less.
// Evenings are red at the horizon, most of all where the sun stands, and nights are not quite black.
vec3 AirGlow(float amount, float sunHeight, float towardsSun, bool hidesGround) {
    float overhead = max((14 / max(amount, 1e-4) - 1) / 13, 0), level = exp(-5.6 * overhead);
    vec3 colour = mix(_AirAbove.rgb, _AirAround.rgb, level) * (1 - exp(-(hidesGround ? 0.09 : 2.5) * amount));
    float side = 0.5 + 0.5 * towardsSun, evening = smoothstep(0.3, -0.02, sunHeight);
    vec3 tint = mix(vec3(1), vec3(1.15, 0.46, 0.17), evening * sqrt(level) * (0.25 + 0.75 * side * side));
    return colour * mix(vec3(0.03, 0.035, 0.065), tint, smoothstep(-0.2, 0.1, sunHeight));
}
