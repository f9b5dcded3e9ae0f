// Everything that can get hot: a part, a heat module inside one, an astronaut.
#pragma once

#include <limits>

#include "engine/fields/Names.h"
#include "engine/scene/ComponentType.h"

enum class HeatTolerance { Low, Mid, High };
NAMED_VALUES(HeatTolerance, Low, Mid, High)

class HeatHolder : public Component {
public:
    // Degrees. Cold ones are watched by no heat manager.
    static constexpr float cold = -std::numeric_limits<float>::infinity();
    float temperature = cold;
    int lastAppliedIndex = -1;  // the physics step in which it was last heated

    virtual bool IsHeatShield() const = 0;
    virtual float HeatTolerance() const = 0;  // degrees
    virtual void OnOverheat(bool detachFirst) = 0;
};
