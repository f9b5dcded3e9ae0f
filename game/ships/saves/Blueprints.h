// The blueprints on disk: builds that every world shares, each with a picture of its rocket.
#pragma once

#include <string>

#include "game/tools/core/files/OrderedFolder.h"

struct BuildSave;

class Blueprints {
public:
    static OrderedFolder All();  // in the player's order, as they are on disk now
    static FilePath FileOf(const std::string& name);
    static FilePath IconOf(const std::string& name);

    // Under a free name, which it returns. Empty: one of them is the same rocket already.
    static std::string Keep(BuildSave build);
    static void Rename(const std::string& oldName, const std::string& newName);
    static void Delete(const std::string& name);
};
