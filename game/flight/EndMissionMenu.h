// Brings a vessel home: tells what it achieved, then takes it out of the world. The flight offers it by a button
// while what the player flies rests on the home planet; the selection menu for anything that can be recovered.
#pragma once

#include "game/flight/FlightPanel.h"

class MenuScreen;
class RectTransform;
class TextElement;
class UIButton;

class EndMissionMenu : public FlightPanel {
public:
    static inline Ref<EndMissionMenu> main;  // of the flight
    static EndMissionMenu& AddTo(RectTransform& canvas, RectTransform& hud);

    void Open(Player* player, bool exitAfterRecover);  // then to the space centre
    void Open(const std::string& text);
    static void Recover(Player* player);

    bool IsFor(const Player*) const override { return true; }
    void SetShown(bool) override {}  // its button comes and goes by itself
    void RunUpdate() override;

private:
    void OnEndMissionClicked();
    void OnRecoverClicked();
    static std::string Describe(const Player* player);

    Ref<MenuScreen> screen;
    Ref<TextElement> text;
    Ref<UIButton> endMissionButton;
    Ref<Player> targetPlayer;
    bool exitAfterRecover = false;
    double recoverableTime = 0;  // seconds without a break
};
