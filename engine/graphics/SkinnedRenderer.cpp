/*
 * Bends a mesh by its bones: before drawing, each bone's movement is worked out and handed to the
 * shader in the renderer's own values.
 */
#include "engine/graphics/SkinnedRenderer.h"

#include "engine/graphics/Skin.h"
#include "engine/scene/SceneObject.h"

DEFINE_FIELDS_FROM(SkinnedRenderer, Renderer, bones, joints, reach)
COMPONENT(SkinnedRenderer)

Bounds SkinnedRenderer::bounds() const {
    if (!mesh || bones.empty() || !bones.front()) return {};
    // A cube around the first bone, reaching the same distance each way, as the bent corners
    // aren't known here.
    const Double3 middle = bones.front()->transform.position(), size = Double3::one * reach;
    return {middle - size, middle + size};
}

// Three rows for each bone: from the mesh to where the bone has taken it, along the axes of this object.
void SkinnedRenderer::BeforeDrawing() {
    static const PropertyName property = "_Bones";
    const Matrix4 toOwn = transform().worldToLocal();
    std::vector<glm::vec4> rows(Skin::mostBones * 3);
    for (std::size_t i = 0; i < bones.size(); ++i) {
        if (!bones[i]) continue;
        // Read from the right: the joint is moved to the origin, then the bone takes it into the
        // world, then it returns to this object's space.
        const Matrix4 moved =
            toOwn * bones[i]->transform.localToWorld() * glm::translate(Matrix4(1), ToGlm(-joints[i]));
        // glm stores columns, so transposing makes the rows addressable. The fourth is always 0,
        // 0, 0, 1 and is left out.
        const glm::mat4 turned = glm::transpose(glm::mat4(moved));
        for (int row = 0; row < 3; ++row) rows[i * 3 + std::size_t(row)] = turned[row];
    }
    // Starts from the present block so that its other values survive SetBlock.
    PropertyBlock values = block();
    values.Set(property, std::move(rows));
    SetBlock(std::move(values));
}
