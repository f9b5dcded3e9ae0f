// The light that fires throw on what is around them. There are few lamps: fires near each other share one.
#pragma once

#include <vector>

#include "engine/math/Double3.h"
#include "engine/scene/Component.h"

class Light;

class FireLamps : public Component {
public:
    static constexpr int callOrder = 15000;  // when everything stands where the picture shows it
    static constexpr int most = 4;

    // Whose fire burns there until it shines again or is gone. Strength 0 puts it out.
    static void Shine(const Component& fire, const Double3& place, const Vector3& linearColour, double strength,
                      double range);

    void OnLateFrame() override;

private:
    struct Fire {
        Ref<const Component> owner;
        Double3 offset;  // along the axes of its owner
        Vector3 light{0};
        double range = 0;
    };
    struct Lamp {
        Double3 place;
        Vector3 light{0};
        double range = 0, weight = 0;
    };
    static FireLamps& Of(const Component& fire);
    std::vector<Lamp> Together();

    std::vector<Fire> fires;
    std::vector<Ref<Light>> lamps;
};
