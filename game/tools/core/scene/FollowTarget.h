// Keeps an object where an element of the interface is.
#pragma once

#include "engine/math/Double3.h"
#include "engine/scene/Component.h"

class RectTransform;

class FollowTarget : public Component {
public:
    static const FieldList& Fields();

    enum class Mode { WithOffset, AsChildWithLocalOffset };  // the second moves in once, for good
    Ref<RectTransform> target;
    Vector3 localOffset{0};
    Mode mode = Mode::WithOffset;

    void OnStart() override;
    void OnFrame() override;
};
