// Brings a vessel home: tells what it achieved, then takes it out of the world. The flight offers it by a button
// while what the player flies rests on the home planet; the selection menu for anything that can be recovered.
#pragma once

#include <string>
#include <vector>

#include "game/screens/flight/FlightPanel.h"

class MenuScreen;
class RectTransform;
class TextElement;
class UIButton;

class EndMissionMenu : public FlightPanel {
public:
    static inline Ref<EndMissionMenu> main;  // of the flight
    static EndMissionMenu& AddTo(RectTransform& canvas, RectTransform& hud);

    void Open(Player* player, bool exitAfterRecover);  // then to the space centre
    static void Recover(Player* player);

    bool IsFor(const Player*) const override { return true; }
    void SetShown(bool) override {}  // its button comes and goes by itself
    void SetTarget(Player* player) override;
    void RunUpdate() override;

private:
    void OnEndMissionClicked();
    void OnRecoverClicked();
    void AddCrew(RectTransform& sheet);
    void ShowCrew(const std::vector<std::string>& names);

    Ref<MenuScreen> screen;
    Ref<TextElement> log, crewText;
    Ref<RectTransform> crew, portraits;
    Ref<UIButton> endMissionButton;
    Ref<Player> targetPlayer;
    bool exitAfterRecover = false;
    double recoverableTime = 0;  // seconds without a break
};
