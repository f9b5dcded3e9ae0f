// Draws its object only while a camera is near: trees that nobody could make out cost nothing.
#pragma once

#include "engine/scene/Component.h"

class NearbyOnly : public Component {
public:
    static const FieldList& Fields();
    void OnLateFrame() override;

    double distance = 2000;
};
