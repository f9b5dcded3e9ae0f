// The two numbers at the top of the flight: height and velocity, or distance and relative velocity to the target
// while directions count against it.
#pragma once

#include <string>

#include "engine/scene/ComponentType.h"

class Player;
class RectTransform;
class TextElement;
struct Location;

class FlightInterface : public Component {
public:
    static FlightInterface& AddTo(RectTransform& hud);

    void OnLateFrame() override;  // after everything has moved

private:
    void DrawHeightAndVelocity(const Location& place);
    static void UpdateFraming(const Player* player);
    bool DrawTargetInfo(const Player& player);  // false without a target to count against

    Ref<TextElement> heightText, velocityText;
};
