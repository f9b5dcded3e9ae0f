// A rover's wheel: whether it drives and steers, and which way round. The wheel itself rolls in engine/physics.
#pragma once

#include "engine/physics/WheelVehicle.h"
#include "engine/scene/SceneObject.h"
#include "game/ships/parts/PartModules.h"

class PartParticleEffect;

class WheelModule final : public Component, public I_PartVariables, public I_PartMenu_Multiples<WheelModule> {
public:
    // From the template. Metres, Nm, degrees
    Ref<SceneObject> wheel;
    float radius = 0.4f, motorTorque = 800, steerAngle = 25, suspensionTravel = 0.12f;
    Ref<PartParticleEffect> dustVFX;
    float reuseTime = 1, reuseDistance = 1;  // at least, between two puffs of dust

    bool motorOn = true, steerOn = true, inverseMotor = false, inverseSteer = false;

    // Every physics step: all wheels of a rocket, then what each of them shows
    static void RunFixedUpdate_ForWheels(Rocket& rocket, const Double3& gravity);
    void RunFixedUpdate();
    Double3 LowestPoint() const;  // hanging free
    bool IsOnGround() const { return rolling.isGrounded(); }
    const Double3& up() const { return rolling.up; }  // from the ground that it is made for
    double rollingSpeed() const { return rolling.rollingSpeed; }

    // A wheel that was just attached turns and steers as the rover's right side goes ahead; or its front, if the wheel
    // can only roll that way.
    void UpdateDirectionsInBuild(const std::vector<Part*>& rover);  // its first part first
    // Two have docked, or come apart. Who had them drive the other way round still does: `wayAhead` is where the
    // player's rover went before.
    static Double3 WayAhead(const Rocket& rover);  // in the scene
    static void UpdateDirectionsInFlight(const Rocket& rover, const Double3& wayAhead);
    static bool IsRover(const Rocket& ship);

    SavedValues Saved() override;

    int MenuPriority() const override { return -110; }
    void Draw(const std::vector<WheelModule*>& wheels, PartMenu& menu) override;

    static const FieldList& Fields();

private:
    void Direct(const Transform& leader, const Double3& centreOfMass, const Double3& wayAhead);

    void TakeItsPlace();  // for the vehicle
    void Show();
    void RaiseDust();

    VehicleWheel rolling;
    std::optional<Double3> hubAtRest;  // within the part's shape
    Rotation restTurn = NoRotation();
    double spin = 0;  // degrees

    double lastDustTime = -1e9;
    Double3 lastDustPosition;  // on the planet
};
