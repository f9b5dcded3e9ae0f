/*
 * Looks through the spare textures from the back, so that of those with the same layout the one
 * returned last goes out first. The deleter holds the list weakly: a texture that outlives the
 * pool is simply destroyed.
 */
#include "game/space/terrain/quads/paint/RenderTexturePool.h"

#include <algorithm>

std::shared_ptr<RenderTexture> RenderTexturePool::Get(const TextureLayout& layout) {
    std::unique_ptr<RenderTexture> texture;
    const auto found =
        std::find_if(free->rbegin(), free->rend(), [&](const auto& one) { return one->layout() == layout; });
    if (found == free->rend()) texture = std::make_unique<RenderTexture>(layout);
    else {
        texture = std::move(*found);
        // A reverse iterator's base lies one past its element.
        free->erase(std::next(found).base());
    }
    return {texture.release(), [pool = std::weak_ptr(free)](RenderTexture* given) {
                std::unique_ptr<RenderTexture> back(given);
                if (const auto list = pool.lock(); list && list->size() < MaxFree) list->push_back(std::move(back));
            }};
}
