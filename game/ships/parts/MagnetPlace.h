// Where an attachment point of a part lies in the scene, and which way it looks out.
#pragma once

#include "game/ships/parts/Part.h"
#include "game/tools/core/scene/TransformUtility.h"

inline Double3 PlaceOf(const Part& part, const Magnet& magnet) {
    return part.transform().PointToWorld(Double3(magnet.position));
}
inline Double3 DirectionOf(const Part& part, const Magnet& magnet) {
    return TransformUtility::TransformVectorUnscaled(part.transform(), Double3(magnet.direction));
}
