// A lamp or a sun, shining along +z of its object.
#pragma once

#include "engine/graphics/Colour.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"

enum class LightKind { Sun, Spot, Point };

class Light : public Component {
public:
    static const FieldList& Fields();

    LightKind kind = LightKind::Sun;
    Colour colour;
    double strength = 1;
    double range = 10;      // of spots and points; their light has faded away there
    double spotAngle = 30;  // degrees, from edge to edge
    int layers = Layer::all;
    static constexpr int nearby = Layer::all & ~Layer::Mask(Layer::Scaled) & ~Layer::Mask(Layer::Map);  // for lamps
    bool castsShadows = true;  // only the strongest sun does

    static const std::vector<Light*>& All();  // that shine

protected:
    void OnEnabled() override;
    void OnDisabled() override;
};
