/*
 * Works the settings menu as a player does, by taps, keys and gamepad, and checks the effect at
 * once, after leaving and after loading the files again. The fixture loads the settings and adds
 * the menu to the canvas; Open shows it, Next steps an option and ControlOf reaches a row's
 * control. Changes act on sound and interface while the menu is open, and leaving it either keeps
 * them or takes them back. The last test plays a whole run of the game from a script instead.
 */
#include "game/tools/settings/menu/SettingsMenu.h"

#include "engine/sound/Mixer.h"
#include "game/tools/core/files/StorageRoots.h"
#include "game/tools/settings/Settings.h"
#include "tests/game/screens/app/DrivenRun.h"
#include "tests/game/tools/ui/ShownTexts.h"
#include "tests/game/tools/ui/UiTest.h"

namespace {
class SettingsMenuTest : public UiTest {
protected:
    SettingsMenuTest() {
        Settings::LoadSettings();
        SettingsMenu::AddTo(*canvas);
    }
    // Settings are static. Without the folder, loading gives the defaults, which are then put into
    // effect for the tests that follow.
    ~SettingsMenuTest() override {
        StorageRoots::GetSettingsFolder().DeleteFolder();
        Settings::LoadSettings();
        Settings::PutIntoEffect();
    }
    void Open() {
        SettingsMenu::main->Open();
        RunFrames(2);
    }
    void TapText(const std::string& text) {
        const auto sight = Canvas::Find(text);
        ASSERT_TRUE(sight) << text;
        Tap(sight->centre);
    }
    // What stands in the row with this name, in view or not
    template <class T> T& ControlOf(const std::string& row) {
        T* control = nullptr;
        // Compares the whole label, colon included, and then searches the label's parent for the
        // control. Row must match an existing label exactly; if several match, the last one
        // counts.
        canvas->object().ForEachBelow<TextElement>([&](const TextElement& text) {
            if (text.text == row) control = text.object().parent()->GetBelow<T>(true);
        });
        return *control;
    }
    void Next(const std::string& row) {
        // Moves the selector directly, so the row need not be scrolled into view as it must be for
        // a tap.
        ControlOf<OptionSelector>(row).OnMove({1, 0});
        RunFrames(1);
    }
};

TEST_F(SettingsMenuTest, CanBeReadInAllLanguages) {
    using enum SettingsMenu::Tab;
    for (const auto& [width, height] : {std::pair(1280, 720), {720, 1280}})
        for (const SettingsMenu::Tab tab : {General, Keyboard, Gamepad}) {
            SCOPED_TRACE(std::to_string(width) + " wide, tab " + std::to_string(int(tab)));
            script.Resize(width, height);
            EXPECT_EQ(TextFaultsInAllLanguages([&] {
                          // Called again for one language after the other, so it first closes the
                          // menu that the round before left open.
                          SettingsMenu::main->Cancel();
                          Open();
                          SettingsMenu::main->SwitchTab(tab);
                          RunFrames(2);
                      }),
                      "");
        }
}

TEST_F(SettingsMenuTest, OnlySaveKeepsWhatWasTriedOut) {
    // The order matters: the ways that drop the changes expect the defaults afterwards, so they
    // come before the first Save. The last case begins with the values saved by the one before it,
    // where a further step of the shadows stays at High.
    const struct {
        const char* name;
        std::function<void()> leave;
        bool keeps;
    } cases[] = {{"Cancel", [&] { TapText("Cancel"); }, false},
                 {"Escape", [&] { Press(Key::Escape); }, false},
                 {"gamepad", [&] { Press(Key::Gamepad0 + 1); }, false},
                 {"Save", [&] { TapText("Save"); }, true},
                 {"from the tabs to Save",
                  [&] {
                      // Four steps to the right lead from the tabs to Save, which the gamepad
                      // button then presses.
                      for (int step = 0; step < 4; ++step) Press(Key::Right);
                      Press(Key::Gamepad0);
                  },
                  true}};
    for (const auto& [name, leave, keeps] : cases) {
        SCOPED_TRACE(name);
        Open();
        Next("Shadows:");
        ControlOf<UISlider>("Scale:").SetFillAmount(1, true);
        ControlOf<UISlider>("Music volume:").SetFillAmount(0.1f, true);
        RunFrames(1);
        // Volume is a share and the mixer counts in decibels: 20 * log10(0.1) = -20, and full
        // volume gives 0.
        EXPECT_NEAR(Mixer::GetLevel("Volume_Music"), -20, 0.01);
        // A full slider means a scale of 1.2. The canvas then counts on fewer units, 2560 / 1.2 or
        // about 2133, so everything looks larger.
        EXPECT_FLOAT_EQ(canvas->object().Get<Canvas>()->referenceResolution, 2560 / 1.2f);
        leave();
        EXPECT_EQ(manager->currentScreen, base);
        EXPECT_FLOAT_EQ(canvas->object().Get<Canvas>()->referenceResolution, keeps ? 2560 / 1.2f : 2560);
        EXPECT_NEAR(Mixer::GetLevel("Volume_Music"), keeps ? -20 : 0, 0.01);
        Settings::LoadSettings();  // as after a restart
        EXPECT_EQ(Settings::generalSettings.uiScale, keeps ? 1.2f : 1);
        EXPECT_EQ(Settings::graphicsSettings.shadowsQuality,
                  keeps ? GraphicsSettings::ShadowsQuality::High : GraphicsSettings::ShadowsQuality::Medium);
    }
}

TEST_F(SettingsMenuTest, ValuesThatNoOptionShowsStayUntilTheirRowIsUsed) {
    // The frame rate row has no option for 75. Opening and saving the menu must not put another
    // value in its place.
    StorageRoots::GetSettingsFolder().GetFile("GraphicsSettings.json").WriteText(R"({"fpsTarget": 75})");
    Settings::LoadSettings();
    Open();
    TapText("Save");
    EXPECT_EQ(Settings::graphicsSettings.fpsTarget, 75);
    Open();
    // Once the row is used its own options count, and a step to the right of 75 gives 90.
    Next("Frame rate:");
    TapText("Save");
    EXPECT_EQ(Settings::graphicsSettings.fpsTarget, 90);
}

TEST_F(SettingsMenuTest, OverallQualityFollowsTheRowsAndFillsThem) {
    Open();
    Next("Overall quality:");
    EXPECT_EQ(ControlOf<OptionSelector>("Bloom:").SelectedIndex(), int(GraphicsSettings::BloomQuality::Medium));
    // With one row changed by hand no preset fits, so the overall row turns to Custom by itself.
    Next("Bloom:");
    EXPECT_EQ(ControlOf<OptionSelector>("Overall quality:").SelectedIndex(),
              int(GraphicsSettings::OverallQuality::Custom));
}

TEST_F(SettingsMenuTest, CapturedKeysWorkOnceTheyAreSaved) {
    // Cancel comes first, while the default F5 is still in force; after the saving round it would
    // be Z either way.
    for (const bool saves : {false, true}) {
        SCOPED_TRACE(saves);
        Open();
        TapText("Keyboard");
        Tap(ControlOf<UIButton>("Save/Load").rect().WorldRect().centre());
        Press(Key::Z);
        TapText(saves ? "Save" : "Cancel");
        EXPECT_EQ(Settings::keyboardBindings().saveLoad[0].key, saves ? Key::Z : Key::F5);
    }
    Settings::LoadSettings();
    EXPECT_EQ(Settings::keyboardBindings().saveLoad[0].key, Key::Z);
}

TEST(SettingsOfTheGame, ThatCannotBeSavedSaySoInANewLanguageToo) {
    const auto data = DrivenRun::Folder("settings");
    // A folder with something in it stands where the file belongs, so the file can neither be
    // written nor simply put in its place.
    std::filesystem::create_directories(data / "Saving/Settings/GraphicsSettings.json/in the way");
    const DrivenRun run = DrivenRun::Play(R"(until scene Home 60
tap English
wait 0.2
tap Settings
wait 0.2
tap English
wait 0.2
tap Deutsch
wait 0.2
tap Speichern
wait 0.2
until scene Home 60
wait 0.5
tap Schließen
state
quit
)",
                                          data, "--size 1280x720");
    // The state is written after the tap on "Schließen", so one state shows that the message
    // appeared in the newly chosen language and could be closed.
    EXPECT_EQ(run.states.size(), 1u);
    std::filesystem::remove_all(data);
}
}
