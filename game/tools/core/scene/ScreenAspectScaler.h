// Shrinks an element towards the edge of the screen, to 0.8 at most.
#pragma once

#include "engine/scene/Component.h"

class ScreenAspectScaler : public Component {
public:
    static const FieldList& Fields();

    enum class Type { Horizontal, Vertical };
    Type type = Type::Vertical;
    Ref<SceneObject> scaler, center;  // what shrinks, and whose place decides

    void OnLateFrame() override;
    static float FactorAt(float fromMiddle);  // 0: in the middle, 1: at the edge
};
