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
#include "FullScreen.glsl"
#include "Around.glsl"
void main() { pixel = Around(_MainTex, coordinates, 1.0 / textureSize(_MainTex, 0)); }

#pass
#include "FullScreen.glsl"
void main() { pixel = Along(coordinates, vec2(1.0 / textureSize(_MainTex, 0).x, 0)); }

#pass
#include "FullScreen.glsl"
void main() { pixel = Along(coordinates, vec2(0, 1.0 / textureSize(_MainTex, 0).y)); }
