// The light that sunlit air throws along a glance. Places in radii of the planet, from its middle.
#property texture _OpticalDepthLUT black
#property vector dirToSun
#property vector transmittanceColor
#property vector reflectionColor
#include "OpticalDepth.glsl"

// Airs on the way to the sun, and how much of it stands over the horizon.
vec2 SunFrom(vec3 place, float radius) {
    vec2 size = vec2(textureSize(_OpticalDepthLUT, 0));
    float sine = dot(place, dirToSun.xyz) / radius, horizon = -sqrt(max(1 - 1 / (radius * radius), 0));
    vec2 at = PlaceInDepths(radius, sine);
    return vec2(textureLod(_OpticalDepthLUT, (at * (size - 1) + 0.5) / size, 0).r, smoothstep(-0.03, 0.01, sine - horizon));
}

// Adds a piece of the way to the light seen so far and to the airs passed so far. `before` is the density at its
// beginning, then at its end: air thins out evenly between them, so long pieces do.
void Scatter(vec3 from, vec3 way, float step, inout float before, inout vec3 light, inout float airs) {
    float after = max(Density(length(from + way * step)), 1e-7), ratio = max(before, 1e-7) / after;
    float piece = step * after * (abs(ratio - 1) < 0.02 ? 0.5 + 0.5 * ratio : (ratio - 1) / log(ratio));
    vec3 middle = from + way * (step * 0.5);
    vec2 sun = SunFrom(middle, length(middle));
    light += reflectionColor.rgb * (piece * sun.y) * exp(-transmittanceColor.rgb * (airs + piece * 0.5 + sun.x));
    airs += piece;
    before = after;
}
