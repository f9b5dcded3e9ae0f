/*
 * Writes settings to their files and reads them back, whole, out of range, incomplete, damaged or
 * unreadable. Apply and Save store values, LoadSettings fills the static Settings from the folder,
 * and PutIntoEffect hands them on to the engine. Since these values are shared by the whole
 * program, the fixture deletes the folder and loads again after each test.
 */
#include "game/tools/settings/Settings.h"

#include <gtest/gtest.h>

#include "engine/graphics/Quality.h"
#include "game/tools/core/files/StorageRoots.h"
#include "game/tools/settings/SettingsFile.h"
#include "tests/engine/files/RefusedFile.h"

class SettingsTest : public testing::Test {
protected:
    ~SettingsTest() override {
        StorageRoots::GetSettingsFolder().DeleteFolder();
        Settings::LoadSettings();
        Settings::graphicsSettings.PutIntoEffect();
    }
    static FilePath File(const char* name) { return StorageRoots::GetSettingsFolder().GetFile(name); }
};

TEST_F(SettingsTest, WhatWasChosenIsFoundAgain) {
    GraphicsSettings graphics = Settings::graphicsSettings;
    graphics.FillFromPreset(GraphicsSettings::OverallQuality::Low);
    graphics.fpsTarget = -1;
    // Asked before and after Apply: the second time both hold the same values, so nothing about
    // the ground changes.
    EXPECT_TRUE(Settings::graphicsSettings.ChangesGround(graphics));
    Settings::graphicsSettings.Apply(graphics);
    EXPECT_FALSE(Settings::graphicsSettings.ChangesGround(graphics));
    GeneralSettings general = Settings::generalSettings;
    general.language = "German";
    Settings::generalSettings.Apply(general);
    KeybindingSettings keys = Settings::keyboardBindings();
    keys.undo = KeyBinding::FromKey('u');
    KeybindingSettings::Save(keys, Settings::controllerBindings());

    // Clears what is in memory, so the values found after loading can only come from the files.
    Settings::generalSettings = {};
    Settings::graphicsSettings = {};
    Settings::Use(KeybindingSettings::Defaults(false), KeybindingSettings::Defaults(true));
    Settings::LoadSettings();
    EXPECT_EQ(Settings::generalSettings.language, "German");
    EXPECT_EQ(Settings::graphicsSettings.fpsTarget, -1);
    EXPECT_EQ(Settings::graphicsSettings.FindMatchingPreset(), GraphicsSettings::OverallQuality::Low);
    // The low preset turns shadows off, and this must have reached the engine, not just the
    // settings.
    EXPECT_EQ(Quality::shadows, Shadows::Off);
    EXPECT_EQ(Settings::keyboardBindings().undo.key, 'u');
    EXPECT_EQ(Settings::controllerBindings().pitch[1].axisName, "Vertical");
}

TEST_F(SettingsTest, ValuesBeyondAnOptionMeanTheNearest) {
    // Numbers past the end of an option are pulled to its nearest end: quality 17 becomes High, -3
    // becomes 0, and a render scale of 9 or a volume of 40 becomes 1.
    File("GraphicsSettings.json").WriteText(R"({"texturesQuality": 17, "mxaaQuality": -3, "renderScale": 9})");
    File("GeneralSettings.json").WriteText(R"({"musicVolume": 40, "uiScale": 7})");
    Settings::LoadSettings();
    EXPECT_EQ(Settings::graphicsSettings.texturesQuality, GraphicsSettings::TexturesQuality::High);
    EXPECT_EQ(Settings::graphicsSettings.mxaaQuality, 0);
    EXPECT_EQ(Settings::graphicsSettings.renderScale, 1);
    EXPECT_EQ(Settings::generalSettings.musicVolume, 1);
}

TEST_F(SettingsTest, WhatCantBeReadIsNamedAndNothingIsTakenInItsPlace) {
    const std::string folder = StorageRoots::GetSettingsFolder().GetNormalizedPath();
    const std::string file = File("GeneralSettings.json").GetNormalizedPath();
    // Gives the message of the exception, or an empty text if loading succeeds.
    const auto problem = [] {
        try {
            Settings::LoadSettings();
        } catch (const std::exception& refusal) { return std::string(refusal.what()); }
        return std::string();
    };
    RefuseFile(file);
    EXPECT_EQ(problem(), "The file " + file + " can't be read: Input/output error");
    // The folder is checked as well as the files in it. Otherwise an unreachable folder would look
    // like one without settings, and defaults would be taken silently.
    RefuseFolder(folder);
    EXPECT_EQ(problem(), "The folder " + folder + " can't be read: Too many levels of symbolic links");
    // Removes the entry itself without following links, so the fixture's clean-up does not run
    // into the loop.
    std::filesystem::remove(folder);
}

TEST_F(SettingsTest, MissingKeysAreFilledInAndBrokenFilesStay) {
    // Holds undo alone, with 117 for 'u'. The other bindings, such as activateStage, are filled in
    // from the defaults.
    File("KeybindingSettings_Keyboard.txt").WriteText(R"({"undo": {"ctrl": false, "key": 117}})");
    File("GeneralSettings.json").WriteText("{\"language\": \"Ger");
    Settings::LoadSettings();
    EXPECT_EQ(Settings::keyboardBindings().undo.key, 117);
    EXPECT_EQ(Settings::keyboardBindings().activateStage.key, 13);
    EXPECT_EQ(Settings::generalSettings.uiScale, 1);
    // Putting the defaults into effect must not write them over the cut-off file, which the player
    // may still want to mend.
    Settings::PutIntoEffect();
    EXPECT_EQ(File("GeneralSettings.json").ReadText(), "{\"language\": \"Ger");
    // The list is static, so it is emptied in the same step as it is checked.
    EXPECT_EQ(std::exchange(SettingsFile::damaged, {}), std::vector{File("GeneralSettings.json").GetNormalizedPath()});
    // This is the first real save. It needs the file's name, so the damaged text moves to
    // "GeneralSettings broken.json" beforehand.
    Settings::generalSettings.Apply({});
    EXPECT_EQ(File("GeneralSettings broken.json").ReadText(), "{\"language\": \"Ger");
}
