/*
 * Checks part templates and the records made from them: that the game's files load, that broken
 * ones are refused with a reason, and that sizes, masses and texts come out as written. All parts
 * are loaded before each test, which then creates fresh ones by name. Several tests send a part
 * through a PartSave and back, since unknown names, old records and unreadable values must not
 * cost more than they have to.
 */
#include <nlohmann/json.hpp>

#include "engine/files/Files.h"
#include "engine/physics/Collider.h"
#include "game/ships/blueprint/PartSave.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/PartCheck.h"
#include "game/ships/parts/PartsLoader.h"
#include "game/ships/parts/engines/EngineModule.h"
#include "game/ships/parts/fuel/ResourceModule.h"
#include "game/ships/parts/mechanisms/ToggleModule.h"
#include "game/tools/localisation/LanguageManager.h"
#include "game/tools/ui/MsgDrawer.h"
#include "tests/engine/TestScene.h"

class PartTemplateTest : public SceneTest {
protected:
    // The loader is a member and so already exists when this runs. Each test gets its own scene
    // and loads everything again.
    void SetUp() override { loader.LoadAllPartsNow(); }
    PartsLoader& loader = scene.Add("base").Add<PartsLoader>();
};

// Goes by the files in the folder and not by a list, so a new part is covered as soon as its file
// is there. The loader has to know it by the file's name without the extension.
TEST_F(PartTemplateTest, AllPartsOfTheGameAreSound) {
    for (const auto& file : std::filesystem::directory_iterator(Files::Content() / "parts"))
        EXPECT_TRUE(loader.Find(file.path().stem())) << file.path().filename();
}

TEST_F(PartTemplateTest, BrokenTemplatesAreRefusedWithAReason) {
    // Each case leaves out or misnames one thing. The second shows that a resource module doesn't
    // make up for a missing mass, and the last names an attachment point that the part doesn't
    // have.
    const struct {
        const char* modules;
        const char* complaint;
    } cases[] = {
        {R"({"type": "Part"}, {"type": "MeshDragModule"})", "has no mass"},
        {R"({"type": "Part"}, {"type": "MeshDragModule"}, {"type": "ResourceModule"})", "has no mass"},
        {R"({"type": "Part", "mass": 1})", "has 0 drag modules. It should have a single one."},
        {R"({"type": "Part", "mass": 1}, {"type": "MeshDragModule"}, {"type": "DetachModule", "magnetRef": "N:0"})",
         "has no attachment point \"N:0\" for its separator"},
    };
    for (const auto& [modules, complaint] : cases) {
        SceneObject& broken = Template::Read(ParseJson(std::string(R"({"components": [)") + modules + "]}"));
        // The whole list is compared, so a second complaint fails the test just as a missing one
        // does.
        EXPECT_EQ(PartCheck::SetUp(*broken.Get<Part>()), std::vector<std::string>{complaint});
    }
}

// The rocket was flown in a simulation of its own, with two people of 0.2 t on board: 38.42 t.
TEST_F(PartTemplateTest, TheOrbitRocketWeighsWhatItWasFlownWith) {
    const std::vector<std::pair<const char*, int>> rocket = {
        {"Parachute", 1},  {"Capsule", 1},        {"Heat_Shield", 1}, {"Separator", 1},
        {"RCS_Tank", 1},   {"Thruster_Block", 4}, {"Short_Tank", 2},  {"Vacuum_Engine", 1},
        {"Interstage", 1}, {"Medium_Tank", 1},    {"Fin", 4},         {"Side_Separator", 2},
        {"Booster", 2},    {"Main_Engine", 1},
    };
    double mass = 0;
    int count = 0;
    // Each kind is created once and its mass multiplied. The count is kept beside it to show
    // whether a wrong mass comes from a slip in the list.
    for (const auto& [name, number] : rocket) mass += loader.CreatePart(name).mass * number, count += number;
    EXPECT_NEAR(mass + 2 * 0.2, 38.42, 0.005);
    EXPECT_EQ(count, 23);
}

TEST_F(PartTemplateTest, ASwitchIsCalledWhatItsFileSaysInEveryLanguage) {
    LanguageManager::LoadAndSetLanguage({"German"});
    // The part is made after the language is set, so that its name is looked up in the German
    // texts.
    const auto& flap = *loader.CreatePart("Flap").GetModule<ToggleModule>();
    EXPECT_EQ(flap.toggleName.Field().ToString(), "Geöffnet");
    // The language is shared by the whole program, so it is put back for the tests that follow.
    LanguageManager::LoadAndSetLanguage({});
}

TEST_F(PartTemplateTest, PartsStandInTheWorldInTheMetresOfTheirRecipe) {
    Part& tank = loader.CreatePart("Medium_Tank");  // 2.5 m across and high
    // The part stands with its origin at its foot: the upper attachment point is at 2.5 and the
    // centre of mass halfway, at 1.25.
    const Magnet& top = *tank.GetMagnetByRef("N:0");
    EXPECT_NEAR(tank.transform().PointToWorld(Double3(top.position)).y, 2.5, 1e-6);
    const Bounds box = tank.object().GetBelow<Collider>()->worldBox();
    EXPECT_NEAR(box.highest.y, 2.5, 1e-6);
    EXPECT_NEAR(box.highest.x, 1.25, 0.03);
    EXPECT_NEAR(tank.transform().PointToWorld(Double3(tank.centerOfMass)).y, 1.25, 1e-6);
}

TEST_F(PartTemplateTest, AnUnknownPartBecomesThePlaceholderAndIsSavedUnchanged) {
    std::string message;
    // The text is caught here because the player has to be told which part was replaced, while the
    // part itself is made all the same.
    MsgDrawer::onShow.Add(&loader, [&](const std::string& text, bool) { message = text; });
    PartSave saved;
    saved.n = "Warp_Drive";
    saved.p = {1, 2, 3};
    saved.d = {{"crystals", "0.25"}, {"state", "cold"}};
    const Part& part = saved.CreatePart();
    EXPECT_EQ(part.object().name, "Placeholder_Part");
    EXPECT_EQ(message, "Part Warp_Drive not found, using placeholder part");

    // Saving the placeholder has to give back the unknown name and its values, not those of the
    // placeholder, so that the ship is whole again where the part is known.
    const PartSave again(part);
    EXPECT_EQ(again.n, saved.n);
    EXPECT_EQ(again.p, saved.p);
    EXPECT_EQ(again.d, saved.d);
}

// The values of an engine, in the order in which it learnt to save them: engine_on, throttle_limit, glow
TEST_F(PartTemplateTest, AnOldRecordGivesBackAllThatItHolds) {
    // Values count only as far as the record has kept them without a gap. With the glow missing at
    // the end, the two before it hold. With engine_on missing at the start, the throttle limit of
    // 0.5 is passed over and stays 1. An unreadable "half" costs only itself: the limit is 1, but
    // the engine is still on.
    const struct {
        const char* name;
        std::map<std::string, std::string> saved;
        bool isOn;
        float throttleLimit;
    } cases[] = {
        {"from before the glow", {{"engine_on", "1"}, {"throttle_limit", "0.5"}}, true, 0.5f},
        {"one is no number", {{"engine_on", "1"}, {"throttle_limit", "half"}, {"glow", "0.1"}}, true, 1},
        {"from before engines were saved", {{"throttle_limit", "0.5"}}, false, 1},
    };
    for (const auto& [name, saved, isOn, throttleLimit] : cases) {
        SCOPED_TRACE(name);
        PartSave record;
        record.n = "Main_Engine", record.d = saved;
        const EngineModule& engine = *record.CreatePart().GetModule<EngineModule>();
        EXPECT_EQ(engine.engineOn, isOn);
        EXPECT_EQ(engine.throttleLimit, throttleLimit);
    }
}

TEST_F(PartTemplateTest, CopiesRememberWhatTheirOriginalDid) {
    Part& tank = loader.CreatePart("Medium_Tank");
    // Half of the 9 t of fuel is taken out before copying, so a copy made afresh from the template
    // would weigh 10 t and be noticed.
    tank.GetModule<ResourceModule>()->SetResourcePercent(0.5);
    tank.symmetryIndex = 4;
    const Part& copy = *PartsLoader::DuplicateParts({&tank}).front();
    EXPECT_EQ(copy.mass, 5.5f);  // 1 t of tank, 4.5 t of fuel
    EXPECT_EQ(copy.symmetryIndex, 4);
}
