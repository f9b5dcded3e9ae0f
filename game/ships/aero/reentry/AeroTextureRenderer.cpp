/*
 * Draws all objects into one picture through their aeroMatrix, then lets the card find which part
 * numbers are still seen in it. Capture clears the picture, draws the sheets behind the outlines
 * and then the colliders, and returns the list that leads from numbers back to parts.
 * FindExposedParts comes after it, as it scans the picture that Capture left, and takes the length
 * of that list.
 */
#include "game/ships/aero/reentry/AeroTextureRenderer.h"

#include "engine/graphics/DirectDrawing.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/shaders/ComputeShader.h"
#include "engine/graphics/shaders/GpuBuffer.h"
#include "engine/graphics/textures/ReadBack.h"
#include "engine/scene/SceneObject.h"
#include "game/ships/aero/reentry/ReentryColliders.h"
#include "game/ships/parts/Part.h"

namespace {
const PropertyName idProperty("_Id");

// x and y across the picture, z from 1 at the foremost point to 0.
Matrix4 ToScreen(const Double3& size) {
    // With a width of 50, x at 0, 25 and 50 goes to -1, 0 and 1.
    const glm::dvec3 scale(2 / size.x, 2 / size.y, -1 / size.z);
    return glm::translate(Matrix4(1), {-1, -1, 1}) * glm::scale(Matrix4(1), scale);
}

// In the atlas: one narrow sheet behind each outline.
MeshData SkirtsOf(const std::vector<ObjectData>& objects, const std::array<float, 2>& lee) {
    MeshData sheets;
    sheets.subMeshes.resize(1);
    for (const ObjectData& object : objects)
        for (const ObjectData::Ring& ring : object.outlines)
            for (std::size_t i = 0; i < ring.size(); ++i) {
                const Vector3 edge = ring[i].position;
                // Down the stream is against the way of flight, hence the minus. A lee of 0.1 and
                // 2 ends 0.1 m further out and 2 m behind the edge.
                const Vector3 end = edge + ring[i].sideDirection * lee[0] - object.airstreamDirection * lee[1];
                const auto next = std::uint32_t(sheets.positions.size());
                for (const Vector3& point : {edge, end})
                    sheets.positions.emplace_back(glm::dvec3(object.aeroMatrix * glm::dvec4(point, 1)));
                // Each point adds two vertices, the edge and then the end, so the second point of
                // the first ring joins 0, 2, 3 and 1. The first point of a ring has no partner
                // yet; without the test it would be tied to the ring before.
                if (i > 0) sheets.AddQuad(0, next - 2, next, next + 1, next - 1);
            }
    sheets.normals.resize(sheets.positions.size());
    return sheets;
}
}

AeroTextureRenderer::AeroTextureRenderer(int size)
    : texture(std::make_shared<RenderTexture>(size, size, PixelFormat::Rg32F, RenderTexture::Options{})),
      skirts(std::make_shared<Mesh>()) {
    texture->filter = Texture::Filter::Nearest;
    texture->edge = Texture::Edge::Clamp;
    texture->clearColour = Colour(1e6f, 0, 0, 0);  // nothing there, however deep
}

std::vector<Ref<Part>> AeroTextureRenderer::Capture(const std::vector<ObjectData>& objects, const AeroAtlas& atlas,
                                                    const std::array<float, 2>& lee) {
    static const Material material("AeroAtlas");
    std::vector<Ref<Part>> numbers(1);
    texture->Clear();
    skirts->SetData(SkirtsOf(objects, lee));
    DirectDrawing drawing({{*texture}}, ToScreen(atlas.size));
    drawing.Draw(*skirts, material);
    for (const ObjectData& object : objects)
        for (const auto& [part, shape] : object.colliders) {
            // Cold parts and colliders without a part are drawn too, with number 0: they can still
            // hide what lies behind them.
            const bool isHot = part && object.reentryOpacity > 0;
            // Only neighbours in the list share a number. A part whose colliders are not in a row
            // gets several numbers and stands in the list as often.
            if (isHot && numbers.back() != part) numbers.emplace_back(part);
            PropertyBlock own;
            own.Set(idProperty, isHot ? int(numbers.size()) - 1 : 0);
            drawing.Draw(*shape->data->mesh, material, 0, object.aeroMatrix * shape->holder->transform.localToWorld(),
                         own);
        }
    return numbers;
}

void AeroTextureRenderer::FindExposedParts(std::size_t numbers, const Object& asker,
                                           std::function<void(const std::vector<int>&)> answer) const {
    static ComputeShader scan("VisibleParts");
    // One int for each number, 0 included, so the count must be the size of the list from Capture.
    const auto visibleIds = std::make_shared<GpuBuffer>(int(numbers), int(sizeof(int)));
    scan.Set("IdInput", TexturePointer(texture));
    scan.Set("VisibleIds", BufferPointer(visibleIds));
    scan.Run("ScanForVisibleParts", texture->width(), texture->height());
    ReadBack::Of(*visibleIds, &asker, [answer = std::move(answer)](ReadBack::Data data) { answer(data.As<int>()); });
}
