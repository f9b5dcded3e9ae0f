// Something that stands on a planet: a space centre, a flag. It has no body, and is there only when the view is near.
#pragma once

#include "engine/scene/SceneObject.h"
#include "game/space/world/StationaryData.h"
#include "game/space/world/WorldLocation.h"

class StaticObject : public Component {
public:
    static const FieldList& Fields();
    double loadDistance = 30000;  // metres from the view
    Ref<SceneObject> holder;      // carries what can be seen
    Ref<WorldLocation> location;
    Vector3 rotation{0};  // degrees, in the frame of the location
    StationaryData stationaryData = StationaryData::New();

    void Position(const Location& view);
    static void PositionAll(const Location& view);  // every frame, and when the view jumps

    void OnCreated() override;
    void OnDestroyed() override;

private:
    void SetDown();
};
