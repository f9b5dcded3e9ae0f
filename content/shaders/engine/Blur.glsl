// Pass 0 makes a picture up to four times smaller; 1 and 2 blur it across and upwards.
#property texture _MainTex
#depth off

vec4 Along(vec2 coordinates, vec2 way) {
    const float weights[3] = float[](0.2042, 0.3040, 0.0939);  // of a bell 2 pixels wide, two pixels at a time
    const float places[3] = float[](0, 1.407, 3.294);
    vec4 sum = texture(_MainTex, coordinates) * weights[0];
    for (int i = 1; i < 3; ++i)
        sum += (texture(_MainTex, coordinates + way * places[i]) + texture(_MainTex, coordinates - way * places[i])) * weights[i];
    return sum;
}

#pass
#vertex
#include "FullScreenVertex.glsl"
#fragment
in vec2 coordinates;
out vec4 pixel;
void main() {
    vec2 step = 1.0 / textureSize(_MainTex, 0);
    pixel = (texture(_MainTex, coordinates + step * vec2(-1, -1)) + texture(_MainTex, coordinates + step * vec2(1, -1)) +
             texture(_MainTex, coordinates + step * vec2(-1, 1)) + texture(_MainTex, coordinates + step)) / 4;
}

#pass
#vertex
#include "FullScreenVertex.glsl"
#fragment
in vec2 coordinates;
out vec4 pixel;
void main() { pixel = Along(coordinates, vec2(1.0 / textureSize(_MainTex, 0).x, 0)); }

#pass
#vertex
#include "FullScreenVertex.glsl"
#fragment
in vec2 coordinates;
out vec4 pixel;
void main() { pixel = Along(coordinates, vec2(0, 1.0 / textureSize(_MainTex, 0).y)); }
