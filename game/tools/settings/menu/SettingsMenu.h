// The settings screen: a sheet with a tab for general and graphics settings, and one each for keys and gamepad.
// It works on copies. "Save" makes them the player's settings, "Cancel" drops them. Lives in the base scene.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/ComponentType.h"
#include "engine/scene/Event.h"
#include "engine/tasks/Task.h"

class GeneralSettingsTab;
class GraphicsSettingsTab;
class KeybindingsTab;
class MenuScreen;
class RectTransform;
class TextElement;
class UIButton;

class SettingsMenu : public Component {
public:
    static inline Ref<SettingsMenu> main;
    static SettingsMenu& AddTo(RectTransform& canvas);

    void Open();  // with fresh copies
    void SaveAndExit();
    void Cancel();
    static inline Event<> beforeSceneReopens;  // new settings need that: whoever has something to keep saves it

    enum class Tab { General, Keyboard, Gamepad };
    void SwitchTab(Tab tab);

    // Before the screen's own look at the back button: that cancels too.
    static constexpr int callOrder = 50;
    void OnFrame() override;

private:
    void BuildHeader(RectTransform& sheet);
    struct Columns {
        RectTransform &left, &right;
    };
    static Columns AddColumns(RectTransform& list);  // abreast, upright one below the other
    UIButton& AddTab(const char* name, class TranslationText (*text)());
    void Arrange();
    void ShowTabs();
    std::string TrySave();  // why something couldn't be written; empty: all is
    static Task<> TellOnArrival(std::string problem);

    Ref<MenuScreen> menuScreen;
    Ref<RectTransform> title, line, tabs, answers, body;
    std::vector<Ref<UIButton>> tabButtons;
    std::vector<Ref<RectTransform>> tabPanels;
    Ref<RectTransform> developerTools;
    Ref<GeneralSettingsTab> general;
    Ref<GraphicsSettingsTab> graphics;
    Ref<KeybindingsTab> keyboard, gamepad;
    Vector2 arrangedFor{0};  // size of the canvas
};
