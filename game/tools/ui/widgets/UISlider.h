// Holds a value from 0 to 1. It follows the movement of the pointer, wherever that was put down; a click sets it.
#pragma once

#include <functional>

#include "engine/scene/Component.h"
#include "game/tools/ui/screens/Focus.h"

class ImageElement;
class RectTransform;
class TextElement;
class UIButton;
struct ClickData;
struct HoldData;

class UISlider : public Component, public Selectable {
public:
    static const FieldList& Fields();

    float FillAmount() const { return value; }
    void Set(float fillAmount) { SetFillAmount(fillAmount, false); }
    void SetFillAmount(float fillAmount, bool notify);

    // What the player does. A test that says no keeps the slider still; its argument: at the start of a press.
    std::function<void(float)> onSlide;
    std::function<void()> onSlideStart, onSlideEnd;
    std::function<bool(bool)> canSlide;

    // The text beside it: by default the displayed value in percent, rounded
    std::function<std::string(float)> getValueString;
    std::string addAfterPercent = "%";
    float displayedRange_Start = 0, displayedRange_End = 1;
    float valueRound = 0.05f;  // in displayed units
    bool round = false;        // the value itself moves in these steps too

    enum class SliderType { Horizontal, Vertical };
    SliderType sliderType = SliderType::Horizontal;

    Ref<UIButton> button;
    Ref<TextElement> percent;
    Ref<ImageElement> slider;   // filled as far as the value
    Ref<RectTransform> handle;  // stands where the filling ends

    void OnCreated() override;
    bool OnMove(Vector2 direction) override;
    void OnSelect() override;
    void OnDeselect() override;

private:
    void StartSliding();
    void Slide(const HoldData& hold);
    void EndSliding(const ClickData& release);
    void Draw() const;
    std::string ValueText() const;

    float value = 0;
    float running = 0;  // of the current drag; may leave 0 to 1, then the way back is as long
    float lastSound = 0;
};
