// Draws a line around everything below its object, also where other things stand in front of it.
#pragma once

#include "engine/graphics/Colour.h"
#include "engine/scene/Component.h"

class Outline : public Component {
public:
    static const FieldList& Fields();

    Colour colour;
    double width = 6;  // pixels of a picture that is 1080 high

    static const std::vector<Outline*>& All();  // that are shown

protected:
    void OnEnabled() override;
    void OnDisabled() override;
};
