/*
 * Loads the suits as the game has them and checks the lookup by name, the triangle counts over
 * three levels of detail and the bone weights of the vertices.
 */
#include "game/ships/astronauts/figure/SuitsData.h"

#include <gtest/gtest.h>

#include "engine/graphics/Mesh.h"

TEST(SuitsData, EverybodyCanBeDressed) {
    const SuitsData data = SuitsData::Load();
    // Compares addresses, so an unknown id must yield the first suit itself and not an equal copy.
    for (const char* id : {"", "explorer", "Dress"}) EXPECT_EQ(&data.GetSuit(id), &data.suits.front()) << id;
    EXPECT_EQ(data.GetSuit("Pilot").suitID, "Pilot");
}

TEST(SuitsData, SuitsHangOnBonesAndGetCoarserByLevel) {
    const auto triangles = [](const Mesh& mesh) { return mesh.data().subMeshes.at(0).size() / 3; };
    for (const AstronautSuit& suit : SuitsData::Load().suits) {
        SCOPED_TRACE(suit.suitID);
        std::size_t finer = 25000;
        for (int level = 0; level < 3; ++level) {
            const Mesh &with = *suit.GetMesh(level, true), &without = *suit.GetMesh(level, false);
            EXPECT_LT(triangles(with), finer);
            EXPECT_LT(triangles(without), triangles(with));
            // Level 1 must have less than half of level 0: after 20000 triangles, fewer than
            // 10000. Level 2 need only stay below level 1.
            finer = triangles(with) * (level == 0 ? 0.5 : 1);
            ASSERT_EQ(with.data().coordinates[1].size(), with.data().positions.size());
            for (const glm::vec4& skin : with.data().coordinates[1]) ASSERT_NEAR(skin.y + skin.z + skin.w, 1, 1e-5);
        }
    }
}
