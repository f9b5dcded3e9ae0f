/*
 * Puts a suit's meshes, material and two colours on the three detail levels of a figure. The
 * overload for a register entry looks up the suit by its ID and passes it on to the other.
 */
#include "game/ships/astronauts/figure/AstronautSuitModel.h"

#include "engine/graphics/LODGroup.h"
#include "engine/graphics/SkinnedRenderer.h"
#include "engine/scene/SceneObject.h"
#include "game/ships/astronauts/AstronautManager.h"

DEFINE_FIELDS(AstronautSuitModel, model, mesh_LOD0, mesh_LOD1, mesh_LOD2, lodGroup, useBackpack)
COMPONENT(AstronautSuitModel)

void AstronautSuitModel::SetSuitAndColor(const SuitsData::Suit& suit, const ColorExtended& primary,
                                         const ColorExtended& secondary) {
    int level = 0;
    for (const Ref<SkinnedRenderer>& renderer : {mesh_LOD0, mesh_LOD1, mesh_LOD2}) {
        renderer->mesh = suit.GetMesh(level++, useBackpack);
        renderer->materials = {suit.material};
        // The block is taken from the renderer, changed and set again, so its other values are
        // kept.
        PropertyBlock values = renderer->block();
        ColorExtended::SetPair(values, primary, secondary);
        renderer->SetBlock(std::move(values));
    }
}

void AstronautSuitModel::SetSuitAndColor(const AstronautRegisterEntry& entry) {
    SetSuitAndColor(AstronautManager::main->suits.GetSuit(entry.suitID), entry.suitPrimaryColor,
                    entry.suitSecondaryColor);
}

void AstronautSuitModel::OnStart() {
    // One height for each of the three levels that AstronautFigure adds, finest first.
    if (lodGroup) lodGroup->heights = {0.2f, 0.1f, 0.001f};
}
