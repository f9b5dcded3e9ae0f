// Keeps a panel and its arrow beside the element that they belong to.
#pragma once

#include "engine/math/Double3.h"
#include "engine/scene/Component.h"

class RectTransform;

class ArrowPopup : public Component {
public:
    static const FieldList& Fields();
    enum class ArrowDirection { Up, Down, Left, Right };  // on which side of the element
    ArrowDirection arrowDirection = ArrowDirection::Up;
    Vector2 menuPivotOffset{0};  // moves the panel along that side, in parts of its size
    float space = 0;             // from the element to the arrow
    Ref<RectTransform> arrow, menu, trackedObject;

    void UpdatePosition();  // at once

    void OnEnabled() override { UpdatePosition(); }
    void OnLateFrame() override;

private:
    std::uint32_t Moves() const;
    std::uint32_t movesSeen = 0;
    Vector2 sizeSeen{0};
};
