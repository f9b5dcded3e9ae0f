// Somebody new: a name, a suit and its two colours. Or another suit for somebody who is there already.
#pragma once

#include "engine/scene/ComponentType.h"
#include "game/ships/astronauts/AstronautManager.h"

class ColorSwatchButton;
class ImageElement;
class MenuScreen;
class RectTransform;
class TextElement;
class TextInputElement;
class UIButton;

class AstronautEditMenu : public Component {
public:
    // Set by AddTo, which has to run before another screen can open this one.
    static inline Ref<AstronautEditMenu> main;
    static AstronautEditMenu& AddTo(RectTransform& canvas);

    void Open_Create(const std::string& defaultName);
    void Open_Edit(AstronautManager::Entry entry);

private:
    void AddName(RectTransform& column);
    void AddSuit(RectTransform& column);
    void AddAnswers(RectTransform& sheet);
    // Comes last in both public ways in, since it shows the suit and colours that they have set.
    void Open(AstronautManager::Entry entry);
    void StepSuit(int step);
    void TakeDefaultColors();
    void PickColor(ColorExtended AstronautEditMenu::*color);
    void Refresh();
    void Create();
    void Apply();
    const SuitsData::Suit& Suit() const;

    Ref<MenuScreen> menuScreen;
    Ref<TextElement> title, nameInputLabel, suitNameText;
    Ref<TextInputElement> astronautNameTextInput;
    Ref<UIButton> createButton, applyButton;
    Ref<ImageElement> suitPreviewImage;
    Ref<ColorSwatchButton> colorPreview_1, colorPreview_2;

    // Replaced at each opening. Apply writes through it, and the apply button shows only while
    // there is an entry.
    AstronautManager::Entry edited;  // none: somebody new
    // Must stay below the number of suits in AstronautManager, because Suit() does not check it.
    std::size_t suitIndex = 0;
    // The choice so far, apart from the entry until it is confirmed.
    ColorExtended primaryColor, secondaryColor;
};
