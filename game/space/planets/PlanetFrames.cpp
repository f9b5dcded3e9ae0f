// Planets turn: from the ground's frame to the stars' and back.
#include "game/space/planets/Planet.h"

// Dropping whole turns keeps the angle small without changing the orientation. With a rotationRate
// of -2π/3600, time 5400 gives 3π, which folds to π.
double Planet::GetPlanetRotation(double time) const { return std::fmod(-rotationRate * time, 2 * pi); }

// The spin about up is applied first, then the tilt of the axis. The minus undoes the one in
// GetPlanetRotation, so the angle has the sign of rotationRate, as GroundSpeed needs.
Rotation Planet::GetLocalToGlobalQuaternion(double time) const {
    return axis * AngleAxis(-GetPlanetRotation(time) / degrees, Double3::up);
}

Matrix3x3_Double Planet::GetLocalToGlobalMatrix(double time) const {
    const Rotation turn = GetLocalToGlobalQuaternion(time);
    const Double3 x = turn * Double3::right, y = turn * Double3::up, z = turn * Double3::forward;
    return {x.x, y.x, z.x, x.y, y.y, z.y, x.z, y.z, z.z};
}

Double3 Planet::SurfaceToSpace_Pos(const Double3& position, double time) const {
    return GetLocalToGlobalQuaternion(time) * position;
}

Double3 Planet::SpaceToSurface_Pos(const Double3& position, double time) const {
    return Inverse(GetLocalToGlobalQuaternion(time)) * position;
}

// The ground's speed is added before turning, because both vectors are still in the surface frame.
Double3 Planet::SurfaceToSpace_Vel(const Double3& velocity, const Double3& surfacePosition, double time) const {
    return GetLocalToGlobalQuaternion(time) * (velocity + GroundSpeed(surfacePosition));
}

// The position is turned first, since GroundSpeed takes a surface position.
Double3 Planet::SpaceToSurface_Vel(const Double3& velocity, const Double3& spacePosition, double time) const {
    const Rotation toSurface = Inverse(GetLocalToGlobalQuaternion(time));
    return toSurface * velocity - GroundSpeed(toSurface * spacePosition);
}

// The cross product of the spin, rotationRate about up, with the position: zero on the axis,
// growing with distance from it. At x = 6000 with a rate of -0.001 it gives 6 m/s along z.
Double3 Planet::GroundSpeed(const Double3& surfacePosition) const {
    return Double3(surfacePosition.z, 0, -surfacePosition.x) * rotationRate;
}

Double3 Planet::ToTargetRelative_Pos(bool from, bool to, const Double3& position, double time) const {
    if (from == to) return position;
    return to ? SpaceToSurface_Pos(position, time) : SurfaceToSpace_Pos(position, time);
}

// The position must be in the same frame as the incoming velocity, the one that from names.
Double3 Planet::ToTargetRelative_Vel(bool from, bool to, const Double3& velocity, const Double3& position,
                                     double time) const {
    if (from == to) return velocity;
    return to ? SpaceToSurface_Vel(velocity, position, time) : SurfaceToSpace_Vel(velocity, position, time);
}

Double3 Planet::ToTargetRelative_Rotation(bool from, bool to, const Double3& eulerDegrees, double time) const {
    if (from == to) return eulerDegrees;
    const Rotation turn = GetLocalToGlobalQuaternion(time);
    return ToEuler((to ? Inverse(turn) : turn) * FromEuler(eulerDegrees));
}

Double3 Planet::ToTargetRelative_AngularVelocity(bool from, bool to, const Double3& angularVelocity,
                                                 double time) const {
    return ToTargetRelative_Pos(from, to, angularVelocity, time);
}
