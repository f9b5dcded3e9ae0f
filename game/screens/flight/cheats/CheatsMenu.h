// Bends the rules of the open world, once the player has unlocked that for good. Lives in the base scene.
#pragma once

#include <vector>

#include "engine/scene/ComponentType.h"
#include "game/tools/settings/CheatsState.h"

class CanvasGroup;
class MenuScreen;
class RectTransform;
class ToggleButton;
class UIButton;

class CheatsMenu : public Component {
public:
    static inline Ref<CheatsMenu> main;
    static CheatsMenu& AddTo(RectTransform& canvas);

    void Open();
    static CheatsState& GetCheats();  // of the open world
    static void SaveCheats();

private:
    struct Switch {
        Ref<ToggleButton> toggle;
        bool CheatsState::*cheat;
    };
    void AddSwitch(RectTransform& list, class TranslationText (*name)(), bool CheatsState::*cheat);
    void UpdateLockState();
    void AskEnableCheats();
    void EnableCheats();
    void RefillFuel();
    void ReviveAstronauts();

    Ref<MenuScreen> menuScreen;
    std::vector<Switch> switches;
    Ref<UIButton> teleportButton, refillFuelButton, respawnAstronautsButton, enableCheatsButton;
    Ref<CanvasGroup> cheatsCanvasGroup;
};
