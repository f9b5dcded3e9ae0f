// Which quads share textures and meshes, as they come and go.
#include "engine/graphics/textures/RenderTexture.h"
#include "game/space/planets/Planet.h"
#include "game/space/terrain/quads/TerrainRenderer.h"
#include "game/space/terrain/quads/drawing/QuadBatcher.h"
#include "game/space/terrain/quads/drawing/QuadObjectPool.h"
#include "tests/engine/graphics/TestPicture.h"

class QuadBatches : public PictureTest {
protected:
    // The batcher is a member and so exists before this body runs. It must not need the planet or
    // its radius until the first slot is taken.
    QuadBatches() {
        terrain->planet = &earth;
        earth.radius = 600e3;
    }
    // Quads of the sixth level, 30 km long, at that distance from the first one
    void Take(int count, double away = 0) {
        // Levels count from 0, so 5 is the sixth: a quarter of the circumference, 942 km, halved
        // five times is 29 km.
        for (int i = 0; i < count; ++i) taken.push_back(batcher.AllocateSlot(5, {away, 600e3, 0}));
    }
    void Release(std::size_t from, std::size_t end) {
        for (std::size_t i = from; i < end; ++i) batcher.ReleaseSlot(taken[i]);
    }

    Planet earth{PlanetData{}};
    Ref<TerrainRenderer> terrain = scene.Add("Terrain").Add<TerrainRenderer>();
    QuadBatcher batcher{*terrain};
    std::vector<QuadBatcher::SlotRef> taken;
};

TEST_F(QuadBatches, FillFromTheFrontAndGoFromTheEnd) {
    Take(150);
    EXPECT_EQ(taken[50].slice, 0);
    EXPECT_NE(taken[50].chunk, taken[49].chunk) << "fifty share their textures";
    // Weak pointers, because a shared one would keep the textures alive and hide whether the
    // batcher lets them go.
    const std::weak_ptr<RenderTexture> first = taken[0].chunk->diffuse, second = taken[50].chunk->diffuse,
                                       third = taken[100].chunk->diffuse;
    // Leaves a gap in the first chunk. The next two quads must fill it, lowest slice first, before
    // any later chunk is used.
    Release(3, 5);
    Take(2);
    EXPECT_EQ(taken[150].chunk, taken[0].chunk);
    EXPECT_EQ(taken[150].slice, 3);
    EXPECT_EQ(taken[151].slice, 4);

    // The chunk in the middle is empty now but has to stay until the last one is empty too; then
    // both go together.
    Release(50, 100);
    EXPECT_FALSE(second.expired()) << "others come after it";
    Release(100, 150);
    EXPECT_TRUE(third.expired());
    EXPECT_TRUE(second.expired());
    // taken[3] and taken[4] name the slices that taken[150] and taken[151] got, so this empties
    // the chunk and frees each slice once.
    Release(0, 50);
    EXPECT_FALSE(first.expired()) << "the first one waits for the next quads";
}

// Corners are counted from where a chunk's first quad is.
TEST_F(QuadBatches, StayTogetherOnlyNearEachOther) {
    Take(1);
    Take(1, 100e3);
    EXPECT_EQ(taken[1].chunk, taken[0].chunk);
    Take(1, 1e7);
    EXPECT_NE(taken[2].chunk, taken[0].chunk);
    Release(0, 2);
    // Further away than the quad that was refused before, yet it gets the first chunk: an empty
    // one takes its origin from the next quad that comes.
    Take(1, 2e7);
    EXPECT_EQ(taken[3].chunk, taken[0].chunk) << "it was empty";
    EXPECT_EQ(taken[3].chunk->origin.x, 2e7);
}

TEST_F(QuadBatches, RefuseQuadsThatDontFit) {
    const SlotMesh::Room room{.slots = 2, .corners = 3, .indices = 3};
    terrain->quadsHolder = terrain->object();
    CombinedChunkMesh mesh(*terrain, "Small", room, {}, {}, QuadOrder::Ground);
    MeshData quad{.positions = std::vector<Vector3>(3), .subMeshes = {{0, 1, 2}}};
    // Filled properly first, so that the refusals below have something they could spoil.
    mesh.SetSlotVertices(1, quad, {});
    mesh.SetSlotIndices(1, quad.subMeshes);
    // Both ways to fail are caught: no exception adds a failure, and one of another type leaves
    // the lambda and fails the test.
    const auto refuses = [](const char* words, auto write) {
        try {
            write();
            ADD_FAILURE() << words;
        } catch (const std::invalid_argument& problem) { EXPECT_STREQ(problem.what(), words); }
    };
    quad.positions.resize(4);
    refuses("Quad needs 4 verts, slot holds 3.", [&] { mesh.SetSlotVertices(1, quad, {}); });
    refuses("Quad needs 6 indices, slot holds 3.", [&] { mesh.SetSlotIndices(1, {{0, 1, 2, 0, 1, 2}}); });
    EXPECT_EQ(mesh.used().triangles, 1) << "it shows what it showed";
    EXPECT_EQ(mesh.used().vertices, 3);
}
