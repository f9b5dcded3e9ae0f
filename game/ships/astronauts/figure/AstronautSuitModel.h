// Dresses the figure of an astronaut: in the world, in a seat, in a picture.
#pragma once

#include "engine/scene/ComponentType.h"
#include "game/ships/astronauts/figure/SuitsData.h"

class LODGroup;
class SkinnedRenderer;
struct AstronautRegisterEntry;

class AstronautSuitModel : public Component {
public:
    static const FieldList& Fields();

    Ref<SceneObject> model;
    Ref<SkinnedRenderer> mesh_LOD0, mesh_LOD1, mesh_LOD2;
    Ref<LODGroup> lodGroup;  // may be missing
    bool useBackpack = true;

    void SetSuitAndColor(const SuitsData::Suit& suit, const ColorExtended& primary, const ColorExtended& secondary);
    void SetSuitAndColor(const AstronautRegisterEntry& entry);

    void OnStart() override;
};
