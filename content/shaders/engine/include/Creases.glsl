// Creases in cloth and foil.
#include "Noise.glsl"

// Sharp valleys between soft hills: 0 in a crease. The finer ones count for `fine`.
float Creases(vec2 place, float finer, float fine) {
    return abs(Noise(place) - 0.5) + fine * abs(Noise(place * finer + 5) - 0.5);
}

// The normal of a surface that rises by so much towards the next pixel to the right and the next one above.
vec3 Creased(vec3 normal, vec3 place, vec2 rise) {
    vec3 right = dFdx(place), up = dFdy(place), a = cross(up, normal), b = cross(normal, right);
    float area = dot(right, a);  // 0 where it is seen exactly from the side
    return normalize((abs(area) + 1e-12) * normal - sign(area) * (rise.x * a + rise.y * b));
}
