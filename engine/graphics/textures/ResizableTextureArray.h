// A stack of equal pictures that grows when it is full, and hands out places in it.
// Growing moves the pictures: who keeps a place follows the map that Grow returns.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "engine/graphics/textures/RenderTexture.h"

class ResizableTextureArray {
public:
    using Updated = std::function<void(const std::shared_ptr<RenderTexture>&)>;
    ResizableTextureArray(int size, PixelFormat format, bool useMipmaps, Updated onArrayRefUpdated);

    int AllocateSlot();                  // grows when there is none left
    std::map<int, int> Grow(int level);  // to a size level from 0 to 29; old places to new ones

    const std::shared_ptr<RenderTexture>& textureArray() const { return array; }
    int usedCount() const { return int(occupiedIndices.size()); }
    static int SizeOf(int level);  // throws for other levels

private:
    void CreateArray(int depth);
    const int size;
    const PixelFormat format;
    const bool useMipmaps;
    const Updated onArrayRefUpdated;
    int sizeLevel = 0;
    std::vector<int> occupiedIndices, freeSlots;  // the lowest first
    std::shared_ptr<RenderTexture> array;
};
