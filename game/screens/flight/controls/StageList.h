// The stages of the rocket that is flown, to be sorted by hand. On phones the list takes the stage button's place when
// it is asked for; desktops show it all the time.
#pragma once

#include "game/screens/flight/FlightPanel.h"

class RectTransform;
class StageEditor;

class StageList : public FlightPanel {
public:
    static StageList& AddTo(RectTransform& hud);

    static bool IsOpenFor(const Player* player);
    static void Toggle(Player* player);

    bool IsFor(const Player* player) const override { return IsOpenFor(player); }
    void SetShown(bool on) override;
    void SetTarget(Player* next) override;
    void RunUpdate() override;
    void ClearSelection();

private:
    void LeaveRoom();

    float spare = 0;  // above it, up to other panels
    Ref<StageEditor> editor;
    Ref<Player> player;
};
