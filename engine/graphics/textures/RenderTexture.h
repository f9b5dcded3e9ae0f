// A texture that can be drawn into.
#pragma once

#include <map>

#include "engine/graphics/Colour.h"
#include "engine/graphics/textures/Texture.h"

// Of flat textures only.
struct RenderTextureOptions {
    bool depth = true;
    int samples = 1;      // up to 8, or as many as the card can do
    bool stencil = true;  // with the depth
};

class RenderTexture : public Texture {
public:
    using Options = RenderTextureOptions;
    explicit RenderTexture(const TextureLayout& layout, Options options = {.depth = false});
    RenderTexture(int width, int height, PixelFormat format = PixelFormat::Colour8, Options options = {});

    const Options options;
    Colour clearColour{0, 0, 0, 0};
    void Clear();
    void MakeMipmaps();  // from the largest size

    // The picture as it is now. Both wait for the card.
    Image Read() const;
    std::vector<glm::vec4> ReadNumbers(Slice slice = {}) const;  // as stored: four floats a pixel, lowest row first

    // For the drawing code
    unsigned framebuffer(Slice slice = {}) const;
    std::uint32_t timesDrawn() const override { return drawings; }
    void AttachTo(unsigned framebuffer, unsigned place, Slice slice) const;
    unsigned depthName() const;           // a texture with the depth of what is drawn so far; 0 without one
    void Resolve() const;                 // several samples into one, after drawing
    void ContinueDrawing();               // after its picture was exchanged
    void BindPicture() const;             // to draw without several samples, when all else is done
    void Exchange(RenderTexture& other);  // their pictures; both must have the same layout

private:
    void MakeSampled(int samples) const;
    void Attach();
    mutable bool samplesAreOld = false;
    mutable std::uint32_t drawings = 0;
    mutable std::map<Slice, GpuName> targets;
    mutable GpuName depth, sampledColour, resolved, plainDepth;
};
