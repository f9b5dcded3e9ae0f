// From the light of a small scene to a picture whose surroundings are see-through.
#property texture _MainTex
#depth off
#vertex
#include "FullScreenVertex.glsl"
#fragment
#include "Film.glsl"
in vec2 coordinates;
out vec4 pixel;

// Edges are mixed with the empty surroundings: the colours of what covers them alone. Right beside a thing
// its colours go on, so that a resized picture has no dark rim.
void main() {
    ivec2 place = ivec2(gl_FragCoord.xy), last = textureSize(_MainTex, 0) - 1;
    vec4 seen = texelFetch(_MainTex, place, 0), around = seen;
    for (int i = 0; i < 9 && seen.a == 0; ++i)
        around += texelFetch(_MainTex, clamp(place + ivec2(i % 3, i / 3) - 1, ivec2(0), last), 0);
    pixel = vec4(around.a > 0 ? Film(around.rgb / around.a) : vec3(0), seen.a);
}
