// Meshes that change in part, as pictures show them.
#include "engine/graphics/SlotMesh.h"
#include "tests/engine/graphics/TestPicture.h"

// Draws meshes against black and reduces the picture to three signs, so that each change can be
// checked as a short string.
class MeshChanges : public PictureTest {
protected:
    MeshChanges() {
        camera.transform().SetPosition({0, 0, -10});
        camera.background = Colour(0, 0, 0);
    }
    // Which of three places, from left to right, something stands at.
    std::string Shown() {
        camera.Render();
        const auto pixels = camera.target->ReadNumbers();
        std::string shown;
        // The middle row of 64 × 64 pixels. Seen from 10 units away, a box at 3 has its front at
        // 9.2 and lands near 32 + 3 / 9.2 · 55.4 = 50.
        for (const int x : {14, 32, 50}) shown += pixels[std::size_t(32 * 64 + x)].y > 0 ? 'x' : '.';
        return shown;
    }
    static MeshData BoxAt(double x, float half = 0.8f) {
        MeshData box = Box(Vector3(half));
        for (Vector3& position : box.positions) position.x += float(x);
        return box;
    }
    Renderer& Show(std::shared_ptr<Mesh> mesh) {
        Renderer& renderer = AddBox({0, 0, 0});
        renderer.mesh = std::move(mesh);
        return renderer;
    }
};

TEST_F(MeshChanges, OtherTrianglesJoinTheSameCorners) {
    MeshData both = BoxAt(-3);
    const MeshData right = BoxAt(3);
    const auto corners = std::uint32_t(both.positions.size());
    both.positions.insert(both.positions.end(), right.positions.begin(), right.positions.end());
    both.normals.insert(both.normals.end(), right.normals.begin(), right.normals.end());
    // A copy, since the mesh data is moved away before the last step needs these triangles.
    const std::vector<std::uint32_t> left = both.subMeshes[0];
    std::vector<std::uint32_t> all = left, other;
    // The right box's corners come after the left one's, so its triangles shift by that many.
    for (const std::uint32_t corner : left) other.push_back(corner + corners);
    all.insert(all.end(), other.begin(), other.end());
    Renderer& renderer = Show(std::make_shared<Mesh>(std::move(both)));
    EXPECT_EQ(Shown(), "x..");
    for (const auto& [triangles, shown] : {std::pair(all, "x.x"), {other, "..x"}, {{}, "..."}, {left, "x.."}}) {
        // Triangles are replaced while the corners stay in the mesh, even those that nothing joins
        // for the moment.
        renderer.mesh->SetTriangles({triangles});
        EXPECT_EQ(Shown(), shown);
    }
}

// Of three slots, one after the other changes. What was there before must go, and nothing else.
TEST_F(MeshChanges, SlotsShowWhatWasWrittenLast) {
    const auto mesh = std::make_shared<SlotMesh>(SlotMesh::Room{.slots = 3, .corners = 24, .indices = 36});
    Show(mesh);
    const struct {
        int slot;
        double place;  // 0: nothing
        const char* shown;
    } steps[] = {{2, 3, "..x"}, {0, -3, "x.x"}, {1, 0.01, "xxx"}, {2, 0, "xx."},
                 {0, 3, ".xx"}, {1, 0, "..x"},  {0, 0, "..."}};
    for (const auto& [slot, place, shown] : steps) {
        SCOPED_TRACE(shown);
        const MeshData box = BoxAt(place);
        // To empty a slot, its corners may stay: a list without triangles is enough. The middle is
        // asked for as 0.01, since 0 means nothing.
        if (place != 0) mesh->SetCorners(slot, box);
        mesh->SetTriangles(slot, place != 0 ? box.subMeshes : std::vector<std::vector<std::uint32_t>>(1));
        EXPECT_EQ(Shown(), shown);
    }
}
