/*
 * Checks where colliders stand and what queries find there: rays, swept spheres, touches and
 * closest points. The tests build small scenes, change them and ask again, mostly without running
 * a frame, so the answers must follow the scene by themselves. Shapes are tried mirrored, scaled,
 * as part of a body and without one, and read from a template.
 */
#include <nlohmann/json.hpp>

#include "engine/scene/Template.h"
#include "tests/engine/physics/TestBodies.h"

namespace {
class ColliderTest : public BodiesTest {
protected:
    static std::string HitName(const Double3& origin, const Double3& direction, double length = 100) {
        const auto hit = Physics::FirstRayHit(origin, direction, length);
        return hit ? hit->collider->object().name : "nothing";
    }
};
}

TEST_F(ColliderTest, AMirroredHullStandsWhereItIsDrawn) {
    // A wedge without any symmetry, deep in a tree that turns, mirrors and enlarges it
    const std::vector<Double3> corners{{0, 0, 0}, {2, 0, 0}, {0, 1, 0}, {0, 0, 3}};
    // With a body the hull is a piece of a larger shape whose centre of mass lies elsewhere;
    // without one it stands alone. Both must end up in the same place.
    for (const bool moving : {true, false}) {
        SceneObject& body = scene.Add("rocket");
        body.transform.SetPose({10, 20, 30}, FromEuler({10, 20, 30}));
        SceneObject& part = body.AddChild("part");
        part.transform.SetLocalPose({1, 2, 3}, FromEuler({40, 50, 60}));
        // The negative scale turns the wedge inside out, which no rotation can imitate as it has
        // no symmetry.
        part.transform.SetLocalScale({1.25, 1.25, -1.25});
        SceneObject& wedge = part.AddChild("wedge");
        wedge.transform.SetLocalRotation(FromEuler({70, 80, 90}));
        Collider& collider = wedge.Add<ConvexCollider>([&](ConvexCollider& made) { made.hull = Hull(corners); });
        if (moving) body.Add<RigidBody>().SetCentreOfMass({5, 5, 5});
        for (const Double3& corner : corners) {
            // Both points lie on the line from the wedge's centroid (0.5, 0.25, 0.75) through the
            // corner, 0.2 % of the way inside and outside of it. The added numbers are 0.002 times
            // the centroid.
            const Double3 inside = (corner * 0.998 + Double3(0.001, 0.0005, 0.0015)),
                          outside = corner * 1.002 - Double3(0.001, 0.0005, 0.0015);
            const Double3 in = wedge.transform.PointToWorld(inside), out = wedge.transform.PointToWorld(outside);
            // A point inside is its own closest point and comes back unchanged, so the comparison
            // may be exact.
            EXPECT_EQ(collider.ClosestPoint(in), in);
            EXPECT_NE(collider.ClosestPoint(out), out);
            EXPECT_TRUE(Physics::SphereTouches(in, 1e-6));
            EXPECT_FALSE(Physics::SphereTouches(out, 1e-6));
            // The surface lies halfway between the two points. For the farthest corner they are
            // 0.012 m apart, so 0.01 is still long enough.
            EXPECT_TRUE(Physics::FirstRayHit(out, in - out, 0.01));
        }
        body.DestroyNow();
    }
}

TEST_F(ColliderTest, CountsFromTheNextQueryOn) {
    RigidBody& body = AddBody({0, 0, 10});
    EXPECT_EQ(HitName({}, Double3::forward), "body");
    // The arm ends up at z = 10 - 5 = 5, in front of the body. No frame runs in this test, so each
    // query has to notice the change before it.
    SceneObject& arm = body.object().AddChild("arm");
    arm.transform.SetLocalPosition({0, 0, -5});
    BoxCollider& box = AddBox(arm, Double3::one);
    EXPECT_EQ(HitName({}, Double3::forward), "arm");
    EXPECT_EQ(box.body(), &body);
    arm.transform.SetLocalPosition({5, 0, 0});
    EXPECT_EQ(HitName({}, Double3::forward), "body");
    EXPECT_EQ(HitName({5, 0, 0}, Double3::forward), "arm");
    // The arm comes along, from x = 5 to x = 10.
    body.transform().SetPosition({5, 0, 10});
    EXPECT_EQ(HitName({10, 0, 0}, Double3::forward), "arm");
    // Now 11 m wide about x = 10, the box reaches from 4.5 to 15.5, and the ray at 14 meets it.
    // Reshape follows the change of the field.
    box.size = {11, 1, 1};
    box.Reshape();
    EXPECT_EQ(HitName({14, 0, 0}, Double3::forward), "arm");
    EXPECT_NEAR(box.worldBox().lowest.x, 4.5, 1e-9);
    arm.SetActive(false);
    EXPECT_EQ(HitName({10, 0, 0}, Double3::forward), "nothing");
}

TEST_F(ColliderTest, RaysAndSweepsFindTheNearestFirst) {
    AddTerrain([](double, double) { return 0; });
    AddBody({0, 5, 0}, {1, 1, 1}).SetKinematic(true);
    AddBody({0, 8, 0}, {1, 1, 1}).object().layer = Layer::IgnoreRays;
    // The direction has a length of 2, yet distances are metres: 10 - 5.5 = 4.5 to the top of the
    // box. The body at a height of 8 is on a layer that rays pass over.
    const auto hits = Physics::RayHits({0.1, 10, 0.2}, {0, -2, 0}, 20);
    ASSERT_EQ(hits.size(), 2);
    EXPECT_NEAR(hits[0].distance, 4.5, 1e-9);
    EXPECT_NEAR(hits[1].distance, 10, 1e-9);
    EXPECT_NEAR(Double3::Distance(hits[1].point, {0.1, 0, 0.2}), 0, 1e-9);
    EXPECT_NEAR(Double3::Distance(hits[1].normal, Double3::up), 0, 1e-9);
    EXPECT_EQ(Physics::RayHits({0.1, 10, 0.2}, {0, -2, 0}, 20, Layer::all, 1).size(), 1);
    EXPECT_EQ(HitName({0, 5, 0}, Double3::up), "nothing");    // from inside
    EXPECT_EQ(HitName({50, -5, 0}, Double3::up), "nothing");  // from below the ground
    EXPECT_EQ(HitName({50, 5, 0}, {0, -1, 0}, 4.9), "nothing");

    const auto swept = Physics::SphereHits({0.1, 10, 0.2}, 0.5, {0, -2, 0}, 20);
    ASSERT_EQ(swept.size(), 2);
    // The sphere's centre stops a radius earlier than the ray: 4.5 - 0.5 = 4.
    EXPECT_NEAR(swept[0].distance, 4, 0.01);
    EXPECT_NEAR(swept[1].distance, 9.5, 0.01);
    for (const double length : {0, 10}) {
        // At 5.9 the sphere already reaches down to 5.4, into the box that ends at 5.5. That
        // counts as a hit at distance 0, even for a sweep of no length.
        const auto touched = Physics::SphereHits({0, 5.9, 0}, 0.5, Double3::up, length);
        ASSERT_EQ(touched.size(), 1);
        EXPECT_EQ(touched[0].distance, 0);
    }
}

TEST_F(ColliderTest, KnowsItsClosestPoint) {
    SceneObject& object = scene.Add("capsule");
    object.transform.SetRotation(AngleAxis(90, Double3::forward));  // lies along x
    Collider& capsule = object.Add<CapsuleCollider>([](CapsuleCollider& made) { made.radius = 1, made.height = 6; });
    // The height includes the round ends, so the capsule reaches from x = -3 to 3. The last point
    // lies inside and is its own answer.
    const struct {
        Double3 point, closest;
    } cases[] = {{{1, 5, 0}, {1, 1, 0}}, {{10, 0, 0}, {3, 0, 0}}, {{2.5, 0.1, 0.1}, {2.5, 0.1, 0.1}}};
    for (const auto& one : cases) EXPECT_NEAR(Double3::Distance(capsule.ClosestPoint(one.point), one.closest), 0, 1e-6);
}

TEST_F(ColliderTest, TemplatesCarryShapes) {
    SceneObject& stored = Template::Read(ParseJson(R"({"name": "nose", "components": [
        {"type": "ConvexCollider", "hull": ["0,0,0", "2,0,0", "0,3,0", "0,0,4"],
         "surface": {"staticFriction": 0.9, "combine": 3}},
        {"type": "BoxCollider", "centre": "0,-1,0", "size": "2,2,2"}]})"));
    const SceneObject &one = stored.Copy(scene), &other = stored.Copy(scene);
    Bounds box;
    for (const Collider* collider : one.GetAll<Collider>()) box.Add(collider->worldBox());
    EXPECT_EQ(box.lowest, Double3(-1, -2, -1));
    EXPECT_EQ(box.highest, Double3(2, 3, 4));
    EXPECT_EQ(one.Get<Collider>()->surface->combine, FrictionCombine::Maximum);
    // The copies share one mesh instead of each having its own.
    EXPECT_EQ(one.Get<ConvexCollider>()->hull.mesh(), other.Get<ConvexCollider>()->hull.mesh());
}
