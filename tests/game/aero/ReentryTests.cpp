/*
 * Lets rockets fall into burning air and checks what heats up, what is lost, and which parts the
 * air meets. Two tests fly a capsule home from a computed orbit, step by step through Burn, and
 * watch the temperatures of its parts. The third holds rockets of several sizes into random winds
 * and compares the parts found by the graphics card with those found by physics rays. Answers from
 * the graphics card arrive through ReadBack, so it has to be finished before they are used.
 */
#include <random>
#include <set>

#include "engine/graphics/Graphics.h"
#include "engine/graphics/textures/ReadBack.h"
#include "engine/window/Window.h"
#include "game/aero/reentry/ReentryColliders.h"
#include "game/aero/reentry/ReentryManager.h"
#include "tests/game/world/Tower.h"

namespace {
// A world whose air burns: which parts it meets is found with the graphics card.
class FireWorld : public TestWorld {
public:
    FireWorld() : TestWorld(true) {
        Window::Open({.size = {64, 64}, .hidden = true});
        Graphics::Start();
        // A shared switch that outlives this world, so the destructor turns it on again for later
        // tests.
        Frame::drawing = false;
    }
    ~FireWorld() { Frame::drawing = true; }

    // From an orbit that dips 15 km into the air, tail first, where the air begins
    Rocket& ComeHome(bool withShield) {
        BuildSave save;
        save.parts.resize(withShield ? 2 : 1);
        save.parts[0].n = "Capsule", save.parts[0].p = {0, 0.25f, 0};
        save.nodes.resize(save.parts.size());
        if (withShield) {
            save.parts[1].n = "Heat_Shield";
            save.nodes[1] = BuildNodeSave{0, "N:1", "N:0"};
        }
        Rocket& rocket = Launch(save);
        rocket.jointGroup.parts[0]->mass += 0.55f;  // two people and a parachute
        Fly(0.1);
        // Lowest point a - 17500, which is 5000 above the ground, highest 40000. The start at
        // 19990 lies between them, as it must for the roots below.
        const double r = earth().radius + 19990, a = earth().radius + 22500, e = 17500 / a;
        // Speed on an orbit from its energy, with mass standing for the whole gravitational
        // parameter. Below, across is the part of it along the ground, and the rest points down.
        const double speed = std::sqrt(earth().mass * (2 / r - 1 / a));
        const double across = std::sqrt(earth().mass * a * (1 - e * e)) / r;
        const Double3 velocity{-std::sqrt(speed * speed - across * across), 0, across};
        rocket.physics->SwitchState(PhysicsLoadState::Unloaded);
        rocket.physics->SetLocationAndState({time.worldTime, &earth(), false, {r, 0, 0}, velocity},
                                            ToEuler(FromTo(Double3::up, -velocity)), {},
                                            PhysicsLoadState::Loaded_Rails);
        return rocket;
    }

    void Burn(double framesPerSecond) {
        Frame::Run(1 / framesPerSecond);
        ReentryManager::RunReentry(true);
        // Waits for the graphics card, so that the answer is in before the next frame and runs do
        // not depend on how fast the card is.
        ReadBack::Finish();
    }
};

struct Return {
    bool survived;
    float hottest;
};

Return FlyHome(bool withShield, double framesPerSecond) {
    FireWorld world;
    // Turns false once the rocket is destroyed, which the loop asks before it touches the rocket.
    Ref<Rocket> rocket = world.ComeHome(withShield);
    const std::size_t parts = rocket->jointGroup.parts.size();
    float hottest = 0;
    // 200 seconds of flight at either rate: 4000 frames at 20 a second, 24000 at 120.
    for (int frame = 0; frame < 200 * framesPerSecond; ++frame) {
        world.Burn(framesPerSecond);
        // Losing a single part already counts as not survived.
        if (!rocket || rocket->jointGroup.parts.size() < parts) return {false, hottest};
        for (const Part* part : rocket->jointGroup.parts) hottest = std::max(hottest, part->temperature);
        if (rocket->location->Height() < 8000) return {true, hottest};
    }
    return {false, hottest};
}
}

TEST(Reentry, ACapsuleNeedsItsShield) {
    const Return with = FlyHome(true, 20), often = FlyHome(true, 120), without = FlyHome(false, 20);
    EXPECT_TRUE(with.survived);
    EXPECT_GT(with.hottest, 1500);
    EXPECT_NEAR(often.hottest, with.hottest, with.hottest * 0.02) << "heat must not follow the frame rate";
    EXPECT_FALSE(without.survived);
    EXPECT_GT(without.hottest, 1000);
}

TEST(Reentry, APauseKeepsTheHeat) {
    FireWorld world;
    Rocket& rocket = world.ComeHome(true);
    const Part& shield = *rocket.jointGroup.parts[1];
    // Written as a negation, so a temperature that is not a number also counts as not yet hot. The
    // frame limit ends the loop if the shield never heats.
    for (int frame = 0; frame < 20000 && !(shield.temperature > 500); ++frame) world.Burn(20);
    ASSERT_GT(shield.temperature, 500);
    // The capsule sits behind its shield, so only one part may be exposed.
    EXPECT_EQ(ReentryManager::CountExposedParts(rocket), 1);
    const float before = shield.temperature;
    Clock::timeScale = 0;
    // Ten minutes of frames with time standing still: the heat must neither grow nor fade.
    for (int frame = 0; frame < 600; ++frame) world.Burn(1);
    EXPECT_EQ(shield.temperature, before);
    Clock::timeScale = 1;
    world.Burn(20);
    EXPECT_GT(shield.temperature, before);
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
            // Three normally distributed numbers, normalized, favour no direction. The fixed seed
            // makes each run try the same ones.
            ship.airstreamDirection = Normalized(Vector3(any(random), any(random), any(random)));
            for (Part* part : rocket.jointGroup.parts)
                for (const ReentryCollider& shape : part->reentryCollider->meshes)
                    ship.colliders.push_back({part, &shape});
            AeroTextureRenderer renderer(1024);
            const auto numbers = renderer.Capture(ships, AeroManager::RunPacker(ships, 0), {0, 0});
            std::set<const Part*> seen;
            renderer.FindExposedParts(numbers.size(), world.scene, [&](const std::vector<int>& answer) {
                // Place 0 belongs to no part, so the search starts at 1.
                for (std::size_t i = 1; i < answer.size(); ++i)
                    if (answer[i]) seen.insert(numbers[i].get());
            });
            // The answer is written into seen through a reference, so it must arrive before seen
            // is compared and goes out of scope.
            ReadBack::Finish();

            std::set<const Part*> met;
            const Double3 ahead(ship.airstreamDirection), middle = rocket.rb->centreOfMass();
            const Rotation across = FromTo(Double3::forward, ahead);
            for (double x = -1; x < 1; x += 1 / 32.0)
                for (double y = -1; y < 1; y += 1 / 32.0) {
                    // Rays start two radii upstream on a grid of 64 by 64 and run four radii back,
                    // right through the rocket.
                    const Double3 from = middle + across * (Double3{x, y, 2} * double(rocket.radius));
                    const auto hit = Physics::FirstRayHit(from, -ahead, 4 * rocket.radius);
                    const Part* part = hit ? hit->collider->object().GetAbove<Part>() : nullptr;
                    if (part) met.insert(part);
                }
            // Counts only parts that rays met. A part that the atlas alone shows is no miss.
            for (const Part* part : met) ++(seen.contains(part) ? found : missed);
        }
        // Removed at once, or the rays for the next rocket could hit this one.
        rocket.object().DestroyNow();
    }
    EXPECT_GT(found, 500);
    EXPECT_LE(missed, found / 100);
}
