// The attitude ball: sky above the horizon, ground below it. Directions on it: x east, y up, z north.
// Letters and degrees keep upright, whichever way the ball turns.
#property matrix _RotationMatrix
#property texture _Words black
#include "InterfaceShape.glsl"

const vec3 porcelain = vec3(0.914, 0.902, 0.875), deep = vec3(0.141, 0.192, 0.251), amber = vec3(1, 0.71, 0.27),
           ink = vec3(0.043, 0.067, 0.094);
const float pi = 3.14159265;
const int rows = 10, thirty = 4, sixty = 5, between = 6;  // of the picture, after N, E, S and W

// How far a line covers this pixel, from the distance to it and its width, both as angles
float Line(float away, float width, float pixelAngle) {
    return clamp((width - away) / pixelAngle + 0.5, 0, 1);
}
float ToNearest(float angle, float step) { return abs(mod(angle + step / 2, step) - step / 2); }

vec3 Towards(float heading, float height) {
    return vec3(sin(heading) * cos(height), sin(height), cos(heading) * cos(height));
}

// A word around a point of the ball; `size` is the height of its row. It goes before the rim would squeeze it.
float Word(int row, float heading, float height, float size, vec2 place, float pixelSize) {
    vec3 seen = Towards(heading, height) * mat3(_RotationMatrix);
    vec2 inRow = (place - seen.xy) / size;
    if (abs(inRow.x) > 1 || abs(inRow.y) > 0.48 || seen.z > -0.42) return 0;
    float level = log2(64 * pixelSize / size) - 0.3;
    vec2 at = vec2(inRow.x / 2 + 0.5, (float(row) + inRow.y + 0.5) / rows);
    return textureLod(_Words, at, level).a * clamp((-0.42 - seen.z) / 0.15, 0, 1);
}

// The four directions stand above the horizon and, for a nose that points up or down, between wings and marks.
float Words(vec2 place, float pixelSize) {
    float letters = 0, figures = 0;
    for (int i = 0; i < 4; ++i) {
        float heading = i * pi / 2, halfway = heading + pi / 4;
        letters = max(letters, Word(i, heading, 0.28, 0.34, place, pixelSize));
        figures = max(figures, Word(between + i, halfway, 0.13, 0.2, place, pixelSize));
        for (int side = -1; side <= 1; side += 2) {
            letters = max(letters, Word(i, heading, side * 0.88, 0.34, place, pixelSize));
            figures = max(figures, Word(thirty, halfway, side * pi / 6, 0.2, place, pixelSize));
            figures = max(figures, Word(sixty, halfway, side * pi / 3, 0.2, place, pixelSize));
        }
    }
    return max(letters, 0.75 * figures);
}

void main() {
    vec2 place = PlaceInShape() * 2 - 1;
    float radius = length(place), pixelSize = fwidth(place.x);
    vec3 seen = vec3(place, -sqrt(max(1 - radius * radius, 0))), way = mat3(_RotationMatrix) * seen;
    float angle = pixelSize / max(-seen.z, 0.25);  // of one pixel on the ball

    float height = asin(clamp(way.y, -1, 1)), heading = atan(way.x, way.z), ring = length(way.xz);
    float sky = smoothstep(-angle, angle, height), words = Words(place, pixelSize);
    vec3 colour = mix(deep, porcelain, sky);
    float grid = max(Line(ToNearest(heading, pi / 4) * ring, 0.008, angle) * smoothstep(0.12, 0.2, ring),
                     Line(ToNearest(height, pi / 6), 0.008, angle));
    colour = mix(colour, vec3(0.55, 0.6, 0.65), grid * 0.6);
    colour = mix(colour, amber, Line(abs(height), 0.024, angle));
    colour = mix(colour, mix(porcelain, ink, sky), words);
    colour *= mix(0.78, 1.0, smoothstep(0, 0.7, -seen.z));                           // round
    colour = mix(colour, ink, smoothstep(0.955 - pixelSize, 0.955 + pixelSize, radius));  // its rim
    pixel = vec4(colour, surfaceColour.a * CoverHere());
}
