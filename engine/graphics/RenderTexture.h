// A texture that can be drawn into.
#pragma once

#include "engine/graphics/Colour.h"
#include "engine/graphics/Texture.h"

class RenderTexture : public Texture {
public:
    struct Options {
        bool depth = true;  // with stencil
        int samples = 1;    // up to 8, or as many as the card can do
    };
    explicit RenderTexture(const TextureLayout& layout, Options options);
    RenderTexture(int width, int height, PixelFormat format = PixelFormat::Colour8, Options options = {true, 1});

    const Options options;
    Colour clearColour{0, 0, 0, 0};

    void Clear();

    // The picture as it is now. Waits for the card.
    Image Read() const;
    // The plain numbers of one slice: four floats a pixel, first row lowest.
    std::vector<glm::vec4> ReadNumbers(int slice = 0, int mip = 0) const;

    unsigned framebuffer() const;  // for the drawing code
    void Resolve() const;          // several samples into one, after drawing

private:
    mutable GpuName target, depth, sampledColour, resolved;
};
