// Shows what is inside a part: always while the look inside is on, else while its door is open or moves.
#pragma once

#include "engine/scene/SceneObject.h"
#include "game/parts/PartModules.h"

class HatchModule;

class InteriorViewModule final : public Component, public I_PartMenuDrawer {
public:
    std::vector<Ref<SceneObject>> objectsThatSwitchLayers;  // the hull: cut open for the look inside
    std::vector<Ref<SceneObject>> objectsThatGetDisabled;   // what is inside
    Ref<HatchModule> exteriorHatch;

    void Refresh();

    int MenuPriority() const override { return -30; }
    void Draw(PartMenu& menu) override;

    void OnStart() override;
    void OnFrame() override { SetEnabled(false); }  // it starts with the first frame, then sleeps

    static const FieldList& Fields();

private:
    bool IsDoorClosed() const;
};
