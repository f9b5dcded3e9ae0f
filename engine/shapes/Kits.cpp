/*
 * Collects the settings that shapes share and finds them by name. Take sorts one recipe line at a
 * time into materials, kits and edge settings, and leaves the words of a material to ReadMaterial.
 * Lookups try the own maps first and then the kits taken over by Use, which may ask theirs in
 * turn.
 */
#include "engine/shapes/Kits.h"

#include <cmath>

namespace {
// Turns an sRGB byte into linear light: 255 gives 1, 128 about 0.216.
double Linear(int byte) {
    const double c = byte / 255.0;
    return c <= 0.04045 ? c / 12.92 : std::pow((c + 0.055) / 1.055, 2.4);
}

glm::vec3 Colour(const RecipeLine& line, const std::string& text) {
    if (text.size() != 7 || text[0] != '#' || text.find_first_not_of("0123456789abcdefABCDEF", 1) != text.npos)
        line.Fail("'" + text + "' should be a colour like #E9E6DF");
    // The check above leaves exactly six hex digits, so stoi can't fail. #E9E6DF splits into 233,
    // 230 and 223.
    const int rgb = std::stoi(text.substr(1), nullptr, 16);
    return {Linear(rgb >> 16), Linear(rgb >> 8 & 255), Linear(rgb & 255)};
}

// material glass #8FB0C4 smooth .85 glow #FFC07A night 1.5
ShapeMaterial ReadMaterial(const RecipeLine& line) {
    ShapeMaterial made{line.name("a name")};
    std::size_t number = 0;
    // The line keeps numbers apart from words, so they are dealt out in order: in the example
    // smooth gets .85 and night 1.5.
    const auto next = [&](const std::string& what) {
        if (number == line.numbers.size()) line.Fail(what + " needs a number");
        return line.numbers[number++][0];
    };
    // The first name is the material's own. A plain colour sets the top as well, so "to" has to
    // come after it. An option that lacks its word is read as a colour and fails.
    for (std::size_t i = 1; i < line.names.size(); ++i) {
        const std::string& word = line.names[i];
        if (word == "smooth") made.smoothness = next(word);
        else if (word == "metal") made.metal = next(word);
        else if (word == "paint") made.paint = int(next(word));
        else if (word == "day") made.glowByDay = next(word);
        else if (word == "night") made.glowByNight = next(word);
        else if (word == "glow" && i + 1 < line.names.size()) made.glow = Colour(line, line.names[++i]);
        else if (word == "surface" && i + 1 < line.names.size()) made.surface = line.names[++i];
        else if (word == "to" && i + 1 < line.names.size()) made.colourAtTop = Colour(line, line.names[++i]);
        else made.colour = made.colourAtTop = Colour(line, word);
    }
    return made;
}

double OneNumber(const RecipeLine& line) {
    if (line.numbers.empty()) line.Fail(line.word + " needs a number");
    return line.numbers[0][0];
}

std::vector<double> AllNumbers(const RecipeLine& line) {
    std::vector<double> numbers;
    for (const auto& group : line.numbers) numbers.insert(numbers.end(), group.begin(), group.end());
    return numbers;
}
}

const ShapeMaterial* Kits::Material(std::string_view name) const {
    const auto found = materials.find(name);
    return found != materials.end() ? &found->second : others ? others->Material(name) : nullptr;
}

const RecipeLine* Kits::Kit(std::string_view name) const {
    const auto found = kits.find(name);
    return found != kits.end() ? &found->second : others ? others->Kit(name) : nullptr;
}

// Only a pointer is kept, so those kits must outlive these. The edge settings are copied over what
// was set before, and lines taken later replace them.
void Kits::Use(const Kits& those) {
    others = &those;
    bevel = those.bevel;
    detail = those.detail;
    afar = those.afar;
}

bool Kits::Take(const RecipeLine& line) {
    if (line.word == "material") materials[line.name("a name")] = ReadMaterial(line);
    else if (line.word == "kit") kits[line.name("a name")] = line;
    else if (line.word == "bevel") bevel = OneNumber(line);
    else if (line.word == "detail") detail = OneNumber(line);
    else if (line.word == "afar") afar = AllNumbers(line);
    else return false;
    return true;
}
