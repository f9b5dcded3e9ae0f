// The next planned burn: how much of it is left to fly, when it begins and how long it takes; and the ways to go there
// in time, to give it up, and to say that it is done.
#pragma once

#include "engine/scene/ComponentType.h"

class Burn;
class Player;
class RectTransform;
class TextElement;
class UIButton;

class BurnDrawer : public Component {
public:
    static BurnDrawer& AddTo(RectTransform& hud);  // hidden

    void SetHolderActive(bool on);
    void UpdateBurnBar();  // every frame: from the player's plan

    static constexpr double leadTime = 10;  // seconds from the end of a warp to the burn

    // The next one of a plan, whatever its order
    static Burn* NextOf(Player& player);
    static float BarFill(double remaining, double planned);

private:
    void BuildBar(RectTransform& panel);
    void BuildButtons(RectTransform& panel);
    void DrawBar(Player& player, Burn& burn);
    void WarpToBurn() const;
    void FinishBurn() const;
    static Burn* Current();

    Ref<RectTransform> deltaVBar;
    Ref<TextElement> timeText, burnTimeText, deltaV_Text_Black, deltaV_Text_White;
    Ref<UIButton> warpToButton, deleteButton, completeButton;
};
