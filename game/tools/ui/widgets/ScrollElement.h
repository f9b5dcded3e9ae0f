// A rectangle that slides inside its parent: a long list behind its frame, or a handle in its track.
// It moves with the presses of the buttons registered with it, runs on when it is let go, and springs back at its ends.
#pragma once

#include <functional>

#include "engine/math/Double3.h"
#include "engine/scene/Component.h"

class RectTransform;
class UIButton;

class ScrollElement : public Component {
public:
    static const FieldList& Fields();

    // Set up
    enum class ClampType { None, Window, Mask };  // free; smaller than the parent; larger than it
    ClampType clampType = ClampType::None;
    bool horizontal = false, vertical = false;
    int border = 0;                  // takes this much from the free way
    Vector2 startPivot{0.5f};        // where it begins: 0 to 1 of the way
    Vector2 backupPivot{0.5f};       // where it stands when there is no way to go
    float momentumDecayTime = 0.1f;  // seconds; 0: none
    bool resetPositionAtStart = true, resetPositionAtEnable = true;
    Ref<UIButton> button;  // registered at the start
    bool subscribeToAllChildButtons = false, autoSubscribeMouseScroll = true;
    Ref<RectTransform> bar;  // shows which part is seen, beside the parent's area

    void RegisterScrolling(UIButton& button, std::function<bool()> condition = {});
    std::function<void()> onScroll;  // after every move by a press
    int holding = 0;                 // presses

    // Moving. Units of the parent, and pixels for the drag of a pointer.
    void Drag(Vector2 screenDelta);
    void DragDirect(Vector2 delta);
    void Move(Vector2 delta);
    void Reveal(const RectTransform& element);  // until that lies in the frame
    void Reset();

    Vector2 FreeMoveSpace() const;
    Vector2 PercentPosition() const;  // 0 to 1 of the free way
    void SetPercentPosition(Vector2 percent);
    // From the parent's lower left corner to the element's own
    static void SetPosition(RectTransform& rect, Vector2 offset);

    void OnStart() override;
    void OnEnabled() override;
    void OnLateFrame() override;

private:
    RectTransform& rect() const;
    void SpringBack(float seconds);
    void RunOn(float seconds);
    void ApplyStart();
    void ShowBar() const;

    Vector2 velocity{0};        // units per second
    Vector2 springVelocity{0};  // of the percent position
    int resetFrames = 0;        // until the layout of a new list has settled
};
