// A flying set of parts. First form: what parts ask of their rocket. The world simulation fills it in.
#pragma once

#include "engine/scene/SceneObject.h"
#include "game/world/JointGroup.h"

class HeatManager;
class ResourceManager;
class RigidBody;
class WorldLocation;

class Rocket : public Component {
public:
    JointGroup jointGroup;
    Ref<RigidBody> rb;
    Ref<HeatManager> heatManager;
    Ref<ResourceManager> resourceManager;
    WorldLocation* location = nullptr;
    bool hasControl = true;

    bool IsPlayer() const;  // the one that is flown
    bool IsLoaded() const { return true; }

    template <class T> std::vector<T*> GetModules() const { return object().GetAllBelow<T>(true); }
    std::vector<Part*> GetSymmetryGroup(const Part& part) const;  // empty for a part without symmetry
    void OnPartDestroyed(Part&) {}                                // leaves the staging
    void RecalculateControlPoint() {}
};
