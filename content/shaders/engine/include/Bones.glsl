// Meshes that bend with bones: the shader needs #property vector[54] _Bones.
// Where up to three bones have taken a corner: see Skin.h.
void Bend(inout vec3 position, inout vec3 normal) {
    vec4 skin = vertexCoordinates1;
    vec4 rows[3] = vec4[](vec4(0), vec4(0), vec4(0));
    for (int i = 0, bones = int(skin.x); i < 3; ++i, bones /= 32)
        for (int row = 0; row < 3; ++row) rows[row] += _Bones[bones % 32 * 3 + row] * skin[i + 1];
    vec4 place = vec4(position, 1);
    position = vec3(dot(rows[0], place), dot(rows[1], place), dot(rows[2], place));
    normal = vec3(dot(rows[0].xyz, normal), dot(rows[1].xyz, normal), dot(rows[2].xyz, normal));
}
