/*
 * Takes the player's place in a flight through a text address and back, as a save keeps it. An
 * address counts only rockets that are not destroyed, so two flights of the same blueprint stay
 * apart by number. Where an address leads nowhere, the fallback that the caller passes in comes
 * back.
 */
#include "game/ships/saves/PlayerAddress.h"

#include "tests/game/ships/saves/SavedWorld.h"

using PlayerAddressTest = SavesTest;

TEST_F(PlayerAddressTest, LeadsBackToWhatItNames) {
    SavedWorld world;
    Rocket& first = world.Launch("First orbit");
    Rocket& second = world.Launch("First orbit");
    for (ISelectable* named : {static_cast<ISelectable*>(&second), static_cast<ISelectable*>(&world.earth())})
        EXPECT_EQ(PlayerAddress::ToSelectable(PlayerAddress::FromSelectable(named), nullptr), named);

    first.object().Destroy();  // counts no more, though it is still there
    EXPECT_EQ(PlayerAddress::FromPlayer(&first), std::nullopt);
    // It was launched second, but the destroyed one before it is skipped, so it moves up to 0.
    EXPECT_EQ(PlayerAddress::FromPlayer(&second), "rocket:0");
    for (const char* nowhere : {"", "rocket:7", "rocket:-1", "rocket:x", "planet:Vulcan", "landmark:Pole", "Earth"})
        EXPECT_EQ(PlayerAddress::ToSelectable(nowhere, &second), &second) << nowhere;
}

TEST_F(PlayerAddressTest, WithoutThePlayerTheViewFallsBack) {
    SavedWorld world;
    world.Launch("First orbit");
    GameSave save = GameSave::Create();
    const Location elsewhere{save.worldTime, &world.earth(), true, {0, 400000, 0}, {}};
    EXPECT_LT((PlayerAddress::GetPlayerLocation(save, elsewhere).pos - world.padPosition()).magnitude(), 20);
    // One rocket was launched, and it has number 0, so this names nobody and the fallback is
    // taken.
    save.playerAddress = "rocket:1";
    EXPECT_EQ(PlayerAddress::GetPlayerLocation(save, elsewhere).pos, elsewhere.pos);
    EXPECT_NEAR(PlayerAddress::GetPlayerLocation(save, {}).Height(), 20, 1e-6);
}
