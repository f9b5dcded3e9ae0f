// What the picture's depth tells about a pixel. Places and directions are the camera's own: x right, y up, z forward.
layout(binding = 20) uniform sampler2D screenDepth;

float DepthAt(ivec2 pixel) { return texelFetch(screenDepth, clamp(pixel, ivec2(0), textureSize(screenDepth, 0) - 1), 0).r; }

vec3 PlaceAt(ivec2 pixel) {
    float distance = DistanceOf(DepthAt(pixel));
    vec2 ray = ((vec2(pixel) + 0.5) * viewPixels.zw * 2 - 1) * viewReach.xy;
    return vec3(viewPlanes.z > 0 ? ray : ray * distance, distance);
}

// From the neighbours that lie on the same surface. There are none beyond the border.
vec3 NormalAt(ivec2 pixel, vec3 place) {
    ivec2 last = textureSize(screenDepth, 0) - 1;
    vec3 right = PlaceAt(pixel + ivec2(1, 0)) - place, left = place - PlaceAt(pixel - ivec2(1, 0));
    vec3 above = PlaceAt(pixel + ivec2(0, 1)) - place, below = place - PlaceAt(pixel - ivec2(0, 1));
    bool isRight = pixel.x == 0 || (pixel.x < last.x && abs(right.z) < abs(left.z));
    bool isAbove = pixel.y == 0 || (pixel.y < last.y && abs(above.z) < abs(below.z));
    return normalize(cross(isAbove ? above : below, isRight ? right : left));
}

vec3 ToWorld(vec3 own) { return own * mat3(worldToView); }
