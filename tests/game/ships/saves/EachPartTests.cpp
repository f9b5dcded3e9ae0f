/*
 * Launches each known part on top of a capsule and a tank, saves the world, builds it again from
 * the same folder and compares place, mass and number of parts.
 */
#include "tests/game/ships/HandBuilt.h"
#include "tests/game/ships/saves/SavedWorld.h"

namespace {
BuildSave OnCapsuleAndTank(const std::string& name) {
    HandBuilt save("Medium_Tank");
    save.Add("Capsule", {0, 2.5f, 0}, {0, "N:0", "N:1"});
    save.Add(name, {0, 5.5f, 0}, {1, "N:0", ""});
    return save;
}
}

TEST_F(SavesTest, EachPartFliesAndIsThereAgainTheNextDay) {
    for (std::size_t part = 0;; ++part) {
        const std::string folder = "World " + std::to_string(part);
        std::optional<SavedWorld> world(std::in_place, folder);
        // The end is checked only once a world stands, so the loader is never asked before that;
        // the last world is built just to find that no part is left.
        if (part == PartsLoader::main->parts().size()) break;
        const std::string name = PartsLoader::main->parts()[part]->object().name;
        SCOPED_TRACE(name);
        Rocket& rocket = world->Launch(OnCapsuleAndTank(name));
        world->Fly(1);
        const Double3 place = rocket.location->pos;
        const double mass = rocket.rb->mass();
        world->saves.SaveRunningWorld({});
        // The old rocket goes with its world. That is why place and mass were copied out above,
        // and why the lines below ask for the rocket afresh.
        world.reset(), world.emplace(folder);
        world->Fly(0.1);
        EXPECT_LT((world->rocket().location->pos - place).magnitude(), 0.01);
        EXPECT_NEAR(world->rocket().rb->mass(), mass, 1e-3);
        EXPECT_EQ(world->rocket().jointGroup.parts.size(), 3u);
    }
}
