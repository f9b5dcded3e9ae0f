// The slopes, hollows and heights of a quad: see TerrainQuadMeshData. Packed, many quads share their textures: see
// QuadBatcher.
#keywords PACKED_QUAD_TEX COMBINED_QUAD_TEX
#property texture _Normal flat
#property textures _NormalArray
#property float _SliceIndex
#property vector _Along 1 0 0
#property vector _Up 0 1 0
#property vector _Across 0 0 1

struct Relief {
    vec3 normal;   // along the quad's own axes: _Along, _Up, _Across
    float open;    // 1 on plains and tops, less in hollows
    float height;  // metres above the sea, or above the planet's radius
};

// `place` runs from 0 to 1 across the quad.
Relief ReliefAt(vec2 place, float slice) {
    const float codedHeight = 300;
#ifdef PACKED_QUAD_TEX
    vec2 size = vec2(textureSize(_NormalArray, 0));
    vec4 stored = texture(_NormalArray, vec3((place * (size - 1) + 0.5) / size, slice));
#else
    vec2 size = vec2(textureSize(_Normal, 0));
    vec4 stored = texture(_Normal, (place * (size - 1) + 0.5) / size);
#endif
    vec2 lean = stored.xy * 2 - 1;
    vec3 normal = vec3(lean.x, sqrt(max(1 - dot(lean, lean), 0)), lean.y);
    return Relief(normal, stored.b, (stored.a * 2 - 1) * codedHeight);
}
