/*
 * Moves a view around planets and checks that the tree of ground quads follows it without gaps.
 * SeenGround builds a terrain with its tree and either lets the tree settle at a view or gives it
 * a single update, as in flight. OpenSides then proves by counting triangle sides that
 * neighbouring meshes meet, while other tests render pictures and look for background shining
 * through or for differences between ways of drawing. The toggles that choose those ways are
 * global, so they are set before a SeenGround is built and cleared when it goes.
 */
#include <random>

#include "game/environment/sky/AtmosphereSettings.h"
#include "game/settings/DevToggles.h"
#include "game/settings/Settings.h"
#include "game/terrain/GroundPiece.h"
#include "game/terrain/TerrainColliderManager.h"
#include "game/terrain/quads/TerrainQuadTree.h"
#include "game/terrain/quads/TerrainRenderer.h"
#include "game/terrain/quads/drawing/CloudQuadRenderer.h"
#include "game/terrain/quads/drawing/TerrainQuadRenderer.h"
#include "tests/engine/graphics/TestPicture.h"
#include "tests/game/terrain/TestGround.h"

namespace {
// The ground as seen from one place after the other, with all that belongs to it.
struct SeenGround {
    explicit SeenGround(const std::string& name, bool painted = false) : planet(RealGround().GetPlanet(name)) {
        DevToggles::skipGenerateTex.value = !painted;
        Settings::graphicsSettings.terrainQuality = GraphicsSettings::TerrainQuality::Low;
        SceneObject& object = Scenes::New("Planet").Add("Terrain");
        terrain = object.Add<TerrainRenderer>();
        terrain->quadsHolder = object;
        terrain->Initialize(0, planet, false, nullptr);
        tree = std::make_unique<TerrainQuadTree>(*terrain, planet);
        tree->BuildBaseQuads();
    }
    // Finishes the background work before each update and repeats until Update has nothing more to
    // change, so the tests see a settled tree. The height counts from the ground at that spot, not
    // from the planet's radius.
    void LookFrom(const Double3& direction, double height) {
        const double ground = planet.radius + GroundOf(planet.name).GetTerrainHeight(direction);
        do Tasks::FinishWork();
        while (tree->Update(direction.normalized() * (ground + height)));
    }

    // One frame of a flight: what is not ready yet is still to come.
    void FlyTo(const Double3& position) { tree->Update(position); }

    // The toggles outlive the object, and one left on would change the tests that follow.
    ~SeenGround() {
        for (DevToggles::Toggle* toggle : {&DevToggles::skipGenerateTex, &DevToggles::packVirtualTexture,
                                           &DevToggles::combineChunkMeshes, &DevToggles::frustumCullCombinedMeshes})
            toggle->value = false;
    }

    Planet& planet;
    Ref<TerrainRenderer> terrain;
    // Declared after `terrain`, on which it is built, so it is destroyed before it.
    std::unique_ptr<TerrainQuadTree> tree;
};

// Sides of triangles that no other triangle has, the other way round. Places are those on the cube: there neighbours
// agree to the last bit.
class OpenSides {
public:
    using PlaceOf = std::function<Vector2(std::uint32_t)>;  // of a corner on the quad, from -1 to 1 each way
    // Corners serve as keys and are compared exactly, so `placeOf` must give the same place for a
    // corner shared by two quads.
    void Add(const TerrainQuad& quad, const MeshData& mesh, const PlaceOf& placeOf) {
        const auto corner = [&](std::uint32_t i) {
            const Vector2 at = placeOf(i);
            const Double3 p = TerrainProjection::ToQuadCubePosition(quad.place, at.x / 2.0 + 0.5, at.y / 2.0 + 0.5);
            return Corner{p.x, p.y, p.z};
        };
        for (const auto& triangles : mesh.subMeshes)
            for (std::size_t i = 0; i < triangles.size(); i += 3)
                for (std::size_t k = 0; k < 3; ++k) {
                    const Corner a = corner(triangles[i + k]), b = corner(triangles[i + (k + 1) % 3]);
                    // A side counts up in its own direction and down in the other. A neighbour
                    // runs along it the other way round, so both entries return to 0. A side whose
                    // ends coincide cancels itself.
                    ++sides[{a, b}], --sides[{b, a}];
                }
    }
    // An open side leaves +1 in one direction and -1 in the other, so only the positive ones are
    // counted: a single triangle gives 3, not 6.
    int Count() const {
        return int(std::count_if(sides.begin(), sides.end(), [](const auto& side) { return side.second > 0; }));
    }

private:
    using Corner = std::array<double, 3>;
    std::map<std::pair<Corner, Corner>, int> sides;
};

int CountOpenSides(const TerrainQuadTree& ground) {
    OpenSides sides;
    ground.ForEachQuad([&](TerrainQuad& quad) {
        const TerrainQuadMeshData& data = TerrainQuadRenderer::Of(quad).meshData();
        sides.Add(quad, data.terrainMesh->data(), [&](std::uint32_t i) { return data.edgeDecimator.points[i]; });
    });
    return sides.Count();
}
}

class QuadTree : public PictureTest {};

// On a side, a corner, a pole and between them; then up and away.
TEST_F(QuadTree, ClosesTheGroundWhereverTheViewGoes) {
    SeenGround moon("Moon");
    // All views use the same tree one after the other, so each starts from the quads the last one
    // left and has to merge some and split others.
    const struct {
        Double3 from;
        double height;
    } views[] = {{{1, 0.2, 0.1}, 1e5}, {{1, 1, 0.001}, 30}, {{1, 1, 1}, 300}, {{-1, -1, -1}, 2000},
                 {{0, -1, 0}, 30},     {{-1, 0, -1}, 500},  {{0, 1, -1}, 30}, {{0, 1, -1}, 1e6}};
    int fewest = 1000, most = 0;
    for (const auto& [from, height] : views) {
        moon.LookFrom(from, height);
        SCOPED_TRACE(height);
        EXPECT_EQ(CountOpenSides(*moon.tree), 0);
        fewest = std::min(fewest, moon.tree->QuadCount());
        most = std::max(most, moon.tree->QuadCount());
    }
    // Shows that the near views really split the ground; a tree that stays at its base quads would
    // be closed as well.
    EXPECT_GT(most, 100);
    EXPECT_LT(fewest, 40) << "from afar, few are left";
}

// Quads are only looked at when the view has moved far enough. On thousands of short ways and some leaps, with clouds
// because they are made quickly: whatever is due is done, all sides fit, and what the eye can see is drawn.
TEST_F(QuadTree, ForgetsNoQuadOnAnyWay) {
    SeenGround earth("Earth");
    TerrainQuadTree clouds(*earth.terrain, earth.planet, true);
    clouds.BuildBaseQuads();
    std::mt19937 random(5);
    const auto within = [&](double from, double to) { return std::uniform_real_distribution(from, to)(random); };
    const double radius = earth.planet.radius;
    // Finds the point of the line of sight nearest to the planet's centre, and the view is free if
    // that point stays more than 1 m above the radius. From 3 radii on one side to 3 on the other,
    // the nearest point is the centre itself, so the planet is in the way.
    const auto sees = [&](const Double3& eye, const Double3& point) {
        const Double3 way = point - eye;
        const double nearest = std::clamp(-Double3::Dot(eye, way) / Double3::Dot(way, way), 0.0, 1.0);
        return (eye + way * nearest).magnitude() > radius + 1;
    };
    Double3 eye(radius * 3, 0, 0);
    int most = 0, fewestDrawn = 1000;
    for (int i = 0; i < 1500; ++i) {
        // The exponent is drawn evenly, so steps of some ten metres are as frequent as leaps of a
        // hundred kilometres.
        const Double3 way = Double3(within(-1, 1), within(-1, 1), within(-1, 1)) * std::pow(10, within(1, 5.5));
        const Double3 there = eye + way;
        // Keeps the direction but holds the eye between 10 m above the radius and 4 radii out, so
        // a leap into the planet ends just above it.
        eye = there.normalized() * std::clamp(there.magnitude(), radius + 10, radius * 4);
        while (clouds.Update(eye)) {}
        // Below zero, the view would have moved past the point where this quad is due, and the
        // updates would have passed it over.
        for (const auto& [id, quad] : clouds.quadsById) ASSERT_GE(quad->DistanceToSplitThreshold(), 0);
        int drawn = 0;
        clouds.ForEachQuad([&](TerrainQuad& quad) {
            const CloudQuadMeshData& data = static_cast<CloudQuadRenderer&>(*quad.renderer).data();
            const auto isSeen = [&](const Vector3& corner) { return sees(eye, data.origin + Double3(corner)); };
            // A quad may be hidden only if not one of its corners can be seen from the eye.
            EXPECT_TRUE(quad.isShown() || std::ranges::none_of(data.mesh->data().positions, isSeen));
            drawn += quad.isShown();
        });
        // The checks in the lambda do not end the test, so it is stopped here, at the first bad
        // step and with its number.
        ASSERT_FALSE(HasFailure()) << "step " << i << ", " << eye.magnitude() - radius << " m up";
        most = std::max(most, clouds.QuadCount());
        fewestDrawn = std::min(fewestDrawn, drawn);
        // Matching all sides is much more work, so it is done at one step in a hundred, 15 times
        // in all.
        if (i % 100 != 0) continue;
        OpenSides sides;
        // Cloud corners lie in rows of 9, from -1 to 1 in steps of a quarter: corner 40 is column
        // 4 of row 4, the middle (0, 0).
        clouds.ForEachQuad([&](TerrainQuad& quad) {
            sides.Add(quad, static_cast<CloudQuadRenderer&>(*quad.renderer).data().mesh->data(),
                      [](std::uint32_t i) { return Vector2(float(i % 9) / 4 - 1, float(i / 9) / 4 - 1); });
        });
        EXPECT_EQ(sides.Count(), 0);
    }
    EXPECT_GT(most, 60);
    EXPECT_LT(fewestDrawn, 30);
}

// Behind the ground all is magenta. Over an edge of the cube, and over a shore.
TEST_F(QuadTree, ShowsNoHoleOnTheWayDownAndUpAgain) {
    const glm::vec4 loud(1, 0, 1, 1);
    camera.background = Colour::FromLinear(loud);
    camera.farPlane = 1e7;
    const auto holes = [&](double hidden) {
        const Double3 eye = camera.transform().position();
        camera.Render();
        const auto pixels = camera.target->ReadNumbers();
        int count = 0;
        for (int y = 0; y < 64; ++y)
            for (int x = 0; x < 64; ++x) {
                const Double3 way = camera.ScreenToRay(Vector2(x + 0.5f, y + 0.5f)).direction;
                // With a direction of length 1, the cross product is the distance at which the
                // ray's line passes the planet's centre. Together with looking downwards, a
                // distance below `hidden` means that the ray must hit the ground.
                const bool isBelow = Double3::Dot(way, eye) < 0 && Double3::Cross(way, eye).magnitude() < hidden;
                count += isBelow && pixels[std::size_t(y * 64 + x)] == loud;
            }
        return count;
    };
    for (const auto& [name, start] : {std::pair("Moon", Double3(0, 1, 0.3)), std::pair("Earth", PlaceAt(0.5, 0.2))}) {
        SeenGround ground(name);
        const HeightSampler& heights = GroundOf(name);
        const double radius = ground.planet.radius;
        ground.LookFrom(start, 1e5);
        Double3 up = start.normalized();
        const Double3 ahead = Double3::Cross(up, Double3::right).normalized();
        for (const double height : {1e5, 5e4, 2e4, 8000.0, 3000.0, 1000.0, 300.0, 50.0, 3.0, 3.0, 100.0, 2000.0, 2e5}) {
            SCOPED_TRACE(name + std::string(" from ") + std::to_string(height));
            // Goes ahead by 0.3 of the height, but 600 m at most: 15 m from a height of 50, and
            // 0.9 m from 3.
            up = (up + ahead * (0.3 * std::min(height, 2000.0) / radius)).normalized();
            // Ground below 1 m counts as 1 m, so over a sea bed the eye is still above the radius.
            const Double3 eye = up * (radius + std::max(heights.GetTerrainHeight(up), 1.0) + height);
            // Finishes what the last step began, but not what FlyTo starts now. The picture is
            // taken while new quads may still be missing, and the old ones have to cover for them.
            Tasks::FinishWork();
            ground.FlyTo(eye);
            ground.terrain->PrepareDrawing({.planetRadius = radius, .camera = eye, .dirToSun = up}, NoRotation());
            for (const double down : {90.0, 25.0}) {
                const Double3 way = ahead * std::cos(down * degrees) - up * std::sin(down * degrees);
                // `ahead` serves as the upward direction because `up` is parallel to the view when
                // looking straight down.
                camera.transform().SetPose(eye, LookRotation(way, ahead));
                // Uses the lowest ground of the planet, or the radius if that is lower, so rays
                // that pass over the horizon between mountains are not taken for holes.
                EXPECT_EQ(holes(radius + std::min(heights.minTerrainHeight, 0.0)), 0) << down << " degrees down";
            }
        }
    }
}

TEST_F(QuadTree, DrawsTheVeryGroundThatFeetStandOn) {
    for (const auto& [name, place] : {std::pair("Moon", PlaceAt(-43.8, 79.3)), std::pair("Earth", PlaceAt(28, 44))}) {
        SCOPED_TRACE(name);
        SeenGround ground(name);
        ground.LookFrom(place, 3);
        TerrainColliderManager::UpdatePlanet(ground.planet);
        const TerrainQuad* below = nullptr;
        ground.tree->ForEachQuad([&](const TerrainQuad& quad) {
            if (!below || quad.DistanceToView() < below->DistanceToView()) below = &quad;
        });
        // The quad's size is its share of a cube face's side, so 1 / size is the number of quads
        // along it, and this has to equal the count the colliders use.
        EXPECT_EQ(1 / below->place.size, TerrainColliderManager::quadCount());
        // Drawn and solid corners are compared exactly, so both meshes have to come from the same
        // calculation.
        EXPECT_EQ(TerrainQuadRenderer::Of(*below).meshData().terrainMesh->data().positions,
                  GroundPiece::Make(below->place, GroundOf(name)).mesh->positions);
    }
}

// Shared textures and combined meshes cost less, and nobody sees them. Over a shore and its clouds: with sea near and
// far.
TEST_F(QuadTree, LooksTheSameWhenQuadsAreDrawnTogether) {
    camera.target = std::make_shared<RenderTexture>(128, 128, PixelFormat::Rgba16F);
    camera.farPlane = 1e7;
    struct Look {
        std::vector<glm::vec4> pixels;
        std::size_t quads, renderers;
    };
    const auto look = [&](bool packs, bool combines) {
        // Set anew for each look, because the SeenGround of the last one cleared the toggles when
        // it went.
        DevToggles::packVirtualTexture.value = packs;
        DevToggles::combineChunkMeshes.value = DevToggles::frustumCullCombinedMeshes.value = combines;
        SeenGround earth("Earth", true);
        TerrainQuadTree clouds(*earth.terrain, earth.planet, true);
        clouds.BuildBaseQuads();
        const Double3 up = PlaceAt(0.5, 0.2).normalized(), ahead = Double3::Cross(up, Double3::right).normalized();
        const Double3 eye = up * (earth.planet.radius + 5000), way = ahead - up * 0.5;
        // The cone has to reach the corners of the square picture, which are sqrt(2) times as far
        // from the middle as its sides. A field of view of 90 degrees gives a half angle of about
        // 54.7.
        earth.tree->SetViewCone(way.normalized(), std::atan(std::sqrt(2) * std::tan(camera.fieldOfView / 2 * degrees)));
        earth.LookFrom(up, 5000);
        while (clouds.Update(eye)) {}
        earth.terrain->PrepareDrawing({.planetRadius = earth.planet.radius, .camera = eye, .dirToSun = up},
                                      NoRotation());
        camera.transform().SetPose(eye, LookRotation(way, up));
        camera.Render();
        std::size_t quads = 0;
        for (const TerrainQuadTree* tree : {earth.tree.get(), &clouds})
            tree->ForEachQuad([&](TerrainQuad&) { ++quads; });
        const std::size_t renderers = earth.terrain->quadsHolder->GetAllBelow<Renderer>().size();
        earth.terrain->quadsHolder->SetActive(false);  // out of the next picture
        return Look{camera.target->ReadNumbers(), quads, renderers};
    };
    const Look alone = look(false, false), packed = look(true, false), combined = look(true, true);
    for (const Look& other : {packed, combined}) {
        int differences = 0;
        // The allowed difference grows with brightness: 0.01 for a black pixel, 0.05 for one of
        // length 4.
        for (std::size_t i = 0; i < alone.pixels.size(); ++i)
            differences += glm::distance(alone.pixels[i], other.pixels[i]) > 0.01f * (1 + glm::length(alone.pixels[i]));
        EXPECT_LT(differences, 20) << "of " << alone.pixels.size() << " pixels";
    }
    EXPECT_GT(glm::distance(alone.pixels.front(), alone.pixels.back()), 0.01f) << "something is drawn";
    // On average more than four quads have to share a renderer, otherwise the combining did not
    // take place.
    EXPECT_LT(combined.renderers * 4, combined.quads);
}

TEST_F(QuadTree, LeavesNothingBehindWhereverItEnds) {
    SeenGround moon("Moon", true);
    moon.LookFrom({0, 0, 1}, 3000);
    const int settled = moon.tree->QuadCount();
    moon.LookFrom({0, 0, 1}, 3000);
    EXPECT_EQ(moon.tree->QuadCount(), settled) << "a view that stands still changes nothing";
    moon.LookFrom({1, 0, 0}, 3000);
    moon.LookFrom({0, 0, 1}, 3000);
    EXPECT_EQ(moon.tree->QuadCount(), settled) << "there and back";
    // A single update with no FinishWork after it, so the tree is destroyed while the quads it
    // asked for may still be in the making.
    moon.FlyTo({0, moon.planet.radius + 100, 0});  // begins to split there
    moon.tree = nullptr;
    // Work that ends after the tree is gone must not leave objects under the holder, so it is
    // finished first, and a frame is run before the children are counted.
    Tasks::FinishWork();
    Frame::Run(1 / 60.0);
    EXPECT_TRUE(moon.terrain->quadsHolder->children().empty());
}
