// The end of a part by which two ships can join. Its axis is the object's up. First form: it tells how it stands;
// nothing docks yet.
#pragma once

#include <vector>

#include "engine/scene/ComponentType.h"
#include "game/parts/mechanisms/DetachModule.h"

class Renderer;

class DockingPort final : public Component,
                          public I_HasPart,
                          public IInitializePartModule,
                          public I_AttachedPartsChanged {
public:
    // From the template
    Ref<DetachModule> detachModule;
    std::string magnetRef;
    float size = 1;  // metres across, in the part's own measure
    float pullForce = 0.1f, forceMultiplier = 1;

    bool isOccupied() const;
    bool canDock() const;  // free, and for a while already: ships that part don't catch each other again
    std::vector<Renderer*> renderers() const;  // all of its part

    void Initialize() override { AttachedPartsChanged(); }
    void AttachedPartsChanged() override;

    FIELDS(DockingPort, detachModule, magnetRef, size, pullForce, forceMultiplier)

private:
    double lastResetTime = 0;  // real time
};
