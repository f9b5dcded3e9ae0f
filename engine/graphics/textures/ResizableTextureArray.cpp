/*
 * Keeps pictures in one array texture and replaces it by a deeper one when no place is free.
 * CreateArray makes the texture and the list of free places, and Grow then copies the pictures
 * over. The callback hears of each new array before those copies are made.
 */
#include "engine/graphics/textures/ResizableTextureArray.h"

#include <stdexcept>

#include "engine/graphics/textures/CopyPixels.h"

ResizableTextureArray::ResizableTextureArray(int size, PixelFormat format, bool useMipmaps, Updated updated)
    : size(size), format(format), useMipmaps(useMipmaps), onArrayRefUpdated(std::move(updated)) {
    CreateArray(SizeOf(0));
}

int ResizableTextureArray::SizeOf(int level) {
    if (level < 0 || level >= 30) throw std::out_of_range("a texture array can't grow any further");
    float count = 6;
    // The fraction is carried along and cut only at the end: 6, 8.4, 11.76 and 16.46 give 6, 8, 11
    // and 16.
    for (int i = 0; i < level; ++i) count *= 1.4f;
    return int(count);
}

void ResizableTextureArray::CreateArray(int depth) {
    array = std::make_shared<RenderTexture>(TextureLayout{.format = format,
                                                          .width = size,
                                                          .height = size,
                                                          .depth = depth,
                                                          .shape = TextureShape::Array,
                                                          .mipmaps = useMipmaps});
    freeSlots.clear();
    // Grow packs the pictures into the first places, so the free ones start right behind them.
    for (int slot = usedCount(); slot < depth; ++slot) freeSlots.push_back(slot);
    if (onArrayRefUpdated) onArrayRefUpdated(array);
}

int ResizableTextureArray::AllocateSlot() {
    // The map can be dropped here: places are handed out in rising order and none is given back,
    // so each keeps its number.
    if (freeSlots.empty()) Grow(sizeLevel + 1);
    occupiedIndices.push_back(freeSlots.front());
    freeSlots.erase(freeSlots.begin());
    return occupiedIndices.back();
}

std::map<int, int> ResizableTextureArray::Grow(int level) {
    const int depth = SizeOf(level);
    if (depth < usedCount()) throw std::out_of_range("a texture array can't become smaller than what it holds");
    sizeLevel = level;
    // Holds the old array until its pictures are copied, as CreateArray replaces the member.
    const std::shared_ptr<RenderTexture> before = array;
    CreateArray(depth);
    std::map<int, int> moved;
    for (int& slot : occupiedIndices) {
        const int now = int(moved.size());
        CopySlice(*before, slot, *array, now);
        moved[slot] = now;
        slot = now;
    }
    return moved;
}
