// How properties stand in the block of values that a shader reads, and what the shader's code says of them.
#include <regex>

#include "engine/graphics/shaders/ShaderFile.h"

namespace {
// Words 0 to 2 are the directive, the type and the name, so a default begins at word 3. For
// textures it is the place of the word in the list, and 1 (white) when none is given.
PropertyValue DefaultOf(const ShaderLine& line, PropertyType type, bool isColour) {
    const std::vector<std::string> words = line.Words();
    const bool given = words.size() > 3;
    if (type >= PropertyType::Texture) return given ? line.Choose(words[3], {"black", "white", "flat"}) : 1;
    if (type == PropertyType::Matrix) return glm::mat4(1);
    if (isColour) return given ? Colour::FromHex(words[3]) : Colour();
    glm::vec4 numbers(0);
    // Up to four numbers fill x to w and the rest stay 0: "#property vector _A 1 2" gives (1, 2,
    // 0, 0).
    for (std::size_t i = 3; i < words.size() && i < 7; ++i) numbers[int(i) - 3] = line.ToNumber(words[i]);
    if (type == PropertyType::Int) return int(numbers.x);
    return numbers;
}

int SizeOf(const ShaderProperty& property) {
    if (property.type == PropertyType::Matrix) return 64;
    // Under std140 each element of an array takes at least 16 bytes, even a float. WriteArray in
    // SurfaceValues.cpp goes by the same step.
    return property.type == PropertyType::Vector || property.count > 1 ? 16 : 4;
}

void AddNamed(const std::string& code, const std::regex& pattern, PropertyType type,
              std::vector<ShaderProperty>& properties) {
    for (std::sregex_iterator i(code.begin(), code.end(), pattern), end; i != end; ++i) {
        const PropertyName name((*i)[1].str());
        // A known name is skipped, so code that several passes share adds its buffers just once.
        if (std::none_of(properties.begin(), properties.end(), [&](auto& known) { return known.name == name; }))
            properties.push_back({name, type, 1, 0});
    }
}
}

ShaderProperty ReadProperty(const ShaderLine& line) {
    const std::vector<std::string> words = line.Words();
    if (words.size() < 3) line.Fail("#property wants a type and a name");
    std::string type = words[1];
    int count = 1;
    // For "float[8]" the bracket is at 5, the count is read from "8" and the type shrinks to
    // "float".
    if (const std::size_t bracket = type.find('['); bracket != std::string::npos) {
        count = int(line.ToNumber(type.substr(bracket + 1, type.size() - bracket - 2)));
        type.resize(bracket);
    }
    const bool isColour = type == "colour";
    // The words must stand in the order of PropertyType, because the place in the list becomes the
    // type. A colour is laid out as a vector.
    const auto kind = PropertyType(line.Choose(
        isColour ? "vector" : type, {"float", "int", "vector", "matrix", "texture", "textures", "cube", "volume"}));
    return {words[2], kind, count, DefaultOf(line, kind, isColour)};
}

void FindBuffersAndImages(const std::string& code, std::vector<ShaderProperty>& properties) {
    static const std::regex buffer(R"(\bbuffer\s+(\w+)\s*\{)"), image(R"(\b[iu]?image\w+\s+(\w+)\s*;)");
    AddNamed(code, buffer, PropertyType::Buffer, properties);
    AddNamed(code, image, PropertyType::Image, properties);
}

int PlaceProperties(std::vector<ShaderProperty>& properties) {
    int bytes = 0, textures = 0, buffers = 0, images = 0;
    for (ShaderProperty& property : properties) {
        // Buffers and images must be asked about first, since IsTexture is true for them, too.
        if (property.type == PropertyType::Buffer) property.place = buffers++;
        else if (property.type == PropertyType::Image) property.place = images++;
        else if (property.IsTexture()) property.place = textures++;
        else {
            const int size = SizeOf(property), step = std::min(size, 16);
            // Rounds up to the value's own step: a float, a vector and an int land at 0, 16 and
            // 32, and the 36 bytes used become 48 at the end.
            property.place = (bytes + step - 1) / step * step;
            bytes = property.place + size * property.count;
        }
    }
    return (bytes + 15) / 16 * 16;
}

// Must go through the properties in the same order as PlaceProperties, or the std140 offsets would
// differ from the places where SurfaceValues writes.
std::string DeclareProperties(const std::vector<ShaderProperty>& properties) {
    static constexpr const char* types[] = {"float",          "int",         "vec4",     "mat4", "sampler2D",
                                            "sampler2DArray", "samplerCube", "sampler3D"};
    std::string block, textures;
    for (const ShaderProperty& property : properties) {
        // The shader's own code declares buffers and images; that is where they were found.
        if (property.type >= PropertyType::Buffer) continue;
        std::string line = std::string(types[int(property.type)]) + " " + std::string(property.name.text());
        if (property.count > 1) line += "[" + std::to_string(property.count) + "]";
        if (property.IsTexture())
            textures += "layout(binding = " + std::to_string(property.place) + ") uniform " + line + ";\n";
        else block += "    " + line + ";\n";
    }
    // GLSL allows no block without members. Binding 1 is the one that SurfaceValues::Bind fills.
    if (!block.empty()) block = "layout(std140, binding = 1) uniform Properties {\n" + block + "};\n";
    return block + textures;
}
