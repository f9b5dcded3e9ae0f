// The one target the player wants to reach, and the news about the best time to leave for it.
#pragma once

#include "game/space/planets/MapObjects.h"
#include "game/space/planning/TransferWindow.h"

class Craft;

class Navigation : public Object {
public:
    static inline Navigation* main = nullptr;  // of the flight scene
    Navigation();
    ~Navigation() override;

    Selectable_Local target;  // a planet or a craft; ends with it
    void SetTarget(ISelectable* selected) { target = Ref<ISelectable>(selected); }
    void ToggleTarget(ISelectable& selected);

    void RunUpdate();                        // every frame: who has arrived needs no target
    void DrawNavigation(WindowDrawer& map);  // every frame while the map is shown

    TransferWindowState state = TransferWindowState::NoTransfer;
    bool IsTimeToLeave() const;

private:
    void OnTargetChanged();
    void ShowWindowMessage(TransferWindowState before);
    Ref<Craft> statePlayer;          // whose state it is
    bool hasToldRendezvous = false;  // beside a vessel, its window opens again and again
};
