// How much air lies between a place and space: in radii of the planet, as AtmosphereSettings reckons for the rocket.
#property float atmosphereRadius 1.1
#property float densityFalloff 10

const float hidden = 9;  // the planet is in the way

float Density(float radius) {
    float height = max((radius - 1) / (atmosphereRadius - 1), 0);
    return max(1 - height, 0) * exp(-height * densityFalloff);
}

float OpticalDepth(vec3 place, vec3 way) {
    const int samples = 15;
    float along = dot(place, way);
    vec3 side = place - way * along;
    if (along < 0 && dot(side, side) < 0.99 * 0.99) return hidden;
    float half2 = atmosphereRadius * atmosphereRadius - dot(side, side);
    if (half2 <= 0) return 0;
    float near = max(-along - sqrt(half2), 0), length = sqrt(half2) - along - near, sum = 0;
    if (length <= 0) return 0;
    for (int i = 1; i < samples; ++i) sum += Density(distance(place + way * (near + length * i / samples), vec3(0)));
    return sum * length / samples;
}

// The table of it by height and by the sun's height over the horizon, finest where both are low.
vec2 PlaceInDepths(float radius, float sine) {
    float horizon = -sqrt(max(1 - 1 / (radius * radius), 0)), above = sine - horizon;
    float part = sqrt(abs(above) / (above < 0 ? 1 + horizon : 1 - horizon));
    return vec2(sqrt(clamp((radius - 1) / (atmosphereRadius - 1), 0, 1)), 0.5 + 0.5 * (above < 0 ? -part : part));
}
