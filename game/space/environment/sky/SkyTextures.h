// Pictures of waves and clouds, baked with the ground's tiles and from content/clouds. Shared by all who ask.
#pragma once

#include <memory>
#include <string>

class Texture;

struct SkyTextures {
    static std::shared_ptr<const Texture> Tile(const std::string& name);  // none for no name
    static std::shared_ptr<const Texture> CloudTile(const std::string& name);
    static std::shared_ptr<const Texture> CloudCube(const std::string& name);
};
