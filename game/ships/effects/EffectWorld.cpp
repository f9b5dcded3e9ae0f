/*
 * Advances the particles and effects of the scene after each physics step, and carries them along
 * when the world's origin, velocity or frame changes. OnStart listens for the offsets and starts
 * the task that calls Step. Step sets the shared air first, as FindFloors takes its up from it and
 * the particles are advanced after it. Systems that advance themselves are left out of stepping,
 * clearing and the search for floors, but they are moved with the others.
 */
#include "game/ships/effects/EffectWorld.h"

#include <glm/gtc/quaternion.hpp>

#include "engine/frame/Clock.h"
#include "engine/graphics/Graphics.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/SceneObject.h"
#include "game/ships/effects/EffectRecords.h"
#include "game/ships/effects/VfxInstance.h"
#include "game/ships/rockets/Rocket.h"
#include "game/space/environment/light/GroundLUT.h"
#include "game/space/environment/site/SiteOutline.h"
#include "game/space/planets/Planet.h"
#include "game/space/planets/Planetarium.h"
#include "game/space/time/WorldClock.h"
#include "game/space/world/WorldView.h"

COMPONENT(EffectWorld)

namespace {
constexpr int stepsPerFloor = 10;
constexpr double highestFloor = 300;  // metres above the ground from where smoke can still reach it
constexpr double above = 1;           // metres: whoever stands on the ground looks for it from there

Vector3 KnownColour(const std::string& ground) {
    const auto& colours = EffectRecords::Main().groundColours;
    const auto found = colours.find(ground);
    // Without a colour of its own the ground is a plain grey.
    return found != colours.end() ? found->second : Vector3(0.4f);
}

// Landing zones, runways and roads lie so flat that the ground below them is hit.
bool IsPaved(const Double3& point) {
    if (!WorldView::main || !Planetarium::main) return false;
    const Double3 place = WorldView::ToPlanet_Pos(point);
    return WorldView::main->viewLocation.planet == Planetarium::main->originPlanet && place.z < 0 &&
           SiteOutline::Get().Covers(place);
}
}

// The air is static and would outlast this scene.
EffectWorld::~EffectWorld() { ParticleSystem::air = {}; }

void EffectWorld::OnStart() {
    // The task isn't started without a WorldView, so the steps it makes can rely on one being
    // there.
    if (!WorldView::main) return;
    WorldView::main->onPositionOffset.Add(this, [](const Double3& way) { Shift(way); });
    WorldView::main->onVelocityOffset.Add(this, [](const Double3& change) {
        // Only the velocity changes here; places and directions stay.
        ParticleSystem::MoveAll({}, NoRotation(), change);
        VfxInstance::MoveAll({}, NoRotation(), change, {});
    });
    Start(StepWithBodies());
}

void EffectWorld::Shift(const Double3& way) {
    ParticleSystem::MoveAll(way);
    VfxInstance::MoveAll(way, NoRotation(), {}, {});
}

void EffectWorld::TurnIntoFrame(const Location& oldView, const Location& newView) {
    const bool from = oldView.surfaceRelative, to = newView.surfaceRelative;
    const Planet& planet = *newView.planet;
    const double time = newView.time;
    const auto turned = [&](const Double3& way) { return planet.ToTargetRelative_Pos(from, to, way, time); };
    // The turned unit vectors are the columns of the matrix, which makes it the rotation from the
    // old axes to the new.
    const glm::dmat3 axes(ToGlm(turned(Double3::right)), ToGlm(turned(Double3::up)), ToGlm(turned(Double3::forward)));
    const Rotation turn = glm::quat_cast(axes);

    // What something at rest gains at a place of the new frame
    const Double3 origin = WorldView::main->positionOffset;
    const auto gain = [&](const Double3& place) {
        // The place is given in the new axes, but the conversion wants it in the old ones, so it
        // is turned back first.
        return planet.ToTargetRelative_Vel(from, to, {}, Inverse(turn) * (origin + place), time);
    };
    // A lever this long keeps the differences well above rounding; dividing by it gives the gain
    // for one metre.
    constexpr double lever = 1000;
    const Double3 speed = gain({}), x = (gain({lever, 0, 0}) - speed) / lever,
                  y = (gain({0, lever, 0}) - speed) / lever;
    // Speed at a place is that of the origin plus spin cross place, so the gains along x and y
    // hold all three components. A spin of 0.001 about z gains 1 m/s along y at 1000 m on x: x.y
    // is 0.001. The shift is there because the turn is about the planet's centre: turn * (origin +
    // p) - origin equals turn * p + shift.
    const Double3 spin(y.z, -x.z, x.y), shift = turn * origin - origin;
    ParticleSystem::MoveAll(shift, turn, speed, spin);
    VfxInstance::MoveAll(shift, turn, speed, spin);
}

void EffectWorld::Clear() {
    for (ParticleSystem* system : ParticleSystem::All())
        if (!system->advancesItself) system->Clear();
}

ParticleAir EffectWorld::AirAt(const Location& view) {
    const Planet& planet = *view.planet;
    // Speed against the air, reversed, is the wind that blows past something at rest in the view.
    const Double3 wind = AirflowData::GetAirRelativeVelocity(view, {}) * -1;
    return {planet.GetAirDensity(view.pos), planet.GetGravity(view.pos), WorldView::FromPlanet_Vel(wind)};
}

// When the bodies have moved: fire stands where its nozzle is.
Task<> EffectWorld::StepWithBodies() {
    for (;;) {
        co_await NextPhysicsStep();
        Step(Clock::stepLength);
    }
}

void EffectWorld::Step(double seconds) {
    if (!WorldClock::IsRealtime()) return Clear();  // what flies now would hang here hours later, as fresh as before
    if (!WorldView::main->viewLocation.planet) return;  // the flight has not begun
    ParticleSystem::air = AirAt(WorldView::main->viewLocation);
    // The count starts at 0, so the first step finds floors at once and then each tenth does. Rays
    // for every system in each step would cost far more.
    if (steps++ % stepsPerFloor == 0) FindFloors();
    // Goes through a copy, so that a system may come or go while another advances.
    for (ParticleSystem* system : std::vector(ParticleSystem::All()))
        if (!system->advancesItself) system->Advance(seconds);
    VfxInstance::StepAll(seconds);
    if (const auto cube = GroundLUT::GetTexture()) Graphics::globals.Set("_GroundLUT", TexturePointer(cube));
    Graphics::globals.Set("_PlainGround", KnownColour(WorldView::main->viewLocation.planet->name));
    Graphics::globals.Set("_WorldOffset", WorldView::main->positionOffset);
}

std::optional<Vector3> EffectWorld::ColourOf(const Ground& ground) {
    // Nothing means the ground has no single colour to give; paved and built ground takes that of
    // concrete.
    if (ground.isNatural) return {};
    return KnownColour("concrete");
}

void EffectWorld::FindFloors() {
    // One up for all systems, taken at the place of the view.
    const Double3 up = -ParticleSystem::air.gravity.normalized();
    for (ParticleSystem* system : ParticleSystem::All()) {
        if (system->advancesItself || !system->IsPlaying()) continue;
        // The ray starts 1 m above the system, so it reaches 299 m below it.
        const auto ground = FindGround(system->transform().position() + up * above, -up, highestFloor);
        if (ground) system->floor = {ground->point, ground->normal};
        else system->floor.reset();
    }
}

std::optional<EffectWorld::Ground> EffectWorld::FindGround(const Double3& from, const Double3& direction,
                                                           double length) {
    // A collider without a body counts as ground. Rockets are passed through, since the one that
    // makes the smoke is often in the way; another moving body ends the search with nothing.
    for (const RayHit& hit : Physics::RayHits(from, direction, length)) {
        if (!hit.collider->body())
            return Ground{hit.point, hit.normal,
                          hit.collider->object().layer == Layer::TerrainCollider && !IsPaved(hit.point)};
        if (!hit.collider->object().GetAbove<Rocket>(true)) return {};
    }
    return {};
}
