// Calm water: small waves that only the light shows.
#include "Noise.glsl"
#include "ShapeSurface.glsl"

float Height(vec2 place) { return Noise(place) + 0.5 * Noise(place * 2.1 + clockTime.x * 0.7); }

void main() {
    Surface surface = ShapeSurface();
    vec2 place = shapePosition.xz * 0.4 + clockTime.x * vec2(0.3, 0.2);
    float here = Height(place), calm = 0.06 / (1 + length(worldPosition) * 0.01);
    vec2 slope = vec2(Height(place + vec2(0.1, 0)), Height(place + vec2(0, 0.1))) - here;
    surface.normal = normalize(surface.normal - vec3(slope.x, 0, slope.y) * 10 * calm);
    Show(surface);
}
