/*
 * Gathers the values of many surfaces into one buffer, so that drawing only has to choose a range
 * of it and a set of textures. Add fills in one surface and returns its place, and equal values
 * share a place. Send must then bring the gathered bytes to the card before Bind uses them. Bind
 * remembers what it bound last and skips what is the same. Clear starts anew and makes all places
 * given out before it void.
 */
#include "engine/graphics/shaders/SurfaceValues.h"

#include <epoxy/gl.h>

#include <cstring>

#include "engine/graphics/shaders/Programs.h"
#include "engine/graphics/textures/TextureUnits.h"

namespace {
// The first block that sets the name wins, and null blocks are skipped. The result refers into the
// block or the property, so neither may change while it is used.
const PropertyValue& FindValue(const ShaderProperty& property, std::span<const PropertyBlock* const> blocks) {
    for (const PropertyBlock* block : blocks)
        if (const PropertyValue* value = block ? block->Find(property.name) : nullptr) return *value;
    return property.fallback;
}

// Only a Colour is converted to linear; a vec4 passes as it is.
glm::vec4 Numbers(const PropertyValue& value, bool linear) {
    if (const auto* vector = std::get_if<glm::vec4>(&value)) return *vector;
    if (const auto* colour = std::get_if<Colour>(&value))
        return linear ? colour->Linear() : glm::vec4(colour->r, colour->g, colour->b, colour->a);
    if (const auto* number = std::get_if<int>(&value)) return glm::vec4(float(*number), 0, 0, 0);
    return glm::vec4(0);
}

// Arrays stand in steps of 16 bytes.
template <class T> void WriteArray(const PropertyValue& value, int count, std::byte* to) {
    const auto* list = std::get_if<std::vector<T>>(&value);
    if (!list) return;
    // A longer list is cut off and a shorter one leaves the rest at zero. Floats stand 16 bytes
    // apart, so number 2 goes to byte 32.
    for (int i = 0; i < std::min(count, int(list->size())); ++i)
        std::memcpy(to + i * std::max<std::size_t>(sizeof(T), 16), &(*list)[i], sizeof(T));
}

void WriteValue(const ShaderProperty& property, const PropertyValue& value, bool linear, std::byte* to) {
    // At most one of these calls finds its kind of list. Without a list, as with an array that
    // nobody set, the bytes stay zero.
    if (property.count > 1) {
        WriteArray<float>(value, property.count, to);
        WriteArray<glm::vec4>(value, property.count, to);
        WriteArray<glm::mat4>(value, property.count, to);
        return;
    }
    const glm::vec4 numbers = Numbers(value, linear);
    if (property.type == PropertyType::Float) std::memcpy(to, &numbers.x, 4);
    else if (property.type == PropertyType::Vector) std::memcpy(to, &numbers, 16);
    else if (property.type == PropertyType::Int) {
        // Read directly, since a float would turn 16777217 into 16777216.
        const int* exact = std::get_if<int>(&value);
        const int number = exact ? *exact : int(numbers.x);
        std::memcpy(to, &number, 4);
    } else if (const auto* matrix = std::get_if<glm::mat4>(&value)) std::memcpy(to, matrix, 64);
}
}

SurfaceValues::Place SurfaceValues::Add(const Shader& shader, std::span<const PropertyBlock* const> blocks) {
    // Zeros also fill the gaps between values; leftover bytes there would make equal surfaces look
    // different to AddBlock.
    one.assign(std::size_t(Programs::BlockSize(shader)), std::byte(0));
    things.clear();
    const bool linear = colours == Colours::Linear;
    for (const ShaderProperty& property : shader.properties()) {
        const PropertyValue& value = FindValue(property, blocks);
        if (!property.IsTexture()) WriteValue(property, value, linear, one.data() + property.place);
        else things.push_back(TextureUnits::ThingFor(property, value, linear));
    }
    return {AddBlock(), AddTextures()};
}

int SurfaceValues::AddBlock() {
    if (one.empty()) return 0;
    const std::size_t hash = std::hash<std::string_view>()({reinterpret_cast<const char*>(one.data()), one.size()});
    // The hash only narrows the search; size and bytes decide, as different blocks may share a
    // hash.
    const auto [first, last] = known.equal_range(hash);
    for (auto i = first; i != last; ++i) {
        const auto [place, size] = i->second;
        if (size == int(one.size()) && std::memcmp(&data[place], one.data(), one.size()) == 0) return place;
    }
    // With 300 bytes in use the next block begins at 512.
    const int place = int((data.size() + 255) / 256 * 256);  // as far apart as any card may want
    data.resize(place + one.size());
    std::memcpy(&data[place], one.data(), one.size());
    known.emplace(hash, std::pair(place, int(one.size())));
    return place;
}

int SurfaceValues::AddTextures() {
    const auto [set, isNew] = textureSets.emplace(things, int(setsByNumber.size()));
    // Points at the key inside textureSets, so it holds only until that is cleared.
    if (isNew) setsByNumber.push_back(&set->first);
    return set->second;
}

void SurfaceValues::Send() {
    if (!buffer) buffer = GpuName::Make(GpuName::Kind::Buffer);
    // The data only grows between two calls of Clear, so an equal size means that nothing is new.
    if (data.size() == sent) return;
    glNamedBufferData(buffer, std::int64_t(data.size()), data.data(), GL_STREAM_DRAW);
    sent = data.size();
}

bool SurfaceValues::Bind(const Shader& shader, Place place) {
    const int size = Programs::BlockSize(shader);
    // A shader without plain values leaves the bound block alone. Equal places also mean equal
    // sizes, because AddBlock compares both.
    const bool otherBlock = size > 0 && place.block != boundBlock, otherTextures = place.textures != boundTextures;
    if (otherBlock) glBindBufferRange(GL_UNIFORM_BUFFER, 1, buffer, boundBlock = place.block, size);
    if (otherTextures)
        for (const BoundThing& thing : *setsByNumber[boundTextures = place.textures]) thing.Bind();
    return otherBlock || otherTextures;
}

// Places begin at 0, so -1 matches none and the next Bind binds anew.
void SurfaceValues::Forget() { boundBlock = boundTextures = -1; }

void SurfaceValues::Clear() {
    data.clear();
    // Otherwise new data of the same size as the old would not be sent.
    sent = 0;
    textureSets.clear();
    setsByNumber.clear();
    known.clear();
    Forget();
}
