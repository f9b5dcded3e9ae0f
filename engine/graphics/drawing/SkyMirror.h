// The reflection cube unfolded into one flat picture that is quick to read, blurred further with every size:
// what polished, brushed and matt metal throw back.
#pragma once

#include "engine/graphics/textures/RenderTexture.h"

class SkyMirror {
public:
    void Update(const Texture& cube);  // costs nothing while it stays the same
    void Bind() const;
    static constexpr int size = 64, levels = 4;

private:
    std::unique_ptr<RenderTexture> picture;
    std::pair<const Texture*, std::uint32_t> shown;  // and how it was drawn then
};
