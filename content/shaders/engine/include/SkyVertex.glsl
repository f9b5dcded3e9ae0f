// Covers the picture as far away as can be, unless IS_HIDDEN says that nothing of it would show. `skyDirection` leads from
// the eye into the sky; its length means nothing.
out vec3 skyDirection;

void main() {
    vec2 place = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 4 - 1;
    gl_Position = vec4(place, 0, 1);
    vec4 there = screenToWorld * vec4(place, 1, 1);
    skyDirection = there.xyz / there.w;
#ifdef IS_HIDDEN
    if (IS_HIDDEN) gl_Position = vec4(0, 0, -1, 1);
#endif
}
