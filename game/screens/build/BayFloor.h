// The floor of the hall, and the hall with it. The build keeps its place: the floor comes up to its foot, and gives way
// to what is hung below, and to whoever looks from there.
#pragma once

#include "engine/scene/ComponentType.h"

class PartBuilder;
class SceneObject;

class BayFloor : public Component {
public:
    Ref<SceneObject> hall;
    double height() const { return now; }  // metres

    void Follow(const PartBuilder& builder, double eye);  // every frame; how high the camera wants to be
    void MoveAtOnce(double height);
    void StandAtOnce(const PartBuilder& builder);

private:
    double FootOf(const PartBuilder& builder) const;

    double now = 0;
    float speed = 0;
};
