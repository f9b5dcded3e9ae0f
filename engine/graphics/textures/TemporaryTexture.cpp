/*
 * Lends out render textures and takes them back into a shared pool when the borrower is destroyed.
 * A returned one keeps its last picture, so whoever gets it must draw all of it or clear it.
 */
#include "engine/graphics/textures/TemporaryTexture.h"

#include <algorithm>

namespace {
struct Spare {
    std::unique_ptr<RenderTexture> texture;
    int age = 0;  // frames
};
std::vector<Spare> spares;
constexpr int longestAge = 30;
}

TemporaryTexture::TemporaryTexture(int width, int height, PixelFormat format) {
    const TextureLayout layout{.format = format, .width = width, .height = height};
    const auto found =
        std::find_if(spares.begin(), spares.end(), [&](auto& spare) { return spare.texture->layout() == layout; });
    if (found == spares.end()) {
        texture = std::make_unique<RenderTexture>(layout);
        return;
    }
    texture = std::move(found->texture);
    spares.erase(found);
}

TemporaryTexture::~TemporaryTexture() {
    // One that was moved from has nothing to return.
    if (texture) spares.push_back({std::move(texture)});
}

void TemporaryTexture::ForgetUnused() {
    // Age counts calls since the return: the 31st removes it.
    std::erase_if(spares, [](Spare& spare) { return ++spare.age > longestAge; });
}
