/*
 * Gives the yard's pads a trench floor and two smoke systems, then lets these emit by the thrust
 * that reaches the floor. In each frame of real time CountThrust walks the running engines and
 * boosters of rockets in physics mode, CountExhaust follows their jets to the plane of the floor,
 * and OnFrame turns the sum into a number of particles. The systems have no rate of their own, so
 * without enough thrust nothing new wells up.
 */
#include "game/ships/effects/FlameTrenchSmoke.h"

#include <cmath>

#include "engine/frame/Clock.h"
#include "engine/scene/SceneObject.h"
#include "engine/shapes/Shape.h"
#include "game/ships/effects/EffectRecords.h"
#include "game/ships/effects/EffectWorld.h"
#include "game/ships/parts/engines/BoosterModule.h"
#include "game/ships/parts/engines/EngineModule.h"
#include "game/ships/players/WorldSimulation.h"
#include "game/ships/rockets/Rocket.h"
#include "game/space/time/WorldClock.h"

COMPONENT(FlameTrenchSmoke)

namespace {
constexpr float farthest = 60;                       // metres between a nozzle and the floor
constexpr float leastThrust = 10, moreThrust = 200;  // tonnes: from the least on, there is this much more

// In units of the pad's model
const Double3 trenchFloor(0, 0.2, 0), trenchMouth(46, 3, 0), grate(0, 8.6, 0);
constexpr float halfX = 9, halfZ = 8;

ParticleSystem& AddSmoke(SceneObject& pad, const char* name, const Double3& place, const Rotation& turn) {
    SceneObject& smoke = pad.AddChild(name);
    smoke.transform.SetLocalPose(place, turn);
    // Undoes the pad's scale, taken as equal on its axes, so that the smoke keeps scale 1 in the
    // world.
    smoke.transform.SetLocalScale(Double3::one / pad.transform.scale().x);
    ParticleSystem& made = smoke.Add<ParticleSystem>();
    made.advancesItself = !EffectWorld::main;
    if (const SystemRecord* record = EffectRecords::System(name)) record->SetUp(made);
    made.rate = 0;  // only when asked to
    return made;
}
}

void FlameTrenchSmoke::AddToPads(SceneObject& site) {
    const EffectRecord* record = EffectRecords::Effect("FlameTrenchSmoke");
    SceneObject* yard = site.FindChild("Yard");
    if (!record || !yard) return;
    for (const ShapeMark& mark : Shapes::Get("Yard").marks) {
        if (mark.kit != "pad") continue;
        SceneObject& pad = yard->AddChild("Flame Trench");
        pad.transform.SetLocalPosition(FromGlm(glm::dvec3(mark.place[3])));
        FlameTrenchSmoke& smoke = pad.Add<FlameTrenchSmoke>();
        smoke.emission = record->emission;
        smoke.flameTrenchPosition = pad.AddChild("Floor");
        smoke.flameTrenchPosition->transform.SetLocalPosition(trenchFloor);
        const float unit = float(pad.transform.scale().x);
        smoke.flameTrenchSize_X = halfX * unit;
        smoke.flameTrenchSize_Z = halfZ * unit;
        // The first system is turned so that its up axis points along the pad's x, towards the
        // mouth; the second stays upright over the grate.
        smoke.smokeParticles = {AddSmoke(pad, "Trench_Smoke", trenchMouth, FromTo(Double3::up, Double3::right)),
                                AddSmoke(pad, "Pad_Smoke", grate, NoRotation())};
    }
}

void FlameTrenchSmoke::OnFrame() {
    // CountThrust uses the simulation without asking for it, so this test must come first.
    if (!WorldSimulation::main || !WorldClock::IsRealtime()) return;
    const float thrust = CountThrust();
    if (thrust < leastThrust) return;
    // 1 at 60 frames a second, 2 at 30, so the smoke does not depend on the frame rate.
    const float frames = float(Clock::frameStep * 60);
    for (const Ref<ParticleSystem>& smoke : smokeParticles) {
        // Whole particles go out and the fraction is handed on, first to the other system, then to
        // the next frame. With 2.6 wanted for each, the first emits 2 and leaves 0.6; the second
        // has 3.2, emits 3 and leaves 0.2.
        const float wanted = (thrust + moreThrust) * emission * frames + emissionCarry;
        const int count = int(wanted);
        emissionCarry = wanted - float(count);
        smoke->Emit(count);
    }
}

float FlameTrenchSmoke::CountThrust() const {
    float total = 0;
    for (Rocket* rocket : WorldSimulation::main->rockets()) {
        if (!rocket->PhysicsMode()) continue;
        for (const EngineModule* engine : rocket->GetModules<EngineModule>())
            if (engine->isOn) total += CountExhaust(engine->thrust * engine->CurrentThrottle(), engine->transform());
        for (const BoosterModule* booster : rocket->GetModules<BoosterModule>())
            if (booster->boosterOn) total += CountExhaust(booster->thrust, booster->transform());
    }
    return total;
}

// What blows into the trench counts half, and less from high above.
float FlameTrenchSmoke::CountExhaust(float thrust, const Transform& nozzle) const {
    const Transform& floor = flameTrenchPosition->transform;
    const Double3 exhaust = -nozzle.up();
    const double down = Double3::Dot(exhaust, floor.up());
    // A jet along the floor never meets it, and the division below would have nothing to divide
    // by.
    if (std::abs(down) < 1e-6) return 0;
    const double way = Double3::Dot(floor.position() - nozzle.position(), floor.up()) / down;
    // Below 0 the floor lies behind the nozzle.
    if (way < 0 || way > farthest) return 0;
    const Double3 met = floor.DirectionToLocal(nozzle.position() + exhaust * way - floor.position());
    const bool inside = std::abs(met.x) < flameTrenchSize_X && std::abs(met.z) < flameTrenchSize_Z;
    // 100 tonnes from 30 metres away count 100 * 0.5 * (1 - 30 / 60) = 25.
    return inside ? thrust * 0.5f * (1 - float(way) / farthest) : 0;
}
