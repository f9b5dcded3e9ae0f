// Moves the vessel that is flown onto the ground of any planet, or into an orbit about it. Opened by the cheats menu;
// lives in the base scene.
#pragma once

#include <memory>
#include <vector>

#include "engine/scene/ComponentType.h"

class MenuScreen;
class Planet;
class RectTransform;
class SelectionGroup;
class TextElement;
class TextField;
class UIButton;
struct TeleportTarget;

class TeleportMenu : public Component {
public:
    static inline Ref<TeleportMenu> main;
    static TeleportMenu& AddTo(RectTransform& canvas);
    void OpenAndReset();

private:
    struct Field {
        Ref<TextField> input;
        double TeleportTarget::*value;
    };
    RectTransform& AddFields(RectTransform& list,
                             const std::vector<std::pair<class TranslationText (*)(), Field>>& fields);
    void ChooseKind(bool orbit);
    void OpenPlanetSelect();
    void OnPlanetSelected(Planet& planet);
    void ValidateInputs(double margin = 0);
    void UpdateView();
    void Confirm();
    static void Arrive(const TeleportTarget& target);

    Ref<MenuScreen> menu;
    Ref<TextElement> selectedPlanetText;
    Ref<UIButton> surfaceButton, orbitButton;
    Ref<RectTransform> surfaceOptionsHolder, orbitOptionsHolder;
    std::vector<Field> fields;
    std::shared_ptr<TeleportTarget> target;  // as chosen so far
};
