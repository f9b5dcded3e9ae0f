/*
 * Brings ships down through the air and checks what survives, how hot the parts get and which of
 * them count as exposed. FlyHome steps a FireWorld frame by frame and condenses the descent into a
 * Return, which the capsule and parachute tests judge. The pause test drives such a world itself,
 * because it has to stop the clock halfway. The last test leaves the heating aside and compares
 * the renderer's answer about exposed parts with rays cast through the physics scene.
 */
#include <random>
#include <set>

#include "game/ships/aero/reentry/ReentryColliders.h"
#include "game/ships/aero/reentry/ReentryManager.h"
#include "tests/game/ships/HandBuilt.h"
#include "tests/game/ships/Tower.h"
#include "tests/game/ships/aero/FireWorld.h"

namespace {
struct Return {
    bool survived;
    float hottest;
};

// Survival means getting below 8 km with the full number of parts. One lost part ends the flight
// as a failure, and so does reaching neither end in time. The limit is 4000 frames at 20 a second
// and 24000 at 120, so that each rate gets the same 200 seconds.
Return FlyHome(const BuildSave& ship, double framesPerSecond, double speed = 1720, double lowest = 5000) {
    FireWorld world;
    Ref<Rocket> rocket = world.ComeHome(ship, speed, lowest);
    const std::size_t parts = rocket->jointGroup.parts.size();
    float hottest = 0;
    for (int frame = 0; frame < 200 * framesPerSecond; ++frame) {
        world.Burn(framesPerSecond);
        // The Ref is tested first because it turns empty when the rocket is destroyed.
        // Temperatures are read only after this check, so the hottest value of a lost ship is that
        // of its last whole frame.
        if (!rocket || rocket->jointGroup.parts.size() < parts) return {false, hottest};
        for (const Part* part : rocket->jointGroup.parts) hottest = std::max(hottest, part->temperature);
        if (rocket->location->Height() < 8000) return {true, hottest};
    }
    return {false, hottest};
}
}

TEST(Reentry, ACapsuleNeedsItsShield) {
    const BuildSave shielded = FireWorld::Capsule(true), bare = FireWorld::Capsule(false);
    const Return with = FlyHome(shielded, 20), often = FlyHome(shielded, 120), without = FlyHome(bare, 20);
    EXPECT_TRUE(with.survived);
    EXPECT_GT(with.hottest, 1500);
    // The same flight with six times as many frames may differ by 2 percent, which is 40 degrees
    // at a peak of 2000.
    EXPECT_NEAR(often.hottest, with.hottest, with.hottest * 0.02) << "heat must not follow the frame rate";
    EXPECT_FALSE(without.survived);
    // Makes sure that the bare capsule had really become hot, so that a loss for some other reason
    // early on does not pass.
    EXPECT_GT(without.hottest, 1000);
}

TEST(Reentry, FromMarsTheShieldHoldsOnEachUsualAim) {
    for (const double speed : {2480, 2600})  // with and against the Earth's turn
        for (const double lowest : {14e3, 6e3, -20e3}) {
            const Return flight = FlyHome(FireWorld::Capsule(true), 20, speed, lowest);
            EXPECT_TRUE(flight.survived) << speed << " m/s, " << lowest << " m, " << flight.hottest << " degrees";
        }
}

// They stand out beyond the shield's rim.
TEST(Reentry, SideParachutesHoldEvenLowOnACapsule) {
    HandBuilt ship = FireWorld::Capsule(true);
    for (const int side : {1, -1}) {
        // The second parachute mirrors the first: x changes its sign and a half turn makes it face
        // outwards on its own side.
        ship.Add("Side_Parachute", {side * 1.168f, 0.55f, 0}, {0, "", "N:0"}, {0, side > 0 ? 0 : 180, 13.39f});
    }
    for (const double speed : {1720, 2480})  // from a low orbit and from Mars
        EXPECT_TRUE(FlyHome(ship, 20, speed).survived) << speed << " m/s";
}

TEST(Reentry, APauseKeepsTheHeat) {
    FireWorld world;
    Rocket& rocket = world.ComeHome(FireWorld::Capsule(true));
    const Part& shield = *rocket.jointGroup.parts[1];
    // Written as a negation, the condition also goes on while the temperature is not a number,
    // which "<= 500" would not. The cap on frames ends the loop if the shield never heats up, and
    // the ASSERT then reports it.
    for (int frame = 0; frame < 20000 && !(shield.temperature > 500); ++frame) world.Burn(20);
    ASSERT_GT(shield.temperature, 500);
    EXPECT_EQ(ReentryManager::CountExposedParts(rocket), 1);
    const float before = shield.temperature;
    Clock::timeScale = 0;
    // Each of these frames stands for a whole second, so any heating or cooling that ignored the
    // time scale would show. That is why the comparison after it is exact.
    for (int frame = 0; frame < 600; ++frame) world.Burn(1);
    EXPECT_EQ(shield.temperature, before);
    // The scale is static, and the last check needs time to run again.
    Clock::timeScale = 1;
    world.Burn(20);
    EXPECT_GT(shield.temperature, before);
}

// The air holds it back more than the ship behind it.
TEST(Reentry, WhatCameOffBurstsOnWhoFallsAndBreaksAsEverywhereWhereNoAirFlows) {
    const struct {
        const char* name;
        double speed;
        bool isSpared;
    } cases[] = {{"in the flames", 1600, true}, {"below them", 200, true}, {"as fast as the air", 110, false}};
    for (const auto& [name, speed, isSpared] : cases) {
        SCOPED_TRACE(name);
        TestWorld world(true);
        const auto fly = [&](const char* part, double ahead, double speed) -> Rocket& {
            Rocket& rocket = world.Launch(HandBuilt(part));
            rocket.physics->SwitchState(PhysicsLoadState::Unloaded);
            // The craft is moved from the pad to 18 km up on the x axis and flies along z, so
            // "ahead" is a distance along its path.
            rocket.physics->SetLocationAndState(
                {0, &world.earth(), false, {world.earth().radius + 18000, 0, ahead}, {0, 0, speed}}, {}, {},
                PhysicsLoadState::Loaded_Rails);
            return rocket;
        };
        // It starts 2 m in front and 20 m/s slower. Without any air the probe would reach it after
        // about 0.1 s, well within the second that is flown.
        fly("Separator", 2, speed - 20);
        const Ref<Rocket> probe = fly("Probe_Core", 0, speed);
        world.Fly(1);
        EXPECT_EQ(bool(probe), isSpared);
        // One rocket left, with the probe alive, means that the separator is gone. If the probe is
        // not spared, both must have broken.
        EXPECT_EQ(WorldSimulation::main->rockets().size(), isSpared ? 1u : 0u);
    }
}

// Seen from upstream, the atlas shows the parts that straight lines from there meet first.
TEST(Reentry, TheWindMeetsWhatRaysFromUpstreamFind) {
    FireWorld world;
    std::mt19937 random(3);
    std::normal_distribution<float> any;
    int found = 0, missed = 0;
    for (const int parts : {2, 20, 100}) {
        Rocket& rocket = world.Launch(Tower(parts));
        world.Fly(0.05);
        for (int flows = 0; flows < 15; ++flows) {
            std::vector<ObjectData> ships(1);
            ObjectData& ship = ships.front();
            ship.player = &rocket;
            ship.reentryOpacity = 1;
            // Three normally distributed numbers, normalised, give directions spread evenly over
            // the sphere. The fixed seed makes them the same in each run.
            ship.airstreamDirection = Normalized(Vector3(any(random), any(random), any(random)));
            for (Part* part : rocket.jointGroup.parts)
                for (const ReentryCollider& shape : part->reentryCollider->meshes)
                    ship.colliders.push_back({part, &shape});
            AeroTextureRenderer renderer(1024);
            const auto numbers = renderer.Capture(ships, AeroManager::RunPacker(ships, 0), {0, 0});
            std::set<const Part*> seen;
            renderer.FindExposedParts(numbers.size(), world.scene, [&](const std::vector<int>& answer) {
                // Slot i of the answer belongs to numbers[i], and parts are counted from 1.
                for (std::size_t i = 1; i < answer.size(); ++i)
                    if (answer[i]) seen.insert(numbers[i].get());
            });
            // The answer comes through the callback, so it has to be fetched before "seen" is
            // compared.
            ReadBack::Finish();

            std::set<const Part*> met;
            const Double3 ahead(ship.airstreamDirection), middle = rocket.rb->centreOfMass();
            const Rotation across = FromTo(Double3::forward, ahead);
            for (double x = -1; x < 1; x += 1 / 32.0)
                for (double y = -1; y < 1; y += 1 / 32.0) {
                    // A grid of 64 by 64 rays, spaced by 1/32 of the rocket's radius, is turned to
                    // face the flow. Each starts two radii upstream of the centre of mass and is
                    // four radii long, so it ends two radii behind it.
                    const Double3 from = middle + across * (Double3{x, y, 2} * double(rocket.radius));
                    const auto hit = Physics::FirstRayHit(from, -ahead, 4 * rocket.radius);
                    const Part* part = hit ? hit->collider->object().GetAbove<Part>() : nullptr;
                    if (part) met.insert(part);
                }
            // Counted in one direction only: a part that the renderer shows but no ray meets is no
            // error, since a thin part can slip between the rays.
            for (const Part* part : met) ++(seen.contains(part) ? found : missed);
        }
        // The rays hit whatever stands in the scene, so this tower must be gone before the next
        // one is launched.
        rocket.object().DestroyNow();
    }
    EXPECT_GT(found, 500);
    // Whole-number division: 560 parts found allow 5 missed.
    EXPECT_LE(missed, found / 100);
}
