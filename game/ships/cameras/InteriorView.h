// The look inside: hulls are cut open on the viewer's side. The switch is one for the whole game; a scene that has a
// camera of its own for what is inside switches it along.
#pragma once

#include "engine/scene/ComponentType.h"
#include "game/tools/core/Obs.h"

class Camera;

class InteriorView : public Component {
public:
    static inline Ref<InteriorView> main;
    static inline Bool_Local interiorView;
    static inline Ref<Camera> eye;  // the viewer's: of the flight, or of the building bay

    Ref<Camera> interiorViewCam;  // may be absent
    void UpdateCamera();

    void OnCreated() override { main = this; }
    void OnStart() override;
};
