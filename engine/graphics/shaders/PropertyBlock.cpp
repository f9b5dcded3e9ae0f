/*
 * Turns property names into small numbers and keeps each block's values in a vector sorted by
 * those numbers. Put, Find and Remove look for a name by binary search in the same order, so a
 * value inserted anywhere else would be lost to them. The typed getters go through Find and give
 * zeros or null when a name is absent or its value is of a kind they cannot turn into theirs.
 */
#include "engine/graphics/shaders/PropertyBlock.h"

#include <algorithm>
#include <deque>
#include <unordered_map>

namespace {
struct Names {
    std::unordered_map<std::string_view, int> numbers;
    std::deque<std::string> texts;
};
// Made at the first call, so that constants of PropertyName can be built before main in whatever
// order.
Names& AllNames() {
    static Names names;
    return names;
}
constexpr auto byName = [](const auto& value, PropertyName name) { return value.first < name; };
}

int PropertyName::Number(std::string_view text) {
    Names& names = AllNames();
    if (const auto found = names.numbers.find(text); found != names.numbers.end()) return found->second;
    const int number = int(names.texts.size());
    // The key is a view of the stored text, not of the caller's. A deque does not move its
    // elements when it grows at the end, so the keys stay valid.
    names.numbers.emplace(names.texts.emplace_back(text), number);
    return number;
}

std::string_view PropertyName::text() const { return AllNames().texts[number]; }

void PropertyBlock::Put(PropertyName name, PropertyValue value) {
    // Counts even when the same value is set again.
    ++changes;
    const auto place = std::lower_bound(values.begin(), values.end(), name, byName);
    if (place != values.end() && place->first == name) place->second = std::move(value);
    else values.emplace(place, name, std::move(value));
}

const PropertyValue* PropertyBlock::Find(PropertyName name) const {
    const auto place = std::lower_bound(values.begin(), values.end(), name, byName);
    return place != values.end() && place->first == name ? &place->second : nullptr;
}

float PropertyBlock::Number(PropertyName name) const { return Vector(name).x; }

glm::vec4 PropertyBlock::Vector(PropertyName name) const {
    const PropertyValue* value = Find(name);
    if (!value) return glm::vec4(0);
    // A whole number goes into x, where Number finds it.
    if (const int* number = std::get_if<int>(value)) return {float(*number), 0, 0, 0};
    if (const Colour* colour = std::get_if<Colour>(value)) return {colour->r, colour->g, colour->b, colour->a};
    const glm::vec4* vector = std::get_if<glm::vec4>(value);
    return vector ? *vector : glm::vec4(0);
}

Colour PropertyBlock::ColourOf(PropertyName name) const {
    const glm::vec4 value = Vector(name);
    return {value.x, value.y, value.z, value.w};
}

TexturePointer PropertyBlock::TextureOf(PropertyName name) const {
    const PropertyValue* value = Find(name);
    const TexturePointer* texture = value ? std::get_if<TexturePointer>(value) : nullptr;
    return texture ? *texture : nullptr;
}

void PropertyBlock::Remove(PropertyName name) {
    ++changes;
    const auto place = std::lower_bound(values.begin(), values.end(), name, byName);
    if (place != values.end() && place->first == name) values.erase(place);
}

void PropertyBlock::Clear() {
    ++changes;
    values.clear();
}
