// Keys beside a selected fairing: layers, nose, a look inside. They change it and its copies.
#pragma once

#include <vector>

#include "engine/scene/ComponentType.h"

class FairingModule;
class RectTransform;
class UIButton;
enum class ConeMode;

class FairingEditMenu : public Component {
public:
    static FairingEditMenu& AddTo(RectTransform& bay);

    void Show(const std::vector<FairingModule*>& fairings);  // the selected one, then its copies
    void Close();
    void UpdateUI();  // every frame: it stays beside the fairing

private:
    // Each press is an undo step of its own. A lamp shows whether a mode is on.
    UIButton& AddKey(const std::string& icon, bool isMode, void (FairingEditMenu::*action)());
    void AddLayer();
    void RemoveLayer();
    void SetConeMode(ConeMode mode);
    void ToggleConeMode(ConeMode mode);
    void RemoveCone();
    void ToggleSharp();
    void ToggleRounded();
    void ToggleInterior();
    void PlaceBeside(const FairingModule& fairing);

    Ref<RectTransform> buttonsHolder;
    Ref<UIButton> addLayerButton, removeLayerButton, removeConeButton, sharpEndButton, roundedEndButton,
        toggleInteriorButton;
    std::vector<Ref<FairingModule>> fairings;  // none: closed
};
