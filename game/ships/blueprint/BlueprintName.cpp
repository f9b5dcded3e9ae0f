/*
 * Translates the name of a blueprint in the content folder: "First orbit" is looked up as
 * "Blueprint_First_orbit". A name without such a file, or without a translation for its key, comes
 * back unchanged.
 */
#include "game/ships/blueprint/BlueprintName.h"

#include <algorithm>
#include <filesystem>

#include "engine/files/Files.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/localisation/Zarvo_Translation.h"

// "Blueprint_First_orbit"
std::string ShownBlueprintName(const std::string& name) {
    if (!std::filesystem::exists(Files::Content() / "blueprints" / (name + ".json"))) return name;
    std::string key = "Blueprint_" + name;
    std::ranges::replace(key, ' ', '_');
    const auto& texts = Loc::GetTranslation().fields;
    const auto text = texts.find(key);
    return text == texts.end() ? name : text->second.ToString();
}
