#include "game/settings/Settings.h"
#include "game/terrain/quads/TerrainQuadTree.h"
#include "game/terrain/quads/TerrainRenderer.h"
#include "tests/engine/graphics/TestPicture.h"
#include "tests/game/terrain/TestGround.h"

namespace {
// The ground as seen from one place after the other, with all that belongs to it.
struct SeenGround {
    explicit SeenGround(const std::string& name) : planet(RealGround().GetPlanet(name)) {
        Settings::graphicsSettings.terrainQuality = GraphicsSettings::TerrainQuality::Low;
        SceneObject& object = Scenes::New("Planet").Add("Terrain");
        terrain = object.Add<TerrainRenderer>();
        terrain->quadsHolder = object;
        terrain->Initialize(0, planet, false, nullptr);
        tree = std::make_unique<TerrainQuadTree>(*terrain, planet);
        tree->BuildBaseQuads();
    }
    void LookFrom(const Double3& direction, double height) {
        const double ground = planet.radius + GroundOf(planet.name).GetTerrainHeight(direction);
        do Tasks::FinishWork();
        while (tree->Update(direction.normalized() * (ground + height)));
    }

    // Sides of triangles that no other triangle has, the other way round. Places are those on the cube: there
    // neighbours agree to the last bit.
    int CountOpenSides() const {
        using Corner = std::array<double, 3>;
        std::map<std::pair<Corner, Corner>, int> sides;
        tree->ForEachQuad([&](TerrainQuad& quad) {
            const TerrainQuadMeshData& data = quad.renderer.meshData();
            const auto corner = [&](std::uint32_t i) {
                const Vector2 at = data.edgeDecimator.points[i];
                const Double3 p = TerrainProjection::ToQuadCubePosition(quad.place, at.x / 2.0 + 0.5, at.y / 2.0 + 0.5);
                return Corner{p.x, p.y, p.z};
            };
            const auto& triangles = data.terrainMesh->data().subMeshes[0];
            for (std::size_t i = 0; i < triangles.size(); i += 3)
                for (std::size_t k = 0; k < 3; ++k) {
                    const Corner a = corner(triangles[i + k]), b = corner(triangles[i + (k + 1) % 3]);
                    ++sides[{a, b}], --sides[{b, a}];
                }
        });
        return int(std::count_if(sides.begin(), sides.end(), [](const auto& side) { return side.second > 0; }));
    }

    Planet& planet;
    Ref<TerrainRenderer> terrain;
    std::unique_ptr<TerrainQuadTree> tree;
};
}

class QuadTree : public PictureTest {};

// On a side, a corner, a pole and between them; then up and away.
TEST_F(QuadTree, ClosesTheGroundWhereverTheViewGoes) {
    SeenGround moon("Moon");
    const struct {
        Double3 from;
        double height;
    } views[] = {{{1, 0.2, 0.1}, 1e5}, {{1, 1, 0.001}, 30}, {{1, 1, 1}, 300}, {{-1, -1, -1}, 2000},
                 {{0, -1, 0}, 30},     {{-1, 0, -1}, 500},  {{0, 1, -1}, 30}, {{0, 1, -1}, 1e6}};
    int fewest = 1000, most = 0;
    for (const auto& [from, height] : views) {
        moon.LookFrom(from, height);
        SCOPED_TRACE(height);
        EXPECT_EQ(moon.CountOpenSides(), 0);
        fewest = std::min(fewest, moon.tree->QuadCount());
        most = std::max(most, moon.tree->QuadCount());
    }
    EXPECT_GT(most, 100);
    EXPECT_LT(fewest, 40) << "from afar, few are left";
}
