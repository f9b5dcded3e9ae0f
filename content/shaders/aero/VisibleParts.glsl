// Which numbers can be seen in the atlas. 0 is no part.
#pass ScanForVisibleParts
#compute
layout(local_size_x = 8, local_size_y = 8) in;
layout(rg32f) readonly uniform image2D IdInput;
layout(std430) writeonly buffer VisibleIds { int seen[]; };

void main() {
    ivec2 pixel = ivec2(gl_GlobalInvocationID.xy);
    if (any(greaterThanEqual(pixel, imageSize(IdInput)))) return;
    int id = int(imageLoad(IdInput, pixel).g + 0.5);
    if (id > 0) seen[id] = 1;
}
