/*
 * Checks how scene objects and components are copied, destroyed, moved, put under new parents and
 * read from templates. Two components serve as probes: a door with several kinds of references,
 * and an alarm whose stored actions call doors. The tests build a small tree, change it and
 * compare references, positions or versions. Destruction takes effect when a frame runs, so the
 * test for it runs one.
 */
#include "engine/scene/SceneObject.h"

#include <nlohmann/json.hpp>

#include "engine/scene/Template.h"
#include "tests/engine/TestScene.h"

namespace {
class Door : public Component {
public:
    Ref<Door> twin;
    Ref<SceneObject> handle;
    std::vector<Ref<Component>> watchers;
    double angle = 0;
    // Left out of FIELDS; it counts the calls that arrive.
    int opened = 0;
    void Open() { ++opened; }
    FIELDS(Door, twin, handle, watchers, angle)
    OPERATIONS(Door, Open)
};
COMPONENT(Door)

class Alarm : public Component {
public:
    StoredActions whenRung;
    FIELDS(Alarm, whenRung)
};
COMPONENT(Alarm)

using SceneObjectTest = SceneTest;
}

TEST_F(SceneObjectTest, CopyPointsIntoItselfAndSharesTheRest) {
    SceneObject& outside = scene.Add("outside");
    SceneObject& cabin = scene.Add("cabin");
    SceneObject& inner = cabin.AddChild("inner");
    Door& door = cabin.Add<Door>();
    Door& second = inner.Add<Door>();
    // One reference leads into the copied tree and one out of it, and the list holds both doors,
    // so the copy has to tell inside from outside.
    door.twin = second;
    door.handle = outside;
    door.watchers = {second, door};
    inner.SetActive(false);

    SceneObject& copy = cabin.Copy(nullptr);
    Door* copied = copy.Get<Door>();
    Door* copiedSecond = copy.child(0).Get<Door>();
    EXPECT_EQ(copied->twin, copiedSecond);
    EXPECT_EQ(copied->handle, &outside);
    EXPECT_EQ(copied->watchers[1], copied);
    EXPECT_FALSE(copy.child(0).activeSelf());
    // Inactive objects are passed over unless the call is given true.
    EXPECT_EQ(copy.GetAllBelow<Door>().size(), 1u);
    EXPECT_EQ(copy.GetAllBelow<Door>(true).size(), 2u);
}

TEST_F(SceneObjectTest, ReferencesToTheDestroyedEqualNone) {
    SceneObject& cabin = scene.Add("cabin");
    const Ref<Door> door = cabin.Add<Door>();
    const Ref<SceneObject> object = cabin;
    cabin.Destroy();
    // Until the frame runs, the reference still finds the marked door.
    EXPECT_TRUE(door && door->IsMarked());
    Frame::Run(0.02);
    EXPECT_EQ(door, nullptr);
    EXPECT_EQ(object, nullptr);
    scene.Add("next").Add<Door>();  // takes the same slots
    // A reference that knew no more than its slot would now find the new door.
    EXPECT_EQ(door, nullptr);
}

TEST_F(SceneObjectTest, PosesStayExactFarAway) {
    SceneObject& planet = scene.Add("planet");
    planet.transform.SetPose({600e3, -600e3, 0}, FromEuler({10, 20, 30}));
    SceneObject& rocket = planet.AddChild("rocket");
    // At 600,000 a float moves in steps of 0.0625, so staying within 1e-3 needs doubles all the
    // way.
    rocket.transform.SetLocalPosition(planet.transform.PointToLocal({1, 2, 3}));
    EXPECT_LT(Double3::Distance(rocket.transform.position(), {1, 2, 3}), 1e-3);
}

TEST_F(SceneObjectTest, NewParentsKeepTheWorldPoseOfMirroredParts) {
    SceneObject& bay = scene.Add("bay");
    SceneObject& part = scene.Add("part");
    part.transform.SetPose({1, 2, 3}, FromEuler({10, 200, 30}));
    // Both scales are even but for the sign. Uneven ones under a rotated parent could give a skew,
    // which position, rotation and scale can't express.
    part.transform.SetLocalScale({1.25, 1.25, -1.25});
    bay.transform.SetPose({-5, 0, 2}, FromEuler({0, 45, 90}));
    bay.transform.SetLocalScale({2, 2, -2});
    // This corner lies off all three axes, so a wrong scale or mirror image along one of them
    // would move it.
    const Double3 corner = part.transform.PointToWorld({1, 1, 1});
    part.SetParent(&bay);
    EXPECT_LT(Double3::Distance(part.transform.PointToWorld({1, 1, 1}), corner), 1e-9);
    // Here -1.25 / -2 gives 0.625.
    EXPECT_GT(part.transform.localScale().z, 0);  // both mirror images cancel
    part.SetParent(nullptr);
    EXPECT_LT(part.transform.localScale().z, 0);
    EXPECT_LT(Double3::Distance(part.transform.PointToWorld({1, 1, 1}), corner), 1e-9);
}

TEST_F(SceneObjectTest, WhatHangsBelowFollowsWhetherAskedOrNot) {
    SceneObject& train = scene.Add("train");
    SceneObject& seat = train.AddChild("wagon").AddChild("seat");
    std::uint32_t version = 0;
    const auto expect = [&](double place) {
        EXPECT_DOUBLE_EQ(seat.transform.position().x, place);
        // Compares with the version seen last time and stores the new one, so every call wants a
        // change since the one before.
        EXPECT_NE(seat.transform.version(), std::exchange(version, seat.transform.version()));
    };
    train.transform.SetPosition({1, 0, 0});
    expect(1);
    train.transform.SetPosition({2, 0, 0});
    // Asking the wagon must not use up the change: the seat below it hasn't been asked since this
    // move.
    EXPECT_EQ(train.child(0).transform.position().x, 2);  // of the wagon alone
    train.transform.SetPosition({3, 0, 0});
    expect(3);
    SceneObject& still = scene.Add("siding");
    train.child(0).SetParent(&still, Keep::LocalPose);  // of fewer moves than the train
    // The wagon keeps its local position of 0, so it lands on the siding at 0 and not at the
    // train's 3.
    expect(0);
    still.transform.SetPosition({5, 0, 0});
    expect(5);
}

TEST_F(SceneObjectTest, TemplatesCarryFieldsReferencesAndActions) {
    const Json json = ParseJson(R"({"name": "Airlock", "position": [0, 1, 0], "components": [
        {"type": "Door", "angle": 12.5, "twin": "inner"},
        {"type": "Alarm", "whenRung": ["inner/Door.Open", "Door.Open"]}],
        "children": [{"name": "inner", "components": [{"type": "Door"}]}]})");
    SceneObject& airlock = Template::Read(json).Copy(nullptr);
    Door* door = airlock.Get<Door>();
    EXPECT_EQ(door->angle, 12.5);
    // The text names an object; the field takes the door on it, and that of the copy.
    EXPECT_EQ(door->twin, airlock.child(0).Get<Door>());
    airlock.Get<Alarm>()->whenRung.Run();
    EXPECT_EQ(door->opened + door->twin->opened, 2);

    const struct {
        const char* text;
        // Starts with the path to the faulty value, counted from 0, and has to match word for
        // word.
        const char* message;
    } broken[] = {
        {R"({"components": [{"type": "Door", "angle": "wide"}]})",
         "components[0].angle: a number is wanted, not a text"},
        {R"({"children": [{"components": [{"type": "Gate"}]}]})",
         "children[0].components[0]: there is no component \"Gate\""},
        {R"({"components": [{"type": "Door", "twin": "cellar"}]})",
         "components[0].twin: there is no \"cellar\" in the template"},
    };
    for (const auto& [text, message] : broken) {
        try {
            Template::Read(ParseJson(text));
            ADD_FAILURE() << text;
        } catch (const JsonError& error) { EXPECT_STREQ(error.what(), message); }
    }
}
