/*
 * Checks rules of single parts and of the joints between them: how references find attachment
 * points, how saved values are read back, when a door counts as connected and how long an outline
 * runs. Each test builds its own parts in the fixture's scene and shares none with the others.
 */
#include "engine/graphics/effects/Outline.h"
#include "game/core/scene/SceneState.h"
#include "game/parts/PartConnections.h"
#include "game/parts/mechanisms/DoorModule.h"
#include "tests/game/parts/TestRocket.h"

using PartTest = SceneTest;

TEST_F(PartTest, ReferencesNameAttachmentPoints) {
    Part& part = scene.Add("part").Add<Part>();
    // Valid indexes are 0 to 2, so "N:3" is the first one past the end.
    part.magnetData.resize(3);
    const struct {
        const char* reference;
        int index;
    } cases[] = {{"N:2", 2},   {"2", 2},   {"N:3", -1},   {"N:-1", -1}, {"", -1},
                 {"null", -1}, {"N:", -1}, {"N:one", -1}, {"CL:1", -1}};
    for (const auto& [reference, index] : cases)
        EXPECT_EQ(part.GetMagnetByRef(reference), index < 0 ? nullptr : &part.magnetData[index]) << reference;
    EXPECT_EQ(part.GetMagnetByRef(part.GetMagnetRef(&part.magnetData[1])), &part.magnetData[1]);
}

TEST_F(PartTest, SavedValuesThatAreNoNumbersLeaveTheTemplates) {
    TestRocket rocket(scene);
    ResourceModule& tank = *rocket.AddTank(1).GetModule<ResourceModule>();
    // "nan" and "inf" are in the list because common number parsers accept them, yet they must not
    // replace the 1.
    for (const char* broken : {"", "full", "nan", "inf"}) {
        tank.SetValues({broken});
        EXPECT_EQ(tank.resourcePercent, 1) << broken;
    }
    // A third has no finite decimal form, so it comes back equal only if the saved text keeps full
    // precision.
    tank.resourcePercent = 1 / 3.0;
    const auto saved = tank.Values();
    tank.resourcePercent = 0;
    tank.SetValues({saved.at(0).second});
    EXPECT_EQ(tank.resourcePercent, 1 / 3.0);
}

TEST_F(PartTest, DoorsOpenOnlyToDoors) {
    TestRocket rocket(scene);
    SceneState::gameManager = rocket.rocket;
    Part &cabin = rocket.Add(), &lock = rocket.Add(), &tank = rocket.Add();
    for (Part* part : {&cabin, &lock}) part->object().Add<DoorModule>().doorMagnetIndexes = {part == &cabin ? 0 : 1};
    rocket.Finish();
    DoorModule& door = *cabin.GetModule<DoorModule>();
    // Replaces all joints with one and fires the callback, since the door is to follow the change.
    const auto joinedTo = [&](const Joint& joint) {
        rocket.group().joints = {joint};
        cabin.InvokeAttachedPartsChangedCallbacks();
        return door.IsConnected();
    };
    EXPECT_TRUE(joinedTo({&cabin, &lock, "N:0", "N:1"}));
    EXPECT_FALSE(joinedTo({&cabin, &lock, "N:0", "N:2"}));
    EXPECT_FALSE(joinedTo({&cabin, &lock, "N:0", ""}));
    EXPECT_FALSE(joinedTo({&cabin, &tank, "N:0", "N:1"}));
    // The cabin–tank joint from the last call is still the only one, so the lock can't be reached.
    EXPECT_EQ(PartConnections::GetConnectionDistance(tank, cabin), 1);
    EXPECT_EQ(PartConnections::GetConnectionDistance(tank, lock), -1);
}

TEST_F(PartTest, OutlineStaysUntilTheLastSelectorLetsGo) {
    Part& part = scene.Add("part").Add<Part>();
    // Letting go without a selection must not count below zero: from -1, the calls on, on, off
    // would end at 0 and stop the outline too early.
    part.SetSelection(false);
    EXPECT_FALSE(part.object().Get<Outline>());
    part.SetSelection(true), part.SetSelection(true), part.SetSelection(false);
    EXPECT_TRUE(part.object().Get<Outline>()->IsRunning());
    part.SetSelection(false);
    EXPECT_FALSE(part.object().Get<Outline>()->IsRunning());
}
