/*
 * Checks how much wind the parts catch, where it takes hold, and where wings carry. DragTest makes
 * cubes with a collider whose name decides its use, while StackTest puts real parts into a rocket
 * and asks DragManager for the sum. Weights are compared with areas worked out by hand, positions
 * with the centres of the sides that face the wind.
 */
#include "engine/physics/Collider.h"
#include "game/ships/aero/LiftModule.h"
#include "game/ships/parts/PartsLoader.h"
#include "game/ships/parts/shapes/meshes/PolygonPrismMesh.h"
#include "game/tools/core/scene/SceneState.h"
#include "tests/game/ships/parts/TestRocket.h"

namespace {
constexpr float disc = 3.1415927f;  // the area of a disc of radius 1

class DragTest : public SceneTest {
protected:
    void SetUp() override { SceneState::gameManager = scene.Add("manager").Add<WorldController>(); }
    struct WorldController : Component {};

    MeshDragModule& AddCube(const std::string& name = "Collider") {
        Part& part = scene.Add("cube").Add<Part>();
        part.object().AddChild(name).Add<BoxCollider>();
        return part.object().Add<MeshDragModule>();
    }
};

void ExpectSample(const DragSample& sample, float weight, const Vector3& position) {
    EXPECT_NEAR(sample.weight, weight, 1e-4);
    EXPECT_LT(glm::distance(sample.position, position), 1e-4);
}
}

TEST_F(DragTest, ACubeFeelsTheWindOnTheSidesThatFaceIt) {
    // Both parts of a unit flow over an edge. The two sides then count with a squared cosine of
    // 0.5 each, so 2 × 0.5 × 0.64 is again 0.64, and the centre lies midway between the sides'
    // own. Head-on, doubling the scale makes the area four times as large: 4 × 0.64 = 2.56.
    const float slanted = std::sqrt(0.5f);
    const struct {
        const char* name;
        Double3 scale, turn;
        Vector3 flow;
        float weight;
        Vector3 centre;
    } cases[] = {
        {"head-on", {1, 1, 1}, {}, {1, 0, 0}, 0.64f, {-0.5f, 0, 0}},
        {"twice as large", {2, 2, 2}, {}, {1, 0, 0}, 2.56f, {-1, 0, 0}},
        {"turned with its wind", {1, 1, 1}, {0, 90, 0}, {0, 0, 1}, 0.64f, {0, 0, -0.5f}},
        {"mirrored", {-1, 1, 1}, {}, {1, 0, 0}, 0.64f, {-0.5f, 0, 0}},
        {"over an edge", {1, 1, 1}, {}, {slanted, slanted, 0}, 0.64f, {-0.25f, -0.25f, 0}},
    };
    for (const auto& [name, scale, turn, flow, weight, centre] : cases) {
        SCOPED_TRACE(name);
        MeshDragModule& cube = AddCube();
        cube.transform().SetLocalScale(scale);
        cube.transform().SetLocalRotation(FromEuler(turn));
        // Comes after the scale and the turn, so that the set-up sees the cube as it will stand in
        // the wind.
        cube.TestDragSetup();
        ExpectSample(cube.GetDrag(flow), weight, centre);
    }
}

TEST_F(DragTest, CollidersServeByTheirNames) {
    const struct {
        const char* name;
        bool drag, water, stays;
        const char* error;
    } cases[] = {{"Collider", true, true, true, ""},
                 {"Drag", true, false, false, ""},
                 {"Convex", false, true, true, ""},
                 {"Trigger", false, false, true, ""},
                 {"collider", false, false, true,
                  "Part cube has a collider named 'collider'. Valid keywords are: Collider, Drag, Convex."}};
    std::string error;
    // The listener refers to the local `error`, so it has to be taken off before the test returns.
    // It keeps the last line logged.
    const int ear = Log::Listen([&](const LogLine& line) { error = line.text; });
    for (const auto& [name, drag, water, stays, complaint] : cases) {
        SCOPED_TRACE(name);
        error.clear();
        Part& part = *AddCube(name).object().Get<Part>();
        const auto meshes = PartColliderUtility::GetColliderMeshes(part, true);
        // The bools serve as counts here: true is one mesh, false is none.
        EXPECT_EQ(meshes.drag.size(), drag);
        EXPECT_EQ(meshes.water.size(), water);
        // A collider named "Drag" is gone once its mesh has been taken; the others stay on the
        // part.
        EXPECT_EQ(part.object().GetAllBelow<Collider>().size(), stays);
        // "Trigger" is passed over in silence, while "collider" brings the complaint: the case of
        // the letters counts.
        EXPECT_EQ(error, complaint);
    }
    Log::StopListening(ear);
}

TEST_F(DragTest, ARoundProfileAnswersForAllSides) {
    ProfileDragModule& cylinder = scene.Add("ring").Add<ProfileDragModule>();  // radius and height 1
    cylinder.InitializeDrag({});
    // Wind that blows upwards meets the underside, at height 0.
    ExpectSample(cylinder.GetDrag({0, 1, 0}), disc, {0, 0, 0});
    EXPECT_NEAR(cylinder.GetDrag({0, -1, 0}).weight, disc, 0.02);
    const DragSample side = cylinder.GetDrag({-1, 0, 0});
    EXPECT_NEAR(side.weight, disc / 2, 0.05);  // the squared cosine over half a turn
    // Weighted by the squared cosine, the mean x of the half ring is (4/3) / (π/2), about 0.85. A
    // plain mean would give 2/π, about 0.64, and fail.
    EXPECT_GT(side.position.x, 0.7);
    EXPECT_NEAR(side.position.y, 0.5, 0.01);
}

// Real parts, joined as the building bay does it
class StackTest : public DragTest {
protected:
    void SetUp() override {
        DragTest::SetUp();
        loader.LoadAllPartsNow();
    }
    Part& Put(const char* name, double height) {
        Part& part = loader.CreatePart(name);
        part.object().SetParent(&stack.object);
        part.transform().SetPosition({0, height, 0});
        stack.group().parts.push_back(&part);
        return part;
    }
    // Marks the two magnets as taken and moves nothing, so the caller has to put the parts at
    // heights that fit.
    static void Join(Part& lower, Part& upper) {
        lower.magnetData[0].SetOccupied(true), upper.magnetData[1].SetOccupied(true);
    }
    DragSample Drag(const Vector3& flow) {
        // Hands the parts over again on each call, so that those put, joined or moved since the
        // last one are counted as they now stand.
        DragManager::OnSetParts(stack.rocket);
        return DragManager::GetDrag(stack.rocket, flow);
    }
    PartsLoader& loader = scene.Add("base").Add<PartsLoader>();
    TestRocket stack{scene};
};

TEST_F(StackTest, JoinedFacesAreOutOfTheWind) {
    Part& lower = Put("Short_Tank", 0);
    const float one = Drag({0, -1, 0}).weight;
    Join(lower, Put("Short_Tank", 1.25));
    const DragSample two = Drag({0, -1, 0});
    // A single tank shows the wind its top, a disc of radius 1. If the covered top of the lower
    // tank still counted in the stack, the weight would be near 6.28 and the centre near 1.875,
    // halfway between the tops.
    EXPECT_NEAR(one, disc, 0.1);
    EXPECT_NEAR(two.weight, one, 0.05);
    EXPECT_NEAR(two.position.y, 2.5, 0.1) << "at the top of the upper one";
}

TEST_F(StackTest, WhatLiesInsideAnInterstageIsOutOfTheWind) {
    Part &interstage = Put("Interstage", 0), &engine = Put("Vacuum_Engine", 0.1);  // 1.875 m high
    ProfileDragModule& wall = *interstage.GetModule<ProfileDragModule>();
    // The engine counts as exposed when the whole rocket catches clearly more wind than the wall
    // does alone. The wall is asked anew each time, since its points change below.
    const auto engineIsInTheWind = [&] { return Drag({1, 0, 0}).weight > wall.GetDrag({1, 0, 0}).weight + 0.1f; };
    EXPECT_TRUE(engineIsInTheWind());
    // The wall now reaches from 0 to 2.5 m, past the engine's top at 0.1 + 1.875 = 1.975 m.
    wall.SetPoints({{1, 0}, {1, 2}});  // in units of 1.25 m
    EXPECT_FALSE(engineIsInTheWind());
    engine.transform().SetPosition({0.8, 0.1, 0});
    EXPECT_TRUE(engineIsInTheWind()) << "a side sticks out";
}

TEST_F(DragTest, WingsKnowWhereTheyCarry) {
    SceneObject& object = scene.Add("wing");
    LiftModule& lift = object.Add<LiftModule>();
    lift.area = object.AddChild("marker");
    lift.area->transform.SetLocalScale({-2, 1, 3});
    lift.area->transform.SetLocalPose({1, 2, 3}, FromEuler({0, 0, 45}));
    // The wing's own pose must not show in the results below, which are in the wing's frame.
    object.transform.SetLocalPose({7, 8, 9}, FromEuler({10, 20, 30}));
    lift.liftAreaSourceType = LiftAreaSourceType::Transform;
    lift.Initialize();
    // The marker's x and z scales give the area, without the sign: 2 × 3.
    EXPECT_EQ(lift.liftArea, 6);
    EXPECT_LT(glm::distance(lift.centerOfLift, Vector3(1, 2, 3)), 1e-5);
    // The marker's y axis, turned by 45 degrees about z.
    EXPECT_LT(glm::distance(lift.liftDirection, Vector3(-std::sqrt(0.5f), std::sqrt(0.5f), 0)), 1e-5);

    lift.liftAreaSourceType = LiftAreaSourceType::PolygonMeshGenerator;
    // The marker has no polygon yet, and this source can't do without one.
    EXPECT_ANY_THROW(lift.Initialize());
    lift.area->Add<PolygonPrismMesh>().points = {{0, 0, 0}, {2, 0, 0}, {2, 0, 1}, {0, 0, 1}};
    // At scale one the polygon's 2 × 1 corners give the area of 2 as they stand.
    lift.area->transform.SetLocalScale(Double3::one);
    lift.Initialize();
    EXPECT_EQ(lift.liftArea, 2);
    // The polygon's centre (1, 0, 0.5) is turned with the marker and then shifted by its place, to
    // about (1.71, 2.71, 3.5).
    const Double3 middle = FromEuler({0, 0, 45}) * Double3{1, 0, 0.5} + Double3{1, 2, 3};
    EXPECT_LT(glm::distance(lift.centerOfLift, Vector3(middle)), 1e-5);
}

TEST_F(StackTest, EveryPartFeelsTheWind) {
    // A slanted flow has a share along each axis, so a flat part is met whichever axis it faces.
    for (const Part* part : loader.parts())
        EXPECT_GT(DragModule::Of(PartsLoader::CreatePart(*part))->GetDrag(Normalized(Vector3(1, 1, 1))).weight, 0)
            << part->object().name;
    std::string complaint;
    // A "Convex" collider serves for water alone, so the cube has a collider and still nothing to
    // use for drag.
    MeshDragModule::TestSetupDrag([&](const std::string& text) { complaint = text; },
                                  *AddCube("Convex").object().Get<Part>());
    EXPECT_EQ(complaint, "cube / DragMesh has no colliders to use for drag");
}
