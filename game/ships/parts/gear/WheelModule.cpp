/*
 * Steps a rocket's wheels as one vehicle and shows the result. In each physics step
 * RunFixedUpdate_ForWheels copies every module's settings and pose into its `rolling`, steps them
 * together, then lets each module move its wheel object and raise dust from what `rolling` holds.
 * The switches and direction flags changed in the menu are read again each step, so a change works
 * from the next one on.
 */
#include "game/ships/parts/gear/WheelModule.h"

#include "engine/frame/Clock.h"
#include "engine/physics/Collider.h"
#include "game/ships/effects/ParticleEffects.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/SavedValues.h"
#include "game/ships/parts/menu/MenuRows.h"
#include "game/ships/rockets/Rocket.h"
#include "game/ships/rockets/RocketControl.h"
#include "game/space/planets/Planet.h"
#include "game/space/world/WorldView.h"
#include "game/tools/core/scene/SceneState.h"

DEFINE_FIELDS(WheelModule, wheel, radius, motorTorque, steerAngle, suspensionTravel, dustVFX, reuseTime, reuseDistance)
COMPONENT(WheelModule)

// Rolling

void WheelModule::TakeItsPlace() {
    const Transform& shape = wheel->parent()->transform;
    // Measured only once, before Show first moves the wheel. Measured again later, the lift and
    // spin already shown would count as rest and pile up.
    if (!hubAtRest) {
        hubAtRest = wheel->transform.localPosition();
        restTurn = wheel->transform.localRotation();
    }
    rolling.radius = radius;
    rolling.travel = suspensionTravel;
    // Nm become kNm: the default 800 goes in as 0.8.
    rolling.motorTorque = motorTorque / 1000;
    rolling.steerAngle = steerAngle;
    rolling.motorOn = motorOn, rolling.steerOn = steerOn;
    rolling.inverseMotor = inverseMotor, rolling.inverseSteer = inverseSteer;
    rolling.hub = shape.PointToWorld(*hubAtRest);
    rolling.up = shape.up();
    rolling.forward = shape.forward();
}

void WheelModule::RunFixedUpdate_ForWheels(Rocket& rocket, const Double3& gravity) {
    const auto modules = rocket.GetModules<WheelModule>();
    if (modules.empty()) return;
    std::vector<VehicleWheel*> wheels;
    for (WheelModule* module : modules) {
        module->TakeItsPlace();
        wheels.push_back(&module->rolling);
    }
    const RocketControl::Rover& asked = rocket.rotation->rover;
    // Every wheel must have taken its place before this call; the loop below reads what it leaves
    // in `rolling`.
    WheelVehicle{asked.steering, asked.drive}.Step(*rocket.rb, wheels, gravity);
    for (WheelModule* module : modules) {
        if (module->IsOnGround()) rocket.NoteCarried();
        module->RunFixedUpdate();
    }
}

void WheelModule::RunFixedUpdate() {
    Show();
    RaiseDust();
}

void WheelModule::Show() {
    // Distance over radius is an angle in radians, turned into degrees here: 0.4 m on a wheel of
    // radius 0.4 adds about 57.3. The remainder stays within -180 and 180, so long drives lose no
    // precision.
    spin = std::remainder(spin + rolling.rollingSpeed * Clock::stepLength / radius / degrees, 360.0);
    const Double3 up = Double3::up;
    // Read the turns from the right: the rest turn, then the roll about the axle, then the
    // steering, which so carries the axle round with it. Needs `hubAtRest`, so TakeItsPlace must
    // have run.
    wheel->transform.SetLocalPose(*hubAtRest + up * std::min(rolling.lift, rolling.travel),
                                  AngleAxis(rolling.turn, up) * AngleAxis(spin, Double3::right) * restTurn);
}

void WheelModule::RaiseDust() {
    constexpr double slowest = 0.25;  // m/s
    if (!SceneState::IsWorldScene() || !dustVFX || !WorldView::main->viewLocation.planet->hasDust) return;
    if (!rolling.touched || rolling.touched->object().layer != Layer::TerrainCollider) return;
    const double speed = std::abs(rolling.rollingSpeed);
    const Double3 place = WorldView::ToPlanet_Pos(rolling.hub);
    // Time and distance must both have passed. With the defaults of 1 s and 1 m, a wheel at 0.5
    // m/s puffs every 2 s, and one at 5 m/s every second.
    if (speed < slowest || Clock::time < lastDustTime + reuseTime ||
        (place - lastDustPosition).IsShorterThan(reuseDistance))
        return;
    // Full strength from 7 m/s on, half at 3.5, and never below a quarter.
    dustVFX->Play(float(std::clamp(speed / 7, 0.25, 1.0)));
    lastDustTime = Clock::time;
    lastDustPosition = place;
}

Double3 WheelModule::LowestPoint() const {
    return wheel->transform.position() - wheel->parent()->transform.up() * radius;
}

// Saved variables

SavedValues WheelModule::Saved() {
    return {SavedWord("motorOn", motorOn), SavedWord("steerOn", steerOn), SavedWord("inverseMotor", inverseMotor),
            SavedWord("inverseSteer", inverseSteer)};
}

// Menu

void WheelModule::Draw(const std::vector<WheelModule*>& wheels, PartMenu& menu) {
    if (menu.type == PartMenu::Description) return;
    const auto drawFlag = [&](const std::string& text, bool WheelModule::*flag) {
        // The box shows this wheel's flag but sets that of all chosen wheels. The list is copied,
        // so that the callback doesn't depend on the caller's.
        const auto setAll = [wheels, flag](bool on) {
            for (WheelModule* one : wheels) one->*flag = on;
        };
        menu.DrawCheckbox({wheels.begin(), wheels.end()},
                          {.label = Label(text), .get = [this, flag] { return this->*flag; }, .set = setAll});
    };
    menu.DrawStat(
        Label(Loc::Torque()), [this] { return Units::FormatNumber(motorTorque, 0, false) + " Nm"; },
        HelpType::WheelPower);
    menu.DrawSpace(10);
    drawFlag(Loc::Wheel_Motor(), &WheelModule::motorOn);
    drawFlag(Loc::Turning(), &WheelModule::steerOn);
    menu.DrawSpace(10);
    drawFlag(Loc::Invert_Motor_Direction(), &WheelModule::inverseMotor);
    drawFlag(Loc::Invert_Turn_Direction(), &WheelModule::inverseSteer);
}
