// The sky around a camera, a ray a thread: the light of the air up to each distance (red, green and blue), and what it
// leaves of the light behind it (alpha). Air.glsl reads it.
#property int textureSize_Width 128
#property int textureSize_Height 128
#property int textureSize_Depth 32
#property float rangeSize 0.5
#property vector startPoint 0 1 0
#property vector dirUp
#property vector dirEast
#property vector dirNorth
#property vector cloudLight
#include "AirScatter.glsl"
#include "SkyHeights.glsl"

#pass CSMain
#compute
layout(local_size_x = 8, local_size_y = 4) in;
layout(rgba8) writeonly uniform image3D Result;
layout(rgba16) writeonly uniform image2D Result_SkyView;  // 8 bits would show as steps at night

vec3 WayOf(float round, float high) {
    float sine = SineAt(high), level = sqrt(max(1 - sine * sine, 0)), east = round * 2 - 1;
    return dirUp.xyz * sine + (dirEast.xyz * east + dirNorth.xyz * sqrt(max(1 - east * east, 0))) * level;
}

void main() {
    ivec3 size = ivec3(textureSize_Width, textureSize_Height, textureSize_Depth);
    int z = int(gl_GlobalInvocationID.x), y = int(gl_GlobalInvocationID.y);
    if (z >= size.z || y >= size.y) return;
    vec3 way = WayOf(z / (size.z - 1.0), y / (size.y - 1.0)), light = vec3(0);
    float side = dot(startPoint.xyz, way), within = atmosphereRadius * atmosphereRadius - dot(startPoint.xyz, startPoint.xyz);
    float half2 = side * side + within, near = within >= 0 ? 0 : max(-side - sqrt(max(half2, 0)), 0);
    float end = half2 <= 0 ? 0 : max(-side + sqrt(half2), near), step = rangeSize / (size.x - 1), airs = 0;
    vec3 from = startPoint.xyz + way * near;
    float density = Density(length(from)), left = end - near;
    vec4 now = vec4(0, 0, 0, 1);
    imageStore(Result, ivec3(0, y, z), now);
    int x = 1;
    bool thins = false;
    while (x < size.x && left > 0 && airs < 1.2) {  // nothing is seen through more
        int texels = x > 8 && thins ? 2 : 1;
        vec4 before = now;
        float piece = min(left, texels * step), densityBefore = density;
        Scatter(from, way, piece, density, light, airs);
        float through = exp(-10 * airs);
        now = vec4(sqrt((light + cloudLight.rgb * (1 - through)) * 0.25), through);
        from += way * piece;
        left -= piece;
        thins = density <= densityBefore;
        if (texels == 2) imageStore(Result, ivec3(x, y, z), mix(before, now, 0.5));
        x += texels;
        imageStore(Result, ivec3(x - 1, y, z), now);  // beyond the table it is lost
    }
    for (; x < size.x; ++x) imageStore(Result, ivec3(x, y, z), now);
    imageStore(Result_SkyView, ivec2(z, y), now);
}
