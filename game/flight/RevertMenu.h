// Offers a way back after the player's vessel or its crew was lost, once the player has seen it happen.
#pragma once

#include "engine/scene/ComponentType.h"
#include "engine/tasks/Task.h"

class MenuScreen;
class Player;
class RectTransform;
class TextElement;
class UIButton;
enum class DestroyReason : int;

class RevertMenu : public Component {
public:
    static inline Ref<RevertMenu> main;  // of the flight
    static RevertMenu& AddTo(RectTransform& canvas);

    static void OnPlayerDestroyed(Player& player, DestroyReason reason);

private:
    void AddButtons(RectTransform& list);
    Task<> ShowLater(DestroyReason reason);
    void ShowMenu(DestroyReason reason);

    Routine showing;  // of the last loss
    Ref<MenuScreen> screen;
    Ref<TextElement> reasonText;
    Ref<UIButton> revertToLaunch, revertToBuild, revertTo_30_Sec, revertTo_3_Min;
};
