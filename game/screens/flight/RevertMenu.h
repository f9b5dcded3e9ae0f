// Offers a way back after the player's vessel or its crew was lost, once the player has seen it happen. Who only looked
// after debris is taken back to his ship.
#pragma once

#include "engine/scene/ComponentType.h"
#include "engine/tasks/Task.h"

class MenuScreen;
class RectTransform;
class TextElement;
class UIButton;
enum class DestroyReason : int;

class RevertMenu : public Component {
public:
    static RevertMenu& AddTo(RectTransform& canvas);

private:
    void OnPlayerLost(DestroyReason reason);
    void AddButtons(RectTransform& list);
    Task<> ShowLater(DestroyReason reason);
    void ShowMenu(DestroyReason reason);

    Routine showing;  // of the last loss
    Ref<MenuScreen> screen;
    Ref<TextElement> reasonText;
    Ref<UIButton> revertToLaunch, revertToBuild, revertTo_30_Sec, revertTo_3_Min;
};
