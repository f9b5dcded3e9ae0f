// Opens when every attachment point of the doorway meets another doorway.
#pragma once

#include "engine/math/Rotation.h"
#include "engine/scene/SceneObject.h"
#include "game/ships/parts/PartModules.h"

class DoorModule final : public Component, public I_HasPart, public I_AttachedPartsChanged {
public:
    enum class DoorMode { DisableDoorObjectWhenConnected, MoveAndRotateDoorObjectWhenConnected };

    std::vector<int> doorMagnetIndexes;
    // May be empty: the connected state is still worked out, but nothing is shown.
    Ref<SceneObject> doorObject;
    DoorMode mode = DoorMode::DisableDoorObjectWhenConnected;
    // These poses are read only in MoveAndRotateDoorObjectWhenConnected mode; the other mode just
    // switches the object on or off.
    Vector3 doorLocalPositionWhenClosed{0}, doorLocalPositionWhenOpen{0};
    Vector3 doorLocalRotationWhenClosed{0}, doorLocalRotationWhenOpen{0};  // Euler degrees

    // The result of the last UpdateConnectedState, not a fresh look at the joints; false before
    // the first one.
    bool IsConnected() const { return connected; }
    void AttachedPartsChanged() override { UpdateConnectedState(); }
    void UpdateConnectedState();

    static const FieldList& Fields();

private:
    bool IsDoorMagnetConnected(int index) const;
    bool connected = false;
};
