// The end of a part by which two ships can join. Its object stands where the ports meet, its up axis faces out. Free
// ports of one size pull at each other when they come near, and join when they touch. DetachModule parts them again.
#pragma once

#include <vector>

#include "engine/scene/ComponentType.h"
#include "game/ships/parts/mechanisms/DetachModule.h"

class Renderer;

class DockingPort final : public Component,
                          public I_HasPart,
                          public I_HasRocket,
                          public IInitializePartModule,
                          public I_AttachedPartsChanged {
public:
    // From the template
    Ref<DetachModule> detachModule;
    std::string magnetRef;
    float size = 1;           // metres across, in the part's own measure; only equal ones join
    float pullDistance = 20;  // two ports feel each other when the balls of this radius around them meet
    float pullForce = 0.1f, forceMultiplier = 1;

    bool isOccupied() const;
    bool canDock() const;  // free, and for a while already: ships that part don't catch each other again
    std::vector<Renderer*> renderers() const;  // all of its part

    std::vector<DockingPort*> PortsInRange() const;  // free ones of other ships
    void Pull();                                     // every physics step
    bool TryDock();                                  // every frame; true when two ships became one

    void Initialize() override { AttachedPartsChanged(); }
    void AttachedPartsChanged() override;

    FIELDS(DockingPort, detachModule, magnetRef, size, pullDistance, pullForce, forceMultiplier)

private:
    bool Dock(DockingPort& other);
    void TurnAndMove(DockingPort& other) const;
    double Reach() const;

    double lastResetTime = 0;  // real time
    static inline double lastSizeMismatchMessageTime = -1e9;
};
