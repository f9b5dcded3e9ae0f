/*
 * Gives each icon a text but no picture: the part's display name, or the requested name itself
 * when no such part is found.
 */
#include "game/icons/IconRenderer.h"

#include "game/parts/Part.h"
#include "game/parts/PartsLoader.h"

COMPONENT(IconRenderer)

Icon IconRenderer::CreateIcon_UseCache(const std::string& name, bool, Vector2) {
    const Part* part = PartsLoader::main->Find(name);
    return {nullptr, part ? part->GetDisplayName() : name};
}
