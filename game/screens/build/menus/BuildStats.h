// Mass, thrust and their ratio, of what would be launched now. Tonnes, tonnes-force.
#pragma once

#include "engine/scene/ComponentType.h"

class RectTransform;
class TextElement;

class BuildStats : public Component {
public:
    static BuildStats& AddTo(RectTransform& bay);

    struct Values {
        float mass = 0, thrust = 0, thrustToWeight = 0;
    };
    static Values GetTWR();  // engines with something at their nozzle don't count

    void OnFrame() override;

private:
    Ref<TextElement> massText, thrustText, thrustToWeightText;
};
