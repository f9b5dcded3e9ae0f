/*
 * Activates the separator of a launched rocket at full, half and no force, and checks the two
 * rockets that come of it. Their momenta must cancel out, and the callback must be told once. Each
 * share gets a new world, as the split can't be undone.
 */
#include "game/parts/mechanisms/DetachModule.h"
#include "tests/game/world/TestWorld.h"

namespace {
// Takes the first part of that name; if there is none it throws, which fails the test with a
// readable message.
Part& PartNamed(Rocket& rocket, const std::string& name) {
    for (Part* part : rocket.jointGroup.parts)
        if (part->object().name == name) return *part;
    throw std::runtime_error("the rocket has no " + name);
}
}

TEST(Separator, PushesBothHalvesApartWithOppositeImpulses) {
    for (const float share : {1.0f, 0.5f, 0.0f}) {
        SCOPED_TRACE(share);
        TestWorld world;
        Rocket& rocket = world.Launch("First orbit");
        DetachModule& separator = *PartNamed(rocket, "Separator").GetModule<DetachModule>();
        separator.detachForcePercent = share;
        int told = 0;
        separator.onDetach.Add([&] { ++told; });
        Part::ActivatePart(*separator.object().Get<Part>());

        const auto rockets = WorldSimulation::main->rockets();
        ASSERT_EQ(rockets.size(), 2u);
        const auto momentum = [](const Rocket& half) { return half.rb->velocity() * half.rb->mass(); };
        EXPECT_LT((momentum(*rockets[0]) + momentum(*rockets[1])).magnitude(), 1e-6);
        // Mass in tonnes times metres per second gives kN s, so a share of 0.5 leaves 2 on each
        // half. At 0 the rocket still splits, but neither half moves.
        EXPECT_NEAR(momentum(*rockets[0]).magnitude(), 4 * share, 1e-6);  // 4 kN s
        EXPECT_EQ(told, 1);

        Part::ActivatePart(*separator.object().Get<Part>());  // nothing is left to part
        EXPECT_EQ(WorldSimulation::main->rockets().size(), 2u);
    }
}
