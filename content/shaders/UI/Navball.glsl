// The attitude ball: sky above the horizon, ground below it. Directions on it: x east, y up, z north.
#property matrix _RotationMatrix
#include "InterfaceShape.glsl"

const vec3 porcelain = vec3(0.914, 0.902, 0.875), deep = vec3(0.141, 0.192, 0.251), amber = vec3(1, 0.71, 0.27),
           ink = vec3(0.043, 0.067, 0.094);
const float pi = 3.14159265;

// How far a line covers this pixel, from the distance to it and its width, both as angles
float Line(float away, float width, float pixelAngle) {
    return clamp((width - away) / pixelAngle + 0.5, 0, 1);
}

void main() {
    vec2 place = PlaceInShape() * 2 - 1;
    float radius = length(place), pixelSize = fwidth(place.x);
    vec3 seen = vec3(place, -sqrt(max(1 - radius * radius, 0))), way = mat3(_RotationMatrix) * seen;
    float angle = pixelSize / max(-seen.z, 0.25);  // of one pixel on the ball

    float height = asin(clamp(way.y, -1, 1)), heading = atan(way.x, way.z), ring = length(way.xz);
    vec3 colour = mix(deep, porcelain, smoothstep(-angle, angle, height));
    float step = pi / 6;
    float meridian = abs(mod(heading + step / 2, step) - step / 2) * ring, parallel = abs(mod(height + step / 2, step) - step / 2);
    float grid = max(Line(meridian, 0.008, angle) * smoothstep(0.12, 0.2, ring), Line(parallel, 0.008, angle));
    colour = mix(colour, vec3(0.55, 0.6, 0.65), grid * 0.6);
    colour = mix(colour, amber, Line(abs(height), 0.024, angle));
    colour *= mix(0.78, 1.0, smoothstep(0, 0.7, -seen.z));                           // round
    colour = mix(colour, ink, smoothstep(0.955 - pixelSize, 0.955 + pixelSize, radius));  // its rim
    pixel = vec4(colour, surfaceColour.a * CoverHere());
}
