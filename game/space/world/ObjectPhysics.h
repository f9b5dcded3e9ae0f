// Carries a rocket or an astronaut between being a body that forces move, following its orbit in view,
// and following it unseen. Keeps its place in the world true in all three.
#pragma once

#include "engine/scene/Event.h"
#include "engine/scene/SceneObject.h"
#include "game/space/orbits/Trajectory.h"
#include "game/space/world/DistanceLoader.h"
#include "game/space/world/IPhysicsObject.h"
#include "game/space/world/StationaryData.h"
#include "game/space/world/WorldLocation.h"

class ObjectPhysics : public Component {
public:
    Ref<DistanceLoader> loader;
    Ref<WorldLocation> location;
    Ref<IPhysicsObject> physicsObject;
    StationaryData stationaryData;
    Event<> onPhysicsModeChange;

    // Places something new. Degrees and radians a second, in the frame of the location.
    void SetLocationAndState(const Location& location, const Double3& rotation, const Double3& angularVelocity,
                             PhysicsLoadState state);
    void SwitchState(PhysicsLoadState state);
    PhysicsLoadState GetNewState(const Location& view) const;  // that suits the view
    void StayBehind();                                         // nobody flies it from now on
    bool PhysicsMode() const { return physicsObject->PhysicsMode(); }

    // In physics
    void ReadLocationFromPhysics();
    void RunFixedUpdate();     // every step, before the bodies move: where it is, then gravity
    void RunUpdate_Physics();  // every frame

    // On rails
    void PositionInWorld_FromRails(double seconds);
    void CheckGroundCollision_Rails();

    const Double3& RailsAngularVelocity() const { return rails_AngularVelocityRad; }
    void TurnFasterOnRails(const Double3& change) { rails_AngularVelocityRad += change; }
    void FaceOnRails(const Rotation& turn);  // from where it points now; there it rests
    void SetRailsRotation(const Double3& rotation) { rails_Rotation = rotation; }  // in the frame of its location

    const Trajectory& GetTrajectory();
    // `location` of a body hangs back by a part of a step, in which it may fly many metres.
    Location GetLocation() const;     // with the moment it belongs to
    Location GetLocationNow() const;  // moved on to the world's clock
    Double3 GetRotationForSave() const;
    Double3 GetAngularVelocityForSave() const;

    // On rails, what is near the ground and slow over it stands still there; all else follows its orbit. What ground or
    // water carries may still bob, slide or roll.
    static constexpr double landedSpeed = 1, landedSpeedCarried = 10;  // m/s
    static constexpr double highestRoof = 300;  // metres above the ground: the hall's lies at half of that
    static bool IsLanded(const Location& location, bool isCarried = false);
    bool IsOnGround() const;  // or on the water, or on another ship
    struct Rails {
        Trajectory trajectory;
        Location location;  // in the frame that suits it
        bool landed;
    };
    static Rails CreateRailsTrajectory(const Location& location, bool isCarried = false);
    static bool LocationIsTooCloseToSunAndObjectShouldBeDestroyed(const WorldLocation& location);

    void OnCreated() override;
    void OnDestroyed() override;

private:
    void LeavePhysics(PhysicsLoadState state);
    void EnterPhysics();
    void PutOnRails(const Location& from, const Double3& rotation, const Double3& angularVelocity);
    void Follow(Rails rails, const Location& from, const Double3& rotation, const Double3& angularVelocity);
    void ApplyLoadedFlag(bool loaded);
    void SetPhysicsMode(bool on);
    void PositionInWorld(const Location& location, const Double3& rotation, const Double3& angularVelocity);
    void PlaceOnRails();
    void ApplyGravity();
    void TurnOnRails(double seconds);
    bool IsInStableOrbit() const;
    bool IsCarried() const;
    Double3 HalfAStepOfGravity(const Location& at) const;
    void OnPositionOffset(const Double3& shift);
    void OnVelocityOffset(const Double3& change);

    // Who was left behind in the air (LeftBehind.cpp)
    bool WouldFall(const Orbit& orbit) const;
    void WaitAboveTheAir();  // in physics: near the player
    void WaitAboveTheAir(double before, double now);
    void WaitIfFalling();
    void Wait(const Location& from, const Double3& rotation, const Double3& angularVelocity);
    void SetWaiting(bool on);
    bool waits = false;  // with the speed that it had
    bool wasAboveTheAir = false;

    // Relative to the ground when landed, else to the stars
    Trajectory rails_Trajectory;
    Double3 rails_Rotation, rails_AngularVelocityRad;

    bool HasMetGround(double before, double now) const;
    double lastGroundCheck = std::numeric_limits<double>::infinity();  // world time

    double cachedTime = std::numeric_limits<double>::quiet_NaN();
    Trajectory cachedTrajectory;  // in physics, for that time
};
