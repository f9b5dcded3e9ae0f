// Bodies move in steps of their own, fifty a second, whatever the screen does. While a picture is drawn, each of them
// and the camera stand where they would be by now; else the ground would jerk past.
#pragma once

#include "engine/scene/ComponentType.h"
#include "engine/tasks/Task.h"

class Astronaut_EVA;
class Rocket;

class SmoothMotion : public Component {
public:
    static constexpr int callOrder = 10000;  // last before the picture
    void OnStart() override;
    void OnLateFrame() override;

private:
    Task<> PutBackAfterDrawing();
    void MoveCamera(const Double3& way);

    std::vector<Ref<Rocket>> ahead;
    std::vector<Ref<Astronaut_EVA>> walkersAhead;
    Double3 cameraWay;
};
