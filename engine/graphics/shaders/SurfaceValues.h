// The values and textures that surfaces are drawn with, packed for the card. Equal ones are kept once,
// so that objects which look alike are drawn together, however they came by their values.
#pragma once

#include <span>
#include <unordered_map>

#include "engine/graphics/GpuName.h"
#include "engine/graphics/shaders/Shader.h"
#include "engine/graphics/textures/TextureUnits.h"

class SurfaceValues {
public:
    struct Place {
        int block = 0;     // first byte
        int textures = 0;  // number of the set
        auto operator<=>(const Place&) const = default;
    };
    enum class Colours { Linear, AsOnScreen };
    explicit SurfaceValues(Colours colours = Colours::Linear) : colours(colours) {}

    // The first block that knows a property decides; null ones are skipped.
    Place Add(const Shader& shader, std::span<const PropertyBlock* const> blocks);

    void Send();                                   // to the card, when all are added
    bool Bind(const Shader& shader, Place place);  // whether anything changed
    void Forget();                                 // what is bound: others have drawn meanwhile
    void Clear();
    bool IsLarge() const { return data.size() > 64 * 1024 || setsByNumber.size() > 256; }

private:
    int AddBlock();
    int AddTextures();
    const Colours colours;
    std::vector<std::byte> data;
    std::size_t sent = 0;  // bytes of it that the card has
    std::map<std::vector<BoundThing>, int> textureSets;
    std::vector<const std::vector<BoundThing>*> setsByNumber;
    std::unordered_multimap<std::size_t, std::pair<int, int>> known;  // by contents: place and size
    std::vector<std::byte> one;
    std::vector<BoundThing> things;
    int boundBlock = -1, boundTextures = -1;
    GpuName buffer;
};
