/*
 * Checks the steps that turn ships into the shapes of their re-entry fire, from packing rectangles
 * to drawing a skirt. Collider meshes are reduced to faces, edges and corners; from these come the
 * outlines across the airstream, and each ship gets a place in a shared atlas. The outlines'
 * closed rings are the kind of input a skirt stands on. Most cases use a unit cube or a triangle,
 * so that counts and lengths can be worked out by hand.
 */
#include <random>

#include "engine/graphics/Mesh.h"
#include "engine/graphics/shaders/Shader.h"
#include "engine/math/RectanglePacker.h"
#include "engine/physics/Collider.h"
#include "game/ships/aero/reentry/AeroData.h"
#include "game/ships/aero/reentry/AeroManager.h"
#include "game/ships/aero/reentry/ReentryColliders.h"
#include "game/ships/aero/reentry/ReentryMeshGenerator.h"
#include "game/ships/aero/reentry/SkirtMeshGenerator.h"
#include "tests/engine/graphics/TestPicture.h"
#include "tests/game/space/planets/TestSystem.h"

TEST(RectanglePacker, NothingOverlapsAndLittleIsWasted) {
    // A fixed seed, so that a failure comes back with the same sizes, which run from 100 to 2099.
    std::mt19937 random(7);
    for (const int count : {1, 2, 5, 30}) {
        SCOPED_TRACE(count);
        std::vector<glm::ivec2> sizes;
        std::int64_t used = 0;
        for (int i = 0; i < count; ++i) {
            sizes.emplace_back(100 + random() % 2000, 100 + random() % 2000);
            used += std::int64_t(sizes.back().x) * sizes.back().y;
        }
        const PackedRectangles packed = PackRectangles(sizes);
        for (int a = 0; a < count; ++a) {
            const glm::ivec2 low = packed.corners[a], high = low + sizes[a];
            EXPECT_TRUE(low.x >= 0 && low.y >= 0 && high.x <= packed.size.x && high.y <= packed.size.y);
            for (int b = 0; b < a; ++b) {
                const glm::ivec2 other = packed.corners[b], end = other + sizes[b];
                // Two rectangles are apart if one ends before the other begins on either axis.
                // Shared borders are allowed, and b < a looks at each pair once.
                EXPECT_TRUE(high.x <= other.x || end.x <= low.x || high.y <= other.y || end.y <= low.y);
            }
        }
        // Up to a third of the sheet may stay empty: a used area of 2 may take a sheet of just
        // under 3.
        EXPECT_LT(double(packed.size.x) * packed.size.y, double(used) * 1.5);
    }
}

TEST(AeroData, HeatAndOpacitiesFollowTheirFormulas) {
    TestSystem system;
    system.home.hasAtmosphere = true;
    const Location place{0, &system.home, true, {0, system.home.radius, 0}, {}};
    AeroData data;
    // Powers of 1 and no offset leave figures that can be checked by hand: the plain case fits
    // 1000 × 0.001 / 0.001 = 1000. Climbing at 100 costs 350, as if the speed were 650. The softly
    // limited case would come to 2600 without its limit and is held at 2400.
    data.velPow = 1, data.densityPow = 1, data.m = 0.001f, data.tempOffset = 0;
    const struct {
        const char* name;
        double v, climb, density;
        float temperature;
    } cases[] = {{"plain", 1000, 0, 0.001, 1000},
                 {"no hotter than its speed allows", 650, 0, 1, 1800},
                 {"climbing counts as slower", 1000, 100, 0.001, 650},
                 {"softly limited", 1500, 0, 0.0026 / 1.5, 2400},
                 {"slow ones stay cold", 300, 0, 1, -300}};
    for (const auto& [name, v, climb, density, temperature] : cases)
        EXPECT_NEAR(data.GetTemperature({v, climb, density}, place), temperature, 0.5) << name;

    EXPECT_EQ(AeroData::GetReentryOpacity(700), 0.5f);
    EXPECT_EQ(AeroData::GetReentryOpacity(-5), 0);
    EXPECT_NEAR(AeroData::GetShockOpacity(200, 300, 0.001f, -2000), 1 / 3.0, 1e-5);
    // This call and the next each change one argument of the 1/3 case, so the zero can be put down
    // to that argument.
    EXPECT_EQ(AeroData::GetShockOpacity(200, 300, 0.001f, 10), 0) << "where the air glows";
    EXPECT_EQ(AeroData::GetShockOpacity(200, 120, 0.001f, -2000), 0) << "too slow";
}

class ReentryShapeTest : public SceneTest {
protected:
    // The mesh comes from an unscaled box on another object, so the scale reaches the collider
    // only through the transform of "cube".
    ReentryCollider AddCube(const Double3& scale = Double3::one) {
        SceneObject& object = scene.Add("cube");
        object.transform.SetLocalScale(scale);
        return {object, std::make_shared<ReentryMeshData>(
                            *PartColliderUtility::CreateBoxMesh(scene.Add("box").Add<BoxCollider>()))};
    }
};

TEST_F(ReentryShapeTest, ACubeHasItsFacesEdgesAndCorners) {
    const ReentryCollider collider = AddCube();
    const ReentryMeshData& cube = *collider.data;
    EXPECT_EQ(cube.vertices.size(), 8u);
    EXPECT_EQ(cube.faceNormals.size(), 6u);
    // Cut into 12 triangles, a cube has 18 edges; the 6 diagonals within its flat sides must not
    // count.
    EXPECT_EQ(cube.edges.size(), 12u);
    // The edges that meet at a corner, again without the diagonals.
    for (const auto& edges : cube.vertexEdges) EXPECT_EQ(edges.size(), 3u);
    // Two triangles of three indices for each side.
    for (const auto& face : cube.faceVertices) EXPECT_EQ(face.size(), 6u);
}

TEST_F(ReentryShapeTest, ASquareFrontIsOutlinedByASquare) {
    // A negative scale turns the winding of the triangles round, which must change neither the
    // outline nor its outward directions.
    for (const double side : {1.0, -1.0}) {  // mirrored parts have the same outline
        ObjectData object;
        object.airstreamDirection = {1, 0, 0};
        object.CollectPoints(AddCube({side, 1, 1}), 60, true);
        ASSERT_EQ(object.outlines.size(), 1u);
        const ObjectData::Ring& ring = object.outlines.front();
        // Four corners, with the first repeated at the end to close the ring.
        ASSERT_EQ(ring.size(), 5u);
        EXPECT_EQ(ring.front().position, ring.back().position);
        for (const OutlinePoint& point : ring) {
            // The outline lies on the side towards the airstream direction, half a side from the
            // middle.
            EXPECT_NEAR(point.position.x, 0.5, 1e-6);
            EXPECT_NEAR(point.sideDirection.x, 0, 1e-6);
            // At a corner, a direction along the diagonal gives about 0.71. One that leaned to a
            // single side would give exactly 0.5 and fail.
            EXPECT_GT(glm::dot(point.sideDirection, point.position), 0.5) << "outwards";
        }
        // The distance grows along the ring, so the closing point has gone round four sides of
        // length 1.
        EXPECT_NEAR(ring.back().distance - ring.front().distance, 4, 1e-3);
        // The front side alone, as two triangles.
        EXPECT_EQ(object.surfaceIndices.size(), 6u);
    }
}

TEST_F(ReentryShapeTest, TheAtlasHoldsEachShipInItsOwnPlace) {
    const ReentryCollider small = AddCube(), large = AddCube({4, 8, 2});
    std::vector<ObjectData> ships(3);
    // The ships hold pointers to the two colliders, which therefore have to outlive them.
    ships[0].colliders = {{nullptr, &small}}, ships[0].airstreamDirection = {0, 0, 1};
    ships[1].colliders = {{nullptr, &large}}, ships[1].airstreamDirection = Normalized(Vector3(1, 2, -3));
    ships[2].colliders = {{nullptr, &small}};  // moves with the air
    const AeroAtlas atlas = AeroManager::RunPacker(ships, 0.5f);
    // The packer takes the third ship, which has no airstream direction, out of the caller's list.
    ASSERT_EQ(ships.size(), 2u);
    for (const ObjectData& ship : ships) {
        double nearest = 1e9;
        for (const Vector3& corner : ship.colliders[0].shape->data->vertices) {
            const glm::dvec4 world = ship.colliders[0].shape->holder->transform.localToWorld() * glm::dvec4(corner, 1);
            // The matrix takes world positions, so each corner first goes through its holder's
            // transform, scale included. The result has the place in the atlas in x and y and the
            // depth in z.
            const glm::dvec4 there = ship.uvMatrix * world;
            EXPECT_TRUE(there.x > ship.depthUvRect.x && there.x < ship.depthUvRect.z);
            EXPECT_TRUE(there.y > ship.depthUvRect.y && there.y < ship.depthUvRect.w);
            // More than 99 of the depth must stay free behind the hindmost corner.
            EXPECT_LT(there.z, atlas.size.z - 99);
            nearest = std::min(nearest, there.z);
        }
        // Depth starts at the corner that comes first, so no part of the ship lies before 0.
        EXPECT_NEAR(nearest, 0, 1e-6) << "the foremost corner";
    }
    const glm::vec4 a = ships[0].depthUvRect, b = ships[1].depthUvRect;
    // The rectangles hold their low corner in x and y and their high one in z and w; they must be
    // apart on at least one axis.
    EXPECT_TRUE(a.z <= b.x || b.z <= a.x || a.w <= b.y || b.w <= a.y);
}

TEST_F(ReentryShapeTest, RingsRiseFromTheEdgesOfAnUnderside) {
    ReentryMeshGenerator& generator = scene.Add("rings").Add<ReentryMeshGenerator>();
    generator.input = scene.Add("model").Add<Renderer>();
    generator.output = scene.Add("result").Add<Renderer>();
    MeshData triangle;
    triangle.positions = {{0, 0, 0}, {1, 0, 0}, {0, 0, 1}};
    // The normals point down, which makes this flat triangle an underside.
    triangle.normals.assign(3, {0, -1, 0});
    triangle.subMeshes = {{0, 1, 2}};
    generator.input->mesh = std::make_shared<Mesh>(triangle);
    generator.Rebuild();
    const MeshData& rings = generator.output->mesh->data();
    EXPECT_EQ(rings.positions.size(), 24u);
    EXPECT_EQ(rings.subMeshes[0].size(), 42u * 3);
    // The triangle lies at y = 0, so raising by 0.275 and pushing 0.15 along the normal (0, -1, 0)
    // leaves 0.125.
    EXPECT_NEAR(rings.positions[12].y, 0.275 - 0.15, 1e-5) << "raised half-way up, and pushed out downwards";
}

TEST(SkirtMeshGenerator, QuadsJoinNeighboursOfOneRing) {
    // Points 0 to 2 are one ring, 3 and 4 the next. A quad joins a point to its successor, so the
    // last of each ring, 2 and 4, is skipped; otherwise a quad would run across to the next ring.
    // The second argument gives the same pattern twice.
    const std::vector<int> skip = SkirtMeshGenerator::BuildSkipQuads({3, 2}, 2);
    EXPECT_EQ(skip, (std::vector<int>{0, 0, 1, 0, 1, 0, 0, 1, 0, 1}));
}

using SkirtTest = PictureTest;

TEST_F(SkirtTest, ASheetStandsOnItsRingAndBuffersServeAgain) {
    std::vector<SkirtMeshGenerator::SkirtBasePoint> ring(4);
    for (int i = 0; i < 4; ++i) {
        // 2.0944 is a third of a turn, and the remainder brings the fourth point back onto the
        // first, closing the ring as the outlines are closed.
        const float angle = float(i % 3) * 2.0944f;
        ring[i].position = ring[i].sideDirection = {std::cos(angle), std::sin(angle), 0};
        ring[i].offset = {0, 0, 1};
    }
    ComputeBufferList pool;
    // The points are read from buffers by index. Their fields are float arrays because a vec3 in a
    // std430 buffer is aligned to 16 bytes, which would shift the fields after it; as written, a
    // point takes 12 floats, or 48 bytes.
    Shader::Make("TestSkirt", R"(
#cull off
#vertex
struct MeshPoint { float position[3], offset[3], auxPair[2], uv[4]; };
layout(std430) readonly buffer MeshPoints { MeshPoint points[]; };
layout(std430) readonly buffer Indices { int corners[]; };
void main() {
    float place[3] = points[corners[gl_VertexID]].position;
    gl_Position = worldToScreen * vec4(ObjectToWorld(vec3(place[0], place[1], place[2])), 1);
}
#fragment
out vec4 pixel;
void main() { pixel = vec4(0, 1, 0, 1); }
)");
    SkirtMeshGenerator::DrawDefaultSkirt({ring}, {{0, 0}, {9, 3}}, pool,
                                         {.material = std::make_shared<Material>("TestSkirt"), .camera = camera});
    camera.transform().SetPosition({0, 0, -2});
    EXPECT_EQ(PixelAt(32, 32).y, 0) << "inside the ring";
    EXPECT_EQ(PixelAt(32, 60).y, 1) << "the sheet around it";

    const auto first = pool.GetBuffer(7, 4);
    pool.Reset();
    // Four requests of another size must not use up the buffer of 7, which has to come back as the
    // same object after the reset.
    for (int i = 0; i < 4; ++i) pool.GetBuffer(1, 4);
    EXPECT_EQ(pool.GetBuffer(7, 4), first);
}
