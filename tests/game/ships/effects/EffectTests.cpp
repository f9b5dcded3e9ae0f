// Effects in the flight world: they stay where they were, end by themselves and leave nothing behind.
#include "game/ships/effects/EffectManager.h"

#include "engine/graphics/Light.h"
#include "game/ships/effects/EffectWorld.h"
#include "game/ships/effects/ExplosionManager.h"
#include "game/ships/effects/FlameTrenchSmoke.h"
#include "game/ships/effects/ParticleEffect.h"
#include "game/ships/effects/VelocityAlignedEffect.h"
#include "game/ships/effects/flames/EngineClusterEffect.h"
#include "game/ships/effects/flames/EngineEffects.h"
#include "game/ships/effects/flames/FireLamps.h"
#include "game/ships/effects/flames/FlameGroundEffect.h"
#include "game/ships/effects/flames/WaterBlastEffect.h"
#include "game/ships/parts/engines/BoosterModule.h"
#include "game/ships/parts/engines/EngineModule.h"
#include "game/ships/players/DestroyReason.h"
#include "tests/game/ships/HandBuilt.h"
#include "tests/game/ships/aero/SeaWorld.h"

namespace {
// Adds the effect manager and the explosion manager to a test world, both on one object. There is
// no air unless a test asks for it.
struct EffectsWorld : TestWorld {
    explicit EffectsWorld(bool withAir = false) : TestWorld(withAir) {
        EffectManager::AddTo(scene).object().Add<ExplosionManager>();
    }
};

// Counts living particles of the systems whose object has this name, or of all systems when the
// name is empty.
std::size_t Flying(const std::string& name = "") {
    std::size_t count = 0;
    for (ParticleSystem* system : ParticleSystem::All())
        if (name.empty() || system->object().name == name) count += system->particles().size();
    return count;
}
}

TEST(Effects, AThousandLeaveNoObjectBehind) {
    EffectsWorld world;
    world.Fly(0.1);
    // Counted after a first step, so that what the world itself sets up is part of the baseline.
    const int before = world.scene.rootCount();
    for (int i = 0; i < 1000; ++i) EffectManager::PlayPartTerrainBump({0, 0, double(i % 7)}, Double3::up, 1, 10);
    world.Fly(0.1);
    // Makes sure that the bumps emitted something; otherwise the unchanged count below would prove
    // nothing.
    EXPECT_GT(Flying(), 0u);
    VfxInstance::Clear();
    world.Fly(0.1);
    EXPECT_EQ(world.scene.rootCount(), before);

    // The second round does without Clear: the effect has to end and remove its object by itself.
    EffectManager::PlayPartTerrainBump({}, Double3::up, 1, 10);
    world.Fly(9);  // longer than it lasts
    EXPECT_EQ(world.scene.rootCount(), before);
}

TEST(Effects, StayInTheirPlaceWhenTheSceneCeasesToTurnWithTheGround) {
    EffectsWorld world(true);
    world.Fly(0.05);
    Planet& earth = world.earth();
    const Location before{4321, &earth, true, world.padPosition() + Double3(700, 300, -6000), {}};
    WorldView::main->SetViewLocation(before);
    ParticleSystem& smoke = world.scene.Add("Smoke").Add<ParticleSystem>();
    smoke.speed = {0, 30};
    smoke.size = 1;
    smoke.Emit(50);
    // Carries a particle from the scene to the planet and then into the frame that does not turn.
    // Only there can places be compared, since both the origin and the frame of the scene change
    // in between.
    const auto inSpace = [&](const Particle& one) {
        const Location& view = WorldView::main->viewLocation;
        return Location{view.time, &earth, view.surfaceRelative, WorldView::ToPlanet_Pos(one.position),
                        WorldView::ToPlanet_Vel(one.velocity)}
            .ToTargetRelative(false);
    };
    // Must be taken before the view changes, because inSpace reads the current view whenever it is
    // called.
    std::vector<Location> places;
    for (const Particle& one : smoke.particles()) places.push_back(inSpace(one));

    const Location after = before.ToTargetRelative(false);
    WorldView::main->SetViewLocation(after);  // the origin jumps, and hears of it from the next frame on
    // Converts the particles from the old frame to the new one. Without it they would keep
    // positions and velocities that belong to the turning frame.
    EffectWorld::TurnIntoFrame(before, after);
    for (std::size_t i = 0; i < places.size(); ++i) {
        const Location now = inSpace(smoke.particles()[i]);
        EXPECT_LT(Double3::Distance(now.pos, places[i].pos), 0.01);
        EXPECT_LT(Double3::Distance(now.vel, places[i].vel), 0.001);
    }
}

TEST(Effects, SmokeOfABoosterStaysWhenItIsGoneAndVanishesInTimewarp) {
    EffectsWorld world(true);
    Rocket& rocket = world.Launch(HandBuilt("Booster"));
    auto* booster = rocket.GetModules<BoosterModule>().front();
    booster->SetBoosterOn(true);
    world.Fly(2);
    // Counted while the booster burns; half a second after the part is gone there must be at least
    // as many.
    const std::size_t smoke = Flying("Booster_Smoke");
    EXPECT_GT(smoke, 60u);
    // Destroyed without its own effect, so no explosion is mixed into the scene.
    rocket.jointGroup.parts.front()->DestroyPart(DestroyReason::Intentional, {.playEffect = false});
    world.Fly(0.5);
    EXPECT_GE(Flying("Booster_Smoke"), smoke);
    TimewarpManager::main->realtimePhysics = false;
    world.Fly(0.1);
    // No name is given here: in timewarp nothing at all may be left, whatever it came from.
    EXPECT_EQ(Flying(), 0u);
}

// Runs the same scene with and without air. Smoke and gas must appear exactly when there is air,
// while the sparks are expected both times and so prove that the effect was played in the vacuum
// too.
TEST(Effects, CloudsNeedAir) {
    for (const bool withAir : {true, false}) {
        SCOPED_TRACE(withAir);
        EffectsWorld world(withAir);
        Rocket& rocket = world.Launch(HandBuilt("Booster"));
        rocket.GetModules<BoosterModule>().front()->SetBoosterOn(true);
        world.Fly(0.2);
        ParticleEffect& joint = world.scene.Add("joint").Add<ParticleEffect>();
        joint.effect = "detach_VFX";
        joint.Play(nullptr, 0.5f, {}, NoRotation(), {}, 1);
        world.Fly(0.1);
        EXPECT_EQ(Flying("Booster_Smoke") > 0, withAir);
        EXPECT_EQ(Flying("Separation_Gas") > 0, withAir);
        EXPECT_GT(Flying("Separation_Sparks"), 0u);
    }
}

TEST(Effects, NozzlesStayHotAfterLoadingAndCoolSlowly) {
    EffectsWorld world;
    Rocket& rocket = world.Launch(HandBuilt("Main_Engine"));
    EngineEffects& effects = rocket.GetModules<EngineModule>().front()->effects;
    // Set before Initialize, as a loaded value would be; Initialize must leave it alone.
    effects.heatGlow = 0.5f;
    effects.Initialize();
    EXPECT_EQ(effects.heatGlow, 0.5f);
    // Without throttle the glow loses 0.1 over the 20 given as the last argument. The next call
    // gives 50 at half throttle, and the glow has to stop at 0.5.
    effects.UpdateEffects(nullptr, 0, 0, 20);
    EXPECT_FLOAT_EQ(effects.heatGlow, 0.4f);
    effects.UpdateEffects(nullptr, 0.5f, 0, 50);
    EXPECT_FLOAT_EQ(effects.heatGlow, 0.5f) << "no hotter than the throttle";
    effects.ResetEffects();
    EXPECT_EQ(effects.heatGlow, 0);
}

TEST(Effects, DustIsStirredOnlyByWhatReachesTheGround) {
    EffectsWorld world;
    Rocket& rocket = world.Launch(HandBuilt("Main_Engine"));
    FlameModule& flame = *rocket.GetModules<EngineModule>().front()->effects.flames.front();
    const auto dustAt = [&](double height) {
        // Stretches the pad's position from the centre of the planet, which moves the rocket
        // straight up from the pad. The flame is then updated by hand, so no physics step moves
        // the rocket away again.
        rocket.rb->transform().SetPosition(WorldView::FromPlanet_Pos(world.padPosition() * (1 + height / 318550)));
        flame.RunUpdate(rocket.location.get(), 1, 0);
        // Summed over the systems of this name, so the result is 0 both when none exists and when
        // those that do are idle.
        float rate = 0;
        for (const ParticleSystem* system : ParticleSystem::All())
            if (system->object().name == "Ground_Dust") rate += system->rate;
        return rate;
    };
    // Low, high and low again at the same full throttle, so height alone must stop the dust and
    // start it again.
    EXPECT_EQ(dustAt(20), 60);
    EXPECT_EQ(dustAt(70), 0) << "though the throttle stayed as it was";
    EXPECT_EQ(dustAt(20), 60);
    flame.Clear();
    // Clear must keep the ground effect. If it were gone, the 1 would be compared with 0 and fail
    // the test.
    EXPECT_EQ(flame.groundEffect ? dustAt(70) : 1, 0);
}

TEST(Effects, TheSeaRoarsOnlyBelowAnEngine) {
    SeaWorld world;
    Rocket& rocket = world.Launch(HandBuilt("Main_Engine"));
    world.Fly(0.05);
    FlameModule& flame = *rocket.GetModules<EngineModule>().front()->effects.flames.front();
    const Double3 up = rocket.location->pos.normalized();
    WaterBlastEffect& blast = WaterBlastEffect::MakeFor(flame);
    // Puts the nozzle at this height above the planet's radius and points it straight down,
    // without moving the rocket itself.
    const auto isOnAt = [&](double height, float throttle) {
        const Double3 nozzle = WorldView::FromPlanet_Pos(up * (world.earth().radius + height));
        blast.RunUpdate(*rocket.location, throttle, nozzle, -up);
        return blast.IsOn();
    };
    EXPECT_TRUE(isOnAt(30, 1));
    EXPECT_FALSE(isOnAt(60, 1));
    EXPECT_TRUE(isOnAt(30, 0.5f)) << "it begins again";
    EXPECT_FALSE(isOnAt(30, 0));
    // Turned on once more, so that Clear has something to end.
    isOnAt(30, 1);
    blast.Clear();
    EXPECT_FALSE(blast.IsOn());
}

TEST(Effects, ExplosionsKeepTheirPlaceForEightSeconds) {
    EffectsWorld world;
    ExplosionManager::CreateExplosionLocalPos({10, 20, 30}, 2);
    ASSERT_EQ(ExplosionManager::main->activeEffects.size(), 1u);
    // A Ref can still be asked after its object is destroyed, which the checks below rely on.
    const Ref<SceneObject> shown = ExplosionManager::main->activeEffects.front()->effectObject;
    // The origin moves by 2000 along x, so an explosion that stays in its place must move from 10
    // to -1990 in the scene.
    WorldView::main->positionOffset += Double3(2000, 0, 0);
    ExplosionManager::UpdateEffectPositions();
    EXPECT_LT(Double3::Distance(shown->transform.position(), {-1990, 20, 30}), 1e-6);
    // 7.9 s and then 0.2 s more: the object must outlast the first and be gone after 8.1 s.
    world.Fly(7.9);
    EXPECT_TRUE(shown);
    world.Fly(0.2);
    EXPECT_FALSE(shown);
    ExplosionManager::CreateExplosionLocalPos({}, 1);
    // The list must be empty at once, without a frame in between.
    ExplosionManager::DestroyAllEffects();
    EXPECT_TRUE(ExplosionManager::main->activeEffects.empty());
}

TEST(Effects, AClusterBurnsInTheMiddleOfItsEngines) {
    EffectsWorld world;
    EngineClusterEffect& cluster = world.scene.Add("Cluster").Add<EngineClusterEffect>();
    // Uneven on purpose: the middle between the outer two is (-3 + 5) / 2 = 1, whereas the mean of
    // the three would be about 0.67.
    for (const double x : {-3.0, 0.0, 5.0}) {
        SceneObject& flame = world.scene.Add("Flame");
        flame.transform.SetPosition({x, 0, 0});
        cluster.flames.emplace_back(flame.Add<FlameModule>());
    }
    cluster.clusterEffect = world.scene.Add("Together").Add<FlameModule>();
    cluster.Set(1, 0);
    EXPECT_EQ(cluster.clusterEffect->throttle(), 1);
    EXPECT_NEAR(cluster.clusterEffect->transform().position().x, 1, 1e-9);
    EXPECT_NEAR(cluster.clusterEffect->transform().scale().x, 9, 1e-9);  // 8 m, and half a nozzle on either side
}

TEST(Effects, WhatStreamsPastAShipFacesTheWayBack) {
    EffectsWorld world;
    Rocket& rocket = world.Launch(HandBuilt("Capsule"));
    // Flies along x, so the effect must look towards -x.
    rocket.rb->SetVelocity({100, 0, 0});
    VelocityAlignedEffect& fire =
        rocket.jointGroup.parts.front()->object().Add<VelocityAlignedEffect>([](VelocityAlignedEffect& effect) {
            effect.effect = "groundEffect";  // loops: stays
        });
    fire.SetEffectValue(0.5f);
    ASSERT_TRUE(fire.currentInstance);
    EXPECT_TRUE(fire.currentInstance->IsPlaying());
    EXPECT_NEAR(fire.currentInstance->transform().forward().x, -1, 1e-6);
    // At zero the instance stops playing but stays, so the pointer can still be used.
    fire.SetEffectValue(0);
    EXPECT_FALSE(fire.currentInstance->IsPlaying());
}

TEST(Effects, FiresNearEachOtherShareALamp) {
    EffectsWorld world;
    std::vector<SceneObject*> fires;
    for (int i = 0; i < 40; ++i) {
        SceneObject& fire = *fires.emplace_back(&world.scene.Add("Fire"));
        // Two groups: the first 20 fires lie between 0 and 1.9, the others between 402 and 403.9.
        // Each group is close enough for one lamp, and they are too far apart to share.
        fire.transform.SetPosition({i < 20 ? i * 0.1 : 400 + i * 0.1, 0, 0});
        FireLamps::Shine(fire.Add<FlameModule>(), fire.transform.position(), {1, 0.5f, 0.2f}, 1, 50);
    }
    const auto lamps = [] { return int(Light::All().size()); };
    world.Fly(0.05);
    EXPECT_EQ(lamps(), 2);
    for (SceneObject* fire : fires) fire->Destroy();
    world.Fly(0.05);
    EXPECT_EQ(lamps(), 0);
}

TEST(Effects, TheTrenchSmokesFromACountedThrustOfTenOn) {
    EffectsWorld world;
    FlameTrenchSmoke& trench = world.scene.Add("Trench").Add<FlameTrenchSmoke>();
    // Written as 0.4 for six frames of a sixtieth of a second. The single frame of 0.1 s used
    // below lasts as long as those six, hence the factor 0.4 in the expected number.
    trench.emission = 0.4f / 6;
    trench.flameTrenchPosition = world.scene.Add("Floor");
    trench.flameTrenchPosition->transform.SetPose(WorldView::FromPlanet_Pos(world.padPosition()),
                                                  FromEuler({270, 0, 0}));
    trench.flameTrenchSize_X = trench.flameTrenchSize_Z = 8;
    ParticleSystem& smoke = world.scene.Add("Smoke").Add<ParticleSystem>();
    // The particles neither move on nor die by themselves, so their number is what the trench
    // emitted.
    smoke.advancesItself = false;
    smoke.lifetime = 100;
    trench.smokeParticles = {smoke};
    Rocket& rocket = world.Launch(HandBuilt("Heavy_Engine"));
    EngineModule& engine = *rocket.GetModules<EngineModule>().front();
    engine.RunFixedUpdate(1, 0);
    const auto smokeFrom = [&](float thrust) {
        // Thrust and switches are set by hand before each frame, and old smoke is cleared, so
        // every result belongs to one thrust alone.
        engine.thrust = thrust;
        engine.isOn = engine.engineOn = true;
        smoke.Clear();
        Clock::frameStep = 0.1;  // as much in one slow frame as in six fast ones
        trench.OnFrame();
        return double(smoke.particles().size());
    };
    // 18 yields nothing and 22 does, so the counted thrust passes its limit somewhere between
    // them.
    EXPECT_EQ(smokeFrom(18), 0);
    EXPECT_NEAR(smokeFrom(22), 211 * 0.4, 2);
    // Shifted by 9, more than the trench's size of 8. Even a huge thrust must then give no smoke.
    rocket.rb->transform().SetPosition(rocket.rb->transform().position() + Double3(9, 0, 0));
    EXPECT_EQ(smokeFrom(1000), 0) << "beside the trench";
}
