/*
 * Works out whether a doorway leads into another and shows it on the door object.
 * UpdateConnectedState asks IsDoorMagnetConnected about each listed magnet, keeps the combined
 * answer for IsConnected, and then hides or moves the door.
 */
#include "game/ships/parts/mechanisms/DoorModule.h"

#include <algorithm>

#include "engine/fields/TextForms.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/PartConnections.h"

DEFINE_FIELDS(DoorModule, doorMagnetIndexes, doorObject, mode, doorLocalPositionWhenClosed, doorLocalRotationWhenClosed,
              doorLocalPositionWhenOpen, doorLocalRotationWhenOpen)
COMPONENT(DoorModule)

void DoorModule::UpdateConnectedState() {
    // One unmet magnet keeps the door shut. An empty list counts as connected, because all_of is
    // true for no elements.
    connected = std::ranges::all_of(doorMagnetIndexes, [&](int index) { return IsDoorMagnetConnected(index); });
    if (!doorObject) return;
    if (mode == DoorMode::DisableDoorObjectWhenConnected) return doorObject->SetActive(!connected);
    doorObject->transform.SetLocalPose(
        Double3(connected ? doorLocalPositionWhenOpen : doorLocalPositionWhenClosed),
        FromEuler(Double3(connected ? doorLocalRotationWhenOpen : doorLocalRotationWhenClosed)));
}

bool DoorModule::IsDoorMagnetConnected(int index) const {
    // A surface attachment is no doorway, and the neighbour must list the very magnet that is
    // joined in one of its own DoorModules.
    const auto other = PartConnections::GetPartAtMagnet(*part, index);
    if (!other.part || other.otherIsSurface) return false;
    return std::ranges::any_of(other.part->GetModules<DoorModule>(), [&](const DoorModule* door) {
        return std::ranges::find(door->doorMagnetIndexes, other.otherMagnetIndex) != door->doorMagnetIndexes.end();
    });
}
