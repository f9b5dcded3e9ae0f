// The room inside a fairing or an interstage. What lies in it whole is out of the wind.
#pragma once

#include "game/ships/aero/DragModule.h"

class DragCoverArea final : public Component {
public:
    Ref<ProfileDragModule> area;  // its profile is the wall

    bool PointsInsideArea(const Double3& point) const;  // in the world
    bool IsFullyEnclosed(const DragModule& module) const;

    FIELDS(DragCoverArea, area)
};
