// Where something in the flight world is right now: always at the current world time.
// Metres and seconds from the planet's centre, in one of its two frames.
#pragma once

#include "engine/scene/ComponentType.h"
#include "game/space/orbits/Location.h"
#include "game/space/planets/AirflowData.h"

class WorldLocation : public Component {
public:
    Planet* planet = nullptr;
    bool surfaceRelative = false;
    Double3 pos, vel;

    Location Value() const;
    void SetValue(const Location& location);  // throws for one without a planet

    double Height() const;  // above the radius
    double Radius() const { return pos.magnitude(); }
    double VerticalVelocity() const { return Double3::Dot(vel, pos.normalized()); }
    double GetTerrainHeight() const { return Value().GetTerrainHeight(); }
    double GetHeightFromTerrain() const { return Value().HeightAboveGround(); }
    bool IsAboveSea() const;  // looked up once a frame
    AirflowData GetAirflowData() const { return AirflowData::At(Value()); }
    Double3 GetSolarSystemPosition() const { return Value().GetSolarSystemPosition(); }

    // In the frame asked for
    Double3 ToTargetRelative_Pos(bool toSurfaceRelative) const;
    Double3 ToTargetRelative_Vel(bool toSurfaceRelative) const;
    Double3 ToTargetRelative_Rotation(bool toSurfaceRelative, const Double3& eulerDegrees) const;

private:
    mutable bool aboveSeaCache = false;
    mutable std::int64_t aboveSeaCacheFrame = -1;
};
