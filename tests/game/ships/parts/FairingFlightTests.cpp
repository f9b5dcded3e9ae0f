/*
 * Splits the fairing of a rocket in orbit and follows the pieces. The base stays in the rocket
 * with its own mass, while the two halves become rockets of their own, found by searching the
 * scene for other fairing modules. Each half is also saved and created again to compare its state
 * and mass.
 */
#include "tests/game/ships/parts/FairingFlight.h"

#include "game/ships/blueprint/PartSave.h"
#include "game/ships/parts/shapes/fairing/FairingModule.h"

TEST(Fairing, OpensIntoHalvesThatFlyApartWhileItsBaseStays) {
    TestWorld world;
    Rocket& rocket = LaunchInto60Km(world, "Fairing");
    FairingModule& fairing = *rocket.GetModules<FairingModule>().front();
    PartEventHolder used;
    fairing.Split(used);
    EXPECT_EQ(fairing.splitState, FairingModule::Opened);
    EXPECT_FLOAT_EQ(fairing.part->mass, fairing.baseMass);
    fairing.Split(used);  // nothing more to open
    world.Fly(2);
    EXPECT_EQ(rocket.jointGroup.parts.size(), 3u) << "the capsule fills the shell and takes no harm";

    std::vector<Double3> ways;
    for (const FairingModule* piece : Scenes::FindAll<FairingModule>(true)) {
        if (piece == &fairing) continue;
        const Rocket& half = *piece->object().GetAbove<Rocket>(true);
        EXPECT_NE(&half, &rocket);
        ways.push_back(half.rb->velocity() - rocket.rb->velocity());
        EXPECT_GT(ways.back().magnitude(), 2);
        const Part& copy = PartSave(*piece->part).CreatePart();
        EXPECT_EQ(copy.GetModule<FairingModule>()->splitState, piece->splitState) << "also after a restart";
        EXPECT_FLOAT_EQ(copy.mass, piece->part->mass);
    }
    ASSERT_EQ(ways.size(), 2u);
    // A dot product of unit vectors below -0.9 means more than about 154 degrees between the ways,
    // so the halves leave on nearly opposite sides.
    EXPECT_LT(Double3::Dot(ways[0].normalized(), ways[1].normalized()), -0.9);
}
