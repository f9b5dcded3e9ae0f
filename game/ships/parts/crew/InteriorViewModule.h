// Shows what is inside a part: always while the look inside is on, else while its door is open or moves. For the look
// inside, its hull is cut open on the viewer's side.
#pragma once

#include "engine/scene/SceneObject.h"
#include "game/ships/parts/PartModules.h"

class HatchModule;
class Renderer;

class InteriorViewModule final : public Component, public I_PartMenuDrawer {
public:
    static constexpr int callOrder = 9000;  // when the camera has its place

    std::vector<Ref<SceneObject>> objectsThatSwitchLayers;  // the hull and its door
    std::vector<Ref<SceneObject>> objectsThatGetDisabled;   // what is inside
    Ref<HatchModule> exteriorHatch;
    Vector3 doorway{0};       // in front of the hull: height of its middle, half its width and height
    float doorwayCorner = 0;  // radius

    void Refresh();

    int MenuPriority() const override { return -30; }
    void Draw(PartMenu& menu) override;

    void OnStart() override;
    void OnLateFrame() override;

    static const FieldList& Fields();

private:
    bool IsDoorClosed() const;
    std::vector<Renderer*> Hull() const;
    void CutOpenTowards(const Double3& eye) const;
};
