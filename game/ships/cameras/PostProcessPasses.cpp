/*
 * Keeps a list of materials without duplicates and sends the picture through them in order. The
 * component is enabled only while the list has entries. In Apply each pass reads what the one
 * before drew, and the last draws straight into the result.
 */
#include "game/ships/cameras/PostProcessPasses.h"

#include <algorithm>
#include <optional>

#include "engine/graphics/DirectDrawing.h"
#include "engine/graphics/textures/TemporaryTexture.h"
#include "engine/log/Log.h"
#include "engine/scene/SceneObject.h"

COMPONENT(PostProcessPasses)

void PostProcessPasses::AddPass(const std::shared_ptr<Material>& material) {
    if (!material) return Log::Error("Trying to add a null material to " + object().name);
    if (std::ranges::find(materials, material) != materials.end()) return;
    materials.push_back(material);
    SetEnabled(true);
}

void PostProcessPasses::RemovePass(const std::shared_ptr<Material>& material) {
    std::erase(materials, material);
    SetEnabled(!materials.empty());
}

void PostProcessPasses::Apply(const RenderTexture& picture, RenderTexture& result) {
    std::optional<TemporaryTexture> before;  // what the pass before drew
    for (const auto& material : materials) {
        const RenderTexture& source = before ? **before : picture;
        if (material == materials.back()) return FullScreen::Draw(source, result, *material);
        TemporaryTexture next(picture);
        FullScreen::Draw(source, *next, *material);
        // Replaced only after drawing, because source may refer to the texture held here.
        before.emplace(std::move(next));
    }
}
