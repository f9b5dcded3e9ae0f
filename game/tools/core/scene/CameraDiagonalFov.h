// Keeps the view along the diagonal of the screen the same, whatever its shape.
#pragma once

#include "engine/scene/Component.h"

class CameraDiagonalFov : public Component {
public:
    static const FieldList& Fields();
    float value = 1.2f;  // tangent of half the angle: 1.2 is about 100 degrees from corner to corner

    void OnLateFrame() override;
};
