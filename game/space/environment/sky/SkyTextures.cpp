/*
 * Reads textures when they are asked for and shares them among those who hold them. The table
 * keeps weak pointers, so a picture goes with its last holder and is read again at the next
 * request. One that can't be read comes back as null.
 */
#include "game/space/environment/sky/SkyTextures.h"

#include <map>
#include <set>

#include "engine/files/Files.h"
#include "engine/graphics/textures/TextureFile.h"
#include "engine/log/Log.h"

namespace {
// Above 1, no two sizes are blended where processors draw (Samplers.cpp): clouds are soft and wide.
constexpr int cloudAnisotropy = 2;

std::shared_ptr<const Texture> Load(const std::string& file, int anisotropy = 1) {
    static std::map<std::pair<std::string, int>, std::weak_ptr<const Texture>> known;
    // Anisotropy is part of the key: the same file asked for with 1 and with 2 gives two textures.
    if (const auto found = known.find({file, anisotropy}); found != known.end())
        if (const auto texture = found->second.lock()) return texture;
    try {
        const std::shared_ptr<Texture> texture = TextureFile::Read(Files::ReadText(Files::Content() / file));
        texture->anisotropy = anisotropy;
        known[{file, anisotropy}] = texture;
        return texture;
    } catch (const std::exception& problem) {
        // Failures are not remembered, so each call tries the file again; only the warning is held
        // to one per file.
        static std::set<std::string> told;
        if (told.insert(file).second) Log::Warning(file + ": " + problem.what());
        return nullptr;
    }
}
}

std::shared_ptr<const Texture> SkyTextures::Tile(const std::string& name) {
    return name.empty() ? nullptr : Load("terrain/grounds/" + name + ".texture");
}
std::shared_ptr<const Texture> SkyTextures::CloudTile(const std::string& name) {
    return name.empty() ? nullptr : Load("terrain/grounds/" + name + ".texture", cloudAnisotropy);
}
std::shared_ptr<const Texture> SkyTextures::CloudCube(const std::string& name) {
    return name.empty() ? nullptr : Load("clouds/" + name + ".texture", cloudAnisotropy);
}
