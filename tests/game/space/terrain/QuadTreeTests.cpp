/*
 * Checks the tree of quads that covers a planet, from the choice of quads to the finished picture.
 * SeenGround builds a terrain and its tree and moves the view; Update is repeated until the tree
 * has settled, or called once for a frame in flight. The helpers then go over the quads' meshes
 * and compare them by their exact places on the cube, where neighbours meet. Switches for painting
 * and sharing textures are global, so they are set before a ground is made and turned off when it
 * goes.
 */
#include <random>
#include <set>

#include "game/space/environment/sky/AtmosphereSettings.h"
#include "game/space/terrain/GroundPiece.h"
#include "game/space/terrain/grid/FinestGrid.h"
#include "game/space/terrain/quads/TerrainQuadTree.h"
#include "game/space/terrain/quads/drawing/CloudQuadRenderer.h"
#include "game/space/terrain/quads/drawing/TerrainQuadRenderer.h"
#include "game/space/terrain/scatter/GroundObjectPlacement.h"
#include "game/space/terrain/textures/TerrainTextureArrays.h"
#include "game/space/time/TimewarpManager.h"
#include "game/tools/settings/DevToggles.h"
#include "game/tools/settings/Settings.h"
#include "tests/engine/graphics/TestPicture.h"
#include "tests/game/space/terrain/DrawnGround.h"
#include "tests/game/space/terrain/RealGround.h"

namespace {
// The ground as seen from one place after the other, with all that belongs to it.
struct SeenGround {
    explicit SeenGround(const std::string& name, bool painted = false) : planet(RealGround().GetPlanet(name)) {
        DevToggles::skipGenerateTex.value = !painted;
        Settings::graphicsSettings.terrainQuality = GraphicsSettings::TerrainQuality::Low;
        terrain = AddGround(planet);
        tree = std::make_unique<TerrainQuadTree>(*terrain, planet);
        tree->BuildBaseQuads();
    }
    // Takes the height above the ground in that direction, not above the radius, so 30 stays 30 m
    // over a mountain. Works until Update finds nothing more to do; finishing the background work
    // in each turn lets quads that wait for their meshes get on.
    void LookFrom(const Double3& direction, double height) {
        const double ground = planet.radius + GroundOf(planet.name).GetTerrainHeight(direction);
        do Tasks::FinishWork();
        while (tree->Update(direction.normalized() * (ground + height)));
    }

    // One frame of a flight: what is not ready yet is still to come.
    void FlyTo(const Double3& position) { tree->Update(position); }

    // Turns off all four switches, whichever of them the test has set, so that the next test
    // starts from the same state.
    ~SeenGround() {
        for (DevToggles::Toggle* toggle : {&DevToggles::skipGenerateTex, &DevToggles::packVirtualTexture,
                                           &DevToggles::combineChunkMeshes, &DevToggles::frustumCullCombinedMeshes})
            toggle->value = false;
    }

    Planet& planet;
    Ref<TerrainRenderer> terrain;
    // Declared last and destroyed first, while the terrain it draws into is still there.
    std::unique_ptr<TerrainQuadTree> tree;
};

// Of a place on a quad, from -1 to 1 each way. Here neighbours agree to the last bit.
using Corner = std::array<double, 3>;
// Turns -1 to 1 into the 0 to 1 that the projection wants, so 0 becomes 0.5. The result is used as
// a key of maps, which is why it must not be rounded or normalised.
Corner OnCube(const TerrainQuad& quad, const Vector2& at) {
    const Double3 p = TerrainProjection::ToQuadCubePosition(quad.place, at.x / 2.0 + 0.5, at.y / 2.0 + 0.5);
    return {p.x, p.y, p.z};
}

// Sides of triangles that no other triangle has, the other way round.
class OpenSides {
public:
    using PlaceOf = std::function<Vector2(std::uint32_t)>;  // of a corner on the quad
    void Add(const TerrainQuad& quad, const MeshData& mesh, const PlaceOf& placeOf) {
        const auto corner = [&](std::uint32_t i) { return OnCube(quad, placeOf(i)); };
        for (const auto& triangles : mesh.subMeshes)
            for (std::size_t i = 0; i < triangles.size(); i += 3)
                for (std::size_t k = 0; k < 3; ++k) {
                    const Corner a = corner(triangles[i + k]), b = corner(triangles[i + (k + 1) % 3]);
                    // Two triangles that share a side run along it in opposite directions, and
                    // both entries come to 0. A side with one triangle leaves 1 in its direction
                    // and -1 in the other, and Count takes only the 1. Where a long side meets two
                    // short ones, all three stay open, so a corner in the middle of a neighbour's
                    // side is found even when there is no visible gap.
                    ++sides[{a, b}], --sides[{b, a}];
                }
    }
    int Count() const {
        return int(std::count_if(sides.begin(), sides.end(), [](const auto& side) { return side.second > 0; }));
    }

private:
    std::map<std::pair<Corner, Corner>, int> sides;
};

int CountOpenSides(const TerrainQuadTree& ground) {
    OpenSides sides;
    ground.ForEachQuad([&](TerrainQuad& quad) {
        const TerrainQuadMeshData& data = TerrainQuadRenderer::Of(quad).meshData();
        // The simplified mesh has lost its regular grid, so a corner's place can't be worked out
        // from its index. The decimator's points have the same order as the mesh's corners.
        sides.Add(quad, data.terrainMesh->data(), [&](std::uint32_t i) { return data.edgeDecimator.points[i]; });
    });
    return sides.Count();
}

// How far apart quads have a corner that they share, for each metre between it and the eye
double WidestGap(const TerrainQuadTree& ground) {
    std::map<Corner, Double3> places;
    double widest = 0;
    ground.ForEachQuad([&](TerrainQuad& quad) {
        const TerrainQuadMeshData& data = TerrainQuadRenderer::Of(quad).meshData();
        for (std::size_t i = 0; i < data.edgeDecimator.points.size(); ++i) {
            const Double3 place = data.origin + Double3(data.terrainMesh->data().positions[i]);
            // The first quad that has a corner sets its place, and later ones are compared with
            // that. try_emplace leaves the known place alone when the corner is there already.
            const Double3 known = places.try_emplace(OnCube(quad, data.edgeDecimator.points[i]), place).first->second;
            // Divided by the distance to the eye, since only the angle of a gap matters. The 1e-5
            // allowed in the test is 1 cm at 1 km, or 1 m at 100 km.
            widest = std::max(widest, Double3::Distance(known, place) / Double3::Distance(place, ground.viewPosition));
        }
    });
    return widest;
}
}

class QuadTree : public PictureTest {};

// On a side, a corner, a pole and between them; then up and away.
TEST_F(QuadTree, ClosesTheGroundWhereverTheViewGoes) {
    // One tree goes through all the views, so each starts with the quads of the one before and has
    // to merge as well as split. The last three rise above one place, from 30 m to 1000 km.
    SeenGround moon("Moon");
    const struct {
        Double3 from;
        double height;
    } views[] = {{{1, 0.2, 0.1}, 1e5}, {{1, 1, 0.001}, 30}, {{1, 1, 1}, 300},   {{-1, -1, -1}, 2000}, {{0, -1, 0}, 30},
                 {{-1, 0, -1}, 500},   {{0, 1, -1}, 30},    {{0, 1, -1}, 3000}, {{0, 1, -1}, 1e6}};
    int fewest = 1000, most = 0;
    for (const auto& [from, height] : views) {
        moon.LookFrom(from, height);
        SCOPED_TRACE(height);
        EXPECT_EQ(CountOpenSides(*moon.tree), 0);
        EXPECT_LT(WidestGap(*moon.tree), 1e-5);
        fewest = std::min(fewest, moon.tree->QuadCount());
        most = std::max(most, moon.tree->QuadCount());
    }
    // Without these two, a tree that stays at its base quads or never merges would pass, since its
    // ground is closed as well.
    EXPECT_GT(most, 100);
    EXPECT_LT(fewest, 40) << "from afar, few are left";
}

// A low orbit, 100 km a frame. What is seen when time runs normally again is what anyone sees there.
TEST_F(QuadTree, BuildsNoGroundThatATimeWarpLeavesAtOnce) {
    const auto quadsOf = [](const SeenGround& ground) {
        std::set<std::uint64_t> ids;
        for (const auto& [id, quad] : ground.tree->quadsById) ids.insert(id);
        return ids;
    };
    // The second ground makes no flight. It shows what a tree builds that comes straight to the
    // place where the first one ends.
    SeenGround moon("Moon"), calm("Moon");
    moon.LookFrom({1, 0, 0}, 1e9);
    const std::set<std::uint64_t> far = quadsOf(moon);
    TimewarpManager clock;
    // Stands for a time warp until it's set back below.
    clock.realtimePhysics = false;
    const double radius = moon.planet.radius + 20e3;
    Double3 place;
    for (int frame = 0; frame < 60; ++frame) {
        // 100 km of arc divided by the radius is the angle for one frame.
        const double turn = frame * 100e3 / radius;
        place = Double3(std::cos(turn), std::sin(turn), 0.1) * radius;
        moon.FlyTo(place);
        // Gives whatever was begun the chance to be finished, so that unchanged quads in the end
        // mean that none was built, and not that they were late.
        Tasks::FinishWork();
    }
    EXPECT_EQ(quadsOf(moon), far);
    clock.realtimePhysics = true;
    for (SeenGround* ground : {&moon, &calm}) ground->LookFrom(place, 20e3);
    EXPECT_EQ(quadsOf(moon), quadsOf(calm));
    // Close to the ground there must be many more quads than from afar, or the comparison above
    // would say nothing about splitting.
    EXPECT_GT(quadsOf(moon).size(), 2 * far.size());
}

// Quads are only looked at when the view has moved far enough. On many ways in small steps and leaps, with clouds
// because they are made quickly: whatever is due is done, all sides fit, and what the eye can see is drawn.
TEST_F(QuadTree, ForgetsNoQuadOnAnyWay) {
    SeenGround earth("Earth");
    TerrainQuadTree clouds(*earth.terrain, earth.planet, true);
    clouds.BuildBaseQuads();
    std::mt19937 random(5);
    const auto within = [&](double from, double to) { return std::uniform_real_distribution(from, to)(random); };
    const double radius = earth.planet.radius;
    // Whether the line from the eye to a point clears the ball. It takes the spot on the line
    // nearest to the middle, held between both ends: from (2, 0) to (-2, 0) that is halfway, at
    // (0, 0), so the point is hidden. The extra metre keeps lines that just graze the ball from
    // counting.
    const auto sees = [&](const Double3& eye, const Double3& point) {
        const Double3 way = point - eye;
        const double nearest = std::clamp(-Double3::Dot(eye, way) / Double3::Dot(way, way), 0.0, 1.0);
        return (eye + way * nearest).magnitude() > radius + 1;
    };
    Double3 eye(radius * 3, 0, 0), way;
    int most = 0, fewestDrawn = 1000;
    for (int i = 0; i < 1500; ++i) {
        // The exponent is random, so steps of 10 m are as common as those of 100 km. Each way is
        // kept for ten steps, which lets small moves add up until a quad is due.
        if (i % 10 == 0) way = Double3(within(-1, 1), within(-1, 1), within(-1, 1)) * std::pow(10, within(1, 5.5));
        const Double3 there = eye + way;
        // Keeps the direction but holds the eye between 10 m above the radius and four radii from
        // the middle, so that no way leads into the ground or out into space for good.
        eye = there.normalized() * std::clamp(there.magnitude(), radius + 10, radius * 4);
        while (clouds.Update(eye)) {}
        // Below zero, the view would have come past the point at which the quad had to be split,
        // and the tree would have missed it.
        for (const auto& [id, quad] : clouds.quadsById) ASSERT_GE(quad->DistanceToSplitThreshold(), 0);
        int drawn = 0;
        clouds.ForEachQuad([&](TerrainQuad& quad) {
            const CloudQuadMeshData& data = static_cast<CloudQuadRenderer&>(*quad.renderer).data();
            const auto isSeen = [&](const Vector3& corner) { return sees(eye, data.origin + Double3(corner)); };
            // A quad may be hidden only if none of its corners can be seen. The other way round is
            // allowed: a quad that is shown without need costs time but leaves no hole.
            EXPECT_TRUE(quad.isShown() || std::ranges::none_of(data.mesh->data().positions, isSeen));
            drawn += quad.isShown();
        });
        // Failures within the lambda don't end the test, so it's stopped here, at the first step
        // that went wrong.
        ASSERT_FALSE(HasFailure()) << "step " << i << ", " << eye.magnitude() - radius << " m up";
        most = std::max(most, clouds.QuadCount());
        fewestDrawn = std::min(fewestDrawn, drawn);
        if (i % 100 != 0) continue;
        OpenSides sides;
        clouds.ForEachQuad([&](TerrainQuad& quad) {
            sides.Add(quad, static_cast<CloudQuadRenderer&>(*quad.renderer).data().mesh->data(), [](std::uint32_t i) {
                // Clouds have a plain grid of 9 by 9 corners, row after row. Corner 13 is in row 1
                // and column 4, which gives (0, -0.75).
                const std::uint32_t row = i / 9;
                return Vector2(float(i % 9) / 4 - 1, float(row) / 4 - 1);
            });
        });
        EXPECT_EQ(sides.Count(), 0);
    }
    EXPECT_GT(most, 60);
    EXPECT_LT(fewestDrawn, 30);
}

// Where a way from the planet's middle leaves a piece of ground: metres above the radius.
std::optional<double> HeightOn(const MeshData& mesh, const Double3& origin, const Double3& way, double radius) {
    const auto& triangles = mesh.subMeshes[0];
    for (std::size_t i = 0; i < triangles.size(); i += 3) {
        const auto corner = [&](std::size_t k) { return origin + Double3(mesh.positions[triangles[i + k]]); };
        const Double3 a = corner(0), b = corner(1), c = corner(2);
        // Positive when the way passes on the inner side of the plane through the planet's middle
        // and this edge. If that holds for all three edges, it goes through the triangle. The
        // small tolerance in the test below makes a way right on an edge belong to both neighbours
        // and not to neither.
        const auto side = [&](const Double3& from, const Double3& to) {
            return Double3::Dot(Double3::Cross(from, to), way) / radius;
        };
        if (side(a, b) < -1e-6 || side(b, c) < -1e-6 || side(c, a) < -1e-6) continue;
        const Double3 normal = Double3::Cross(b - a, c - a);
        // The way meets the triangle's plane at t = (normal · a) / (normal · way), measured from
        // the planet's middle.
        return Double3::Dot(normal, a) / Double3::Dot(normal, way) - radius;
    }
    return {};
}

TEST_F(QuadTree, DrawsTheGroundThatFeetPlantsAndCamerasStandOnAndTheSeaWhereThingsFloat) {
    constexpr double reach = 100, precision = 0.05;  // metres
    std::mt19937 random(3);
    std::uniform_real_distribution<double> part(-1, 1);
    for (const auto& [name, place] : {std::pair("Moon", PlaceAt(-43.8, 79.3)), std::pair("Earth", PlaceAt(0.5, 0.2)),
                                      std::pair("Mars", PlaceAt(44.9, 45)), std::pair("Mercury", PlaceAt(10, 20)),
                                      std::pair("Venus", PlaceAt(20, 30)), std::pair("Phobos", PlaceAt(5, 5)),
                                      std::pair("Deimos", PlaceAt(5, 5))}) {
        SCOPED_TRACE(name);
        SeenGround ground(name);
        ground.LookFrom(place, 3);
        const HeightSampler& heights = GroundOf(name);
        const int piecesAcross = FinestGrid::QuadCount(ground.planet.radius);
        std::vector<std::pair<const TerrainQuad*, GroundPiece::Result>> near;
        ground.tree->ForEachQuad([&](const TerrainQuad& quad) {
            // A quad's size is its share of a face's side, so 1/1024 means 1024 across. Only the
            // finest quads have the size of the pieces that things stand on.
            if (1 / quad.place.size == piecesAcross) near.emplace_back(&quad, GroundPiece::Make(quad.place, heights));
        });
        for (int i = 0; i < 1000; ++i) {
            const Double3 aside = Double3(part(random), part(random), part(random)) * (reach / heights.radius);
            const Double3 way = (place.normalized() + aside).normalized();
            const double known = ground.planet.heightGenerator->GetTerrainHeight(way);
            int found = 0;
            for (const auto& [quad, piece] : near) {
                const TerrainQuadMeshData& data = TerrainQuadRenderer::Of(*quad).meshData();
                const auto solid = HeightOn(*piece.mesh, piece.place, way, heights.radius);
                if (!solid) continue;
                const auto drawn = HeightOn(data.terrainMesh->data(), data.origin, way, heights.radius);
                EXPECT_NEAR(*solid, known, precision);
                // Ground that is solid but not drawn gives 1e9 here and fails, where an empty
                // value would otherwise be an exception.
                EXPECT_NEAR(drawn.value_or(1e9), known, precision);
                ++found;
            }
            // A way on a border may be found twice, but one that is found in no piece would have
            // been compared with nothing.
            ASSERT_GT(found, 0) << i;
        }
        auto scatters =
            GroundObjectScatter::ReadPlanet(Files::ReadText(Files::Content() / "terrain/objects.json"), name);
        GroundObjectScatter& stones = scatters.back();
        // Stones may be sunk or raised on purpose. Without the offset, their origin has to be
        // right on the ground.
        stones.heightOffset = 0;
        int stoneCount = 0;
        for (const auto& [quad, piece] : near) {
            const GroundObjects placed = GroundObjectPlacement::PlaceObjects(
                heights, *ground.planet.terrainData, ground.planet.hasOceans, stones, quad->place);
            for (const auto& copies : placed.ofMesh)
                for (const InstanceData& copy : copies) {
                    // The last column of the matrix is the translation, counted from the origin of
                    // the quad's objects.
                    const Double3 foot = placed.origin + Double3(Vector3(copy.matrix[3]));
                    EXPECT_NEAR(foot.magnitude() - heights.radius,
                                ground.planet.heightGenerator->GetTerrainHeight(foot), precision);
                    ++stoneCount;
                }
        }
        EXPECT_GT(stoneCount, 100);
        int corners = 0;
        ground.tree->ForEachQuad([&](TerrainQuad& quad) {
            const TerrainQuadMeshData& data = TerrainQuadRenderer::Of(quad).meshData();
            if (!data.waterMesh) return;
            for (const Vector3& corner : data.waterMesh->data().positions) {
                ASSERT_NEAR((data.origin + Double3(corner)).magnitude(), ground.planet.radius + 1, 0.01);
                ++corners;
            }
        });
        // Works both ways: a planet with oceans must have drawn sea here, and a dry one must have
        // none.
        EXPECT_EQ(corners > 0, ground.planet.hasOceans);
    }
}

// Shared textures and combined meshes cost less, and nobody sees them. Over a shore, with sea near and far, and below
// clouds; after a way down, on which others have used the slots before.
TEST_F(QuadTree, LooksTheSameWhenQuadsAreDrawnTogether) {
    camera.target = std::make_shared<RenderTexture>(128, 128, PixelFormat::Rgba16F);
    camera.farPlane = 1e7;
    struct Look {
        std::vector<glm::vec4> pixels;
        std::size_t quads = 0, renderers = 0;
    };
    // Draws the same two pictures with the given switches, from a ground that is built anew each
    // time, and collects the pixels one after the other along with the number of quads and
    // renderers.
    const auto look = [&](bool packs, bool combines) {
        DevToggles::packVirtualTexture.value = packs;
        DevToggles::combineChunkMeshes.value = DevToggles::frustumCullCombinedMeshes.value = combines;
        SeenGround earth("Earth", true);
        TerrainQuadTree clouds(*earth.terrain, earth.planet, true);
        clouds.BuildBaseQuads();
        const Double3 up = PlaceAt(0.5, 0.2).normalized(), ahead = Double3::Cross(up, Double3::right).normalized();
        const Double3 eye = up * (earth.planet.radius + 2000);
        // First from 20 km, so that the quads of the view from 2 km get slots that others have had
        // and given back.
        earth.LookFrom(up, 20000);
        Look seen;
        for (const double climb : {-0.5, 0.3}) {
            const Double3 way = (ahead + up * climb).normalized();
            // The cone must hold the corners of the square picture, which are √2 times as far from
            // its middle as the sides: at 60 degrees, atan(1.414 × 0.577) is 39 degrees and not
            // 30. It's set before the updates, as the trees choose their quads by it.
            for (TerrainQuadTree* tree : {earth.tree.get(), &clouds})
                tree->SetViewCone(way, std::atan(std::sqrt(2) * std::tan(camera.fieldOfView / 2 * degrees)));
            earth.LookFrom(up, 2000);
            while (clouds.Update(eye)) {}
            earth.terrain->PrepareDrawing({.planetRadius = earth.planet.radius, .camera = eye, .dirToSun = up},
                                          NoRotation());
            camera.transform().SetPose(eye, LookRotation(way, up));
            camera.Render();
            std::ranges::copy(camera.target->ReadNumbers(), std::back_inserter(seen.pixels));
        }
        for (const TerrainQuadTree* tree : {earth.tree.get(), &clouds})
            tree->ForEachQuad([&](TerrainQuad&) { ++seen.quads; });
        seen.renderers = earth.terrain->quadsHolder->GetAllBelow<Renderer>().size();
        earth.terrain->quadsHolder->SetActive(false);  // out of the next picture
        return seen;
    };
    const Look alone = look(false, false), packed = look(true, false), combined = look(true, true);
    for (const Look& other : {packed, combined}) {
        int differences = 0;
        // A pixel may differ by 0.01 and a hundredth of its own length, so a bright one of length
        // 9 has 0.1 to spare. Each look has two pictures of 128 by 128, which makes 32768 pixels.
        for (std::size_t i = 0; i < alone.pixels.size(); ++i)
            differences += glm::distance(alone.pixels[i], other.pixels[i]) > 0.01f * (1 + glm::length(alone.pixels[i]));
        EXPECT_LT(differences, 20) << "of " << alone.pixels.size() << " pixels";
    }
    // Three empty pictures would agree as well. The first and the last pixel come from different
    // views, one down and one up.
    EXPECT_GT(glm::distance(alone.pixels.front(), alone.pixels.back()), 0.01f) << "something is drawn";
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
    // Called once and without finishing the work, so the tree is destroyed while new quads are on
    // their way.
    moon.FlyTo({0, moon.planet.radius + 100, 0});  // begins to split there
    moon.tree = nullptr;
    // Lets the late work arrive when its tree has gone, and then runs a frame for whatever is only
    // cleared away there. None of it may leave an object below the holder.
    Tasks::FinishWork();
    Frame::Run(1 / 60.0);
    EXPECT_TRUE(moon.terrain->quadsHolder->children().empty());
}

// The ice of one pole isn't that of the other.
TEST_F(QuadTree, PaintsEachLandmarkInItsOwnShape) {
    Planet& earth = RealGround().GetPlanet("Earth");
    const TerrainTextureArrays::Loading textures = TerrainTextureArrays::LoadPlanetTextures(earth);
    while (!textures.IsDone()) Frame::Run(0.01);
    textures.pack();
    textures.unloadSources();
    const TerrainGlobalData& ground = *earth.terrainData;
    for (std::size_t i = 0; i < ground.landmarks.size(); ++i) {
        // Without colours there is no mask to compare.
        if (!ground.landmarks[i].HasColours()) continue;
        const auto& [array, slice] = ground.terrainRuntimeData->landmarks[i].maskTex;
        // The slice remembers which texture it was filled from. A wrong index would give a
        // landmark the shape of another, which is still a valid mask and would go unnoticed
        // otherwise.
        EXPECT_EQ(ground.packedArrays->landmarkMasks[std::size_t(array)].sourceGUIDs[std::size_t(slice)],
                  ground.landmarks[i].packedMaskTex.assetGuid);
    }
    TerrainTextureArrays::ReleasePlanetArrays(earth);
}
