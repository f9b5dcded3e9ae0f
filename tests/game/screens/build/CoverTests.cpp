/*
 * Covers an engine between a tank and an interstage and checks that nothing comes apart, neither
 * by the covering nor by its undoing. It does so for a standing rocket and a lying one, because
 * joints that are only right along the world's upward axis would pass the first time.
 */
#include "game/screens/build/tools/Covers.h"

#include "game/ships/parts/shapes/InterstageModule.h"
#include "tests/game/screens/build/TestBay.h"

using CoverTest = SceneTest;

namespace {
// A magnet's position is in the space of its part. Two joined magnets must come out at the same
// place in the world.
Double3 PlaceOf(const Magnet& magnet, const Part& part) {
    return part.transform().PointToWorld(Double3(magnet.position));
}
}

TEST_F(CoverTest, ACoveredEngineStaysJoinedToItsTankAndItsInterstage) {
    for (const double lean : {0.0, 90.0}) {
        SCOPED_TRACE(lean == 0 ? "standing" : "lying");
        TestBay bay;
        bay.Pull("Short_Tank", {900, 500});
        bay.Attach("Main_Engine", "Short_Tank", "N:1");
        bay.Attach("Interstage", "Main_Engine", "N:1");
        ASSERT_EQ(bay.builder().build_Holder.nodes().size(), 3u);
        // The nodes are in the order in which the parts were placed.
        BuildNode &tank = *bay.builder().build_Holder.nodes()[0], &engine = *bay.builder().build_Holder.nodes()[1],
                  &interstage = *bay.builder().build_Holder.nodes()[2];
        tank.RotateBy(tank.part->transform().position(), Double3::right, lean, true);
        // The interstage is fitted after the turn, so that the first check already sees it in its
        // final direction.
        interstage.AdaptInterstages();

        const auto expectJoined = [&](const char* when) {
            for (const BuildNode* node : {&engine, &interstage})
                EXPECT_LT((PlaceOf(*node->myMagnet, *node->part) - PlaceOf(*node->parentMagnet, *node->parent->part))
                              .magnitude(),
                          1e-3)
                    << when;
            const InterstageModule& wall = *interstage.part->GetModule<InterstageModule>();
            // The upper edge of the wall. It must reach the joint of engine and tank, so that the
            // interstage encloses the engine over its full length, however long that is.
            const Double3 top = wall.transform().PointToWorld({0, wall.baseHeight + wall.size().height, 0});
            EXPECT_LT((top - PlaceOf(*engine.parentMagnet, *tank.part)).magnitude(), 1e-3) << when;
        };
        expectJoined("bare");
        // Needed twice: the cover must move the interstage by a clear distance, or the check on
        // the covered one would show nothing new, and undo must bring it back here.
        const Double3 before = interstage.part->transform().position();
        Covers::Toggle(engine);
        expectJoined("covered");
        EXPECT_GT((interstage.part->transform().position() - before).magnitude(), 0.3) << "the covered one is longer";
        bay.history().UndoLastStep();
        expectJoined("taken back");
        EXPECT_LT((interstage.part->transform().position() - before).magnitude(), 1e-3);
    }
}
