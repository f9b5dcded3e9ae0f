/*
 * Builds the settings screen and carries the player's changes from opening to applying or
 * cancelling. Open hands each tab the current settings, of which the tab edits a copy. SaveAndExit
 * saves the copies and loads the scene again if the language or the ground calls for it, while
 * Cancel puts back what was tried out. Each frame while the menu is open, OnFrame arranges it anew
 * if its size has changed, updates which tabs can be seen, and answers the keys. Tab buttons and
 * panels are matched by position alone, so both must be added in the order of Tab.
 */
#include "game/tools/settings/menu/SettingsMenu.h"

#include <algorithm>

#include "engine/input/Input.h"
#include "engine/log/Log.h"
#include "game/tools/localisation/LanguageManager.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/scenes/SceneLoader.h"
#include "game/tools/settings/DevToggles.h"
#include "game/tools/settings/DevelopmentMode.h"
#include "game/tools/settings/Settings.h"
#include "game/tools/settings/menu/GeneralSettingsTab.h"
#include "game/tools/settings/menu/GraphicsSettingsTab.h"
#include "game/tools/settings/menu/KeybindingsTab.h"
#include "game/tools/ui/Make.h"
#include "game/tools/ui/MakeParts.h"
#include "game/tools/ui/dialogs/InfoMenu.h"
#include "game/tools/ui/dialogs/TextPopupMenu.h"

COMPONENT(SettingsMenu)

namespace {
constexpr float widest = 1752, headerHeight = 128, edge = 20, inset = 40, answerWidth = 232;

LanguageRef LanguageOf(const GeneralSettings& settings) { return {settings.language, settings.customLanguage}; }

// An empty text means that all went well, so callers can pass on the result of TrySave unchecked.
void Tell(const std::string& problem) {
    if (!problem.empty()) TextPopupMenu::ShowText(Loc::Nothing_Can_Be_Saved().Inject(problem, "reason").ToString());
}
}

// Building

SettingsMenu& SettingsMenu::AddTo(RectTransform& canvas) {
    MenuScreen& screen = Make::Screen(canvas, "Settings Menu");
    SettingsMenu& menu = screen.object().Add<SettingsMenu>();
    main = menu;
    menu.menuScreen = screen;
    RectTransform& sheet = Make::Sheet(Make::SafeFrame(Make::Content(screen)));
    // Anchored to the middle and to the full height. The width is still open here; Arrange sets
    // it.
    sheet.SetAnchors({0.5f, 0}, {0.5f, 1});
    menu.BuildHeader(sheet);
    menu.body = Make::Area(sheet);
    // Adds the panel for the next tab. General comes first, then keyboard, then gamepad, as in
    // BuildHeader; another order would show the wrong panel under a tab.
    const auto addPanel = [&]() -> RectTransform& {
        menu.tabPanels.push_back(Make::Area(*menu.body));
        return Make::List(*menu.tabPanels.back(), 0);
    };
    RectTransform& list = addPanel();
    const Columns columns = AddColumns(list);
    menu.general = GeneralSettingsTab::AddTo(columns.left);
    // The window's rows go to the left column, below the general settings, and the other graphics
    // rows to the right.
    menu.graphics = GraphicsSettingsTab::AddTo(columns.right, columns.left);
    menu.developerTools = Make::Area(list);
    Make::InColumn(*menu.developerTools, 0);
    DevToggles::DrawToggles(menu.developerTools->object().Add<InfoMenu>());
    const auto addKeys = [&](bool forGamepad) -> KeybindingsTab& {
        const auto [left, right] = AddColumns(addPanel());
        return KeybindingsTab::AddTo(left, right, *screen.holder, forGamepad);
    };
    menu.keyboard = addKeys(false);
    menu.gamepad = addKeys(true);
    // Only now do all three panels exist. SwitchTab reads one for each tab button, so an earlier
    // call would reach past the end of tabPanels.
    menu.SwitchTab(Tab::General);
    // No open menu has size 0, so the next OnFrame arranges everything again. That is needed
    // because the tabs start where the title ends, and its width depends on the language.
    LanguageManager::OnLanguageChanged.Add(&menu, [&menu] { menu.arrangedFor = Vector2(0); });
    return menu;
}

void SettingsMenu::BuildHeader(RectTransform& sheet) {
    RectTransform& name = Make::Area(sheet);
    title = name;
    TextElement& text = Make::Text(name, Loc::Settings, Look::title);
    text.font = Look::titleFont;
    text.wrap = false;
    UIButton& button = Make::Touch(name);  // three long presses: see DevelopmentMode
    button.noClickSound = true;
    button.canBeSelected = false;
    button.onDown.Add(&DevelopmentMode::TriggerDown);
    button.onUp.Add(&DevelopmentMode::TriggerUp);

    tabs = Make::Area(sheet);
    Make::InRow(*tabs, 0);
    AddTab("General Tab", Loc::General);
    AddTab("Keyboard Tab", Loc::Keyboard);
    AddTab("Gamepad Tab", Loc::Gamepad);

    answers = Make::Area(sheet);
    Make::InRow(*answers).stretchWidth = true;
    Make::Button(*answers, Loc::Cancel).onClick.Add(this, &SettingsMenu::Cancel);
    Make::Button(*answers, Loc::Apply_Settings, Make::Main).onClick.Add(this, &SettingsMenu::SaveAndExit);
    line = Make::Area(sheet);
    line->object().Add<ImageElement>().colour = Look::line;
}

UIButton& SettingsMenu::AddTab(const char* name, TranslationText (*caption)()) {
    RectTransform& tab = Make::Area(*tabs);
    tab.object().name = name;
    Make::InRow(tab, 0, 0).padding = {34, 0, 34, 0};
    MakeParts::AddGlow(tab, Look::buttonRadius);
    RectTransform& mark = MakeParts::AddFree(tab, "Outline");
    mark.Pin(Corner::bottom, {0, 22}, {60, 6});
    MakeParts::Paint(mark, Sprite::Disc(), Look::amber);
    Make::Text(tab, caption).wrap = false;
    UIButton& button = Make::Touch(tab);
    // The count before adding is the new button's number: 0 for the first, 1 for the second. It is
    // cast to Tab, so calls to AddTab must follow that enum.
    const Tab number = Tab(tabButtons.size());
    button.onClick.Add(this, [this, number] { SwitchTab(number); });
    tabButtons.push_back(button);
    return button;
}

// Makes two containers, one with its contents side by side and one with them stacked, but only one
// pair of columns. ScreenModeLayout gets all of them, so the same columns can stand either way and
// nothing is built twice.
SettingsMenu::Columns SettingsMenu::AddColumns(RectTransform& list) {
    RectTransform &abreast = Make::Area(list), &stacked = Make::Area(list);
    Make::InRow(abreast, 70).stretchWidth = true;
    Make::InColumn(stacked, 0);
    const auto column = [&]() -> RectTransform& {
        RectTransform& made = Make::Area(abreast);
        Make::InColumn(made, 0);
        made.object().Add<LayoutItem>([](LayoutItem& item) {
            // No width of their own and an equal stretch: the columns share the room evenly,
            // whatever they hold.
            item.width = 0;
            item.stretch = 1;
        });
        return made;
    };
    RectTransform &left = column(), &right = column();
    list.object().Add<ScreenModeLayout>([&](ScreenModeLayout& layout) {
        layout.horizontalLayoutGroup = abreast.object();
        layout.verticalLayoutGroup = stacked.object();
        layout.layouts = {left.object(), right.object()};
    });
    return {left, right};
}

void SettingsMenu::Arrange() {
    const bool portrait = Screen::IsPortrait();
    RectTransform& sheet = *body->parent();
    // The sheet keeps an edge on both sides up to its greatest width: a parent 1280 wide gives
    // 1240, one 1920 wide gives 1752. The height is negative because the anchors already span the
    // parent.
    sheet.SetSizeDelta({std::min(widest, sheet.parent()->width() - 2 * edge), -2 * edge});
    constexpr float narrow = 900;
    // Depends on arrangedFor, which OnFrame must set to the new size before it calls Arrange.
    const float nameSize = Platform::IsPC() || arrangedFor.x < narrow ? Look::second : Look::body;
    body->object().ForEachBelow<TextElement>(
        [&](TextElement& text) {
            // Rows are recognised by the name of the object around the text. Other texts, such as
            // headings, keep their size.
            if (const auto& row = text.object().parent()->name; row == "Setting" || row == "Options")
                text.size = nameSize;
        },
        true);
    const auto top = [](RectTransform& rect, float left, float above, float width, float height) {
        rect.Pin(Corner::topLeft, {left, above}, {width, height});
    };
    // Measured anew each time, as the tabs are placed right after the title when the screen is
    // wide.
    const float titleWidth = title->object().GetBelow<TextElement>(true)->PreferredWidth();
    top(*title, inset + 4, 0, titleWidth, headerHeight);
    top(*tabs, portrait ? 10 : inset + titleWidth + 40, portrait ? headerHeight - 24 : 0, 900, headerHeight);
    // On an upright screen the tabs stand below the title, starting at 104, and the header ends at
    // 2 * 128 - 32 = 224. The answers move to the bottom, where the foot leaves 16 below and 16
    // above them. Otherwise all three share one line of 128 and there is no foot.
    const float header = portrait ? 2 * headerHeight - 32 : headerHeight, foot = portrait ? Look::touch + 32 : 0;
    line->Fill(0, 0, 0, 0);
    line->SetAnchors({0, 1}, {1, 1});
    line->SetSizeDelta({0, Look::edge});
    line->SetAnchoredPosition({0, -header});
    // Keeps the lists 10 clear of header and foot, so neither covers a row.
    body->Fill(inset, foot + 10, inset, header + 10);
    if (portrait) {
        answers->Fill();
        answers->SetAnchors({0, 0}, {1, 0});
        answers->SetPivot({0.5f, 0});
        // The anchors span the full width, so -32 leaves 16 free on either side.
        answers->SetSizeDelta({-32, Look::touch});
        answers->SetAnchoredPosition({0, 16});
    } else answers->Pin(Corner::topRight, {16, 16}, {2 * answerWidth + Look::gap, Look::touch});
}

// Tabs

void SettingsMenu::SwitchTab(Tab tab) {
    for (int i = 0; i < int(tabButtons.size()); ++i) {
        const bool isChosen = i == int(tab);
        tabPanels[i]->object().SetActive(isChosen);
        tabButtons[i]->SetOutline(isChosen);
        tabButtons[i]->object().GetBelow<TextElement>(true)->colour = isChosen ? Look::paper : Look::mist;
    }
}

// Asked every frame, so the gamepad's tab appears when one is plugged in and the developer tools
// as soon as the mode is on.
void SettingsMenu::ShowTabs() {
    tabButtons[int(Tab::Keyboard)]->object().SetActive(Platform::IsPC());
    tabButtons[int(Tab::Gamepad)]->object().SetActive(Platform::IsHandheld() || !Input::gamepads().empty());
    developerTools->object().SetActive(DevelopmentMode::isOn());
}

void SettingsMenu::OnFrame() {
    if (!menuScreen->IsOpen()) return;
    // The size last arranged for is remembered, so the layout is worked out only when it changes
    // or when a new language has reset it to 0.
    if (const Vector2 size = object().Get<RectTransform>()->size(); size != arrangedFor) {
        arrangedFor = size;
        Arrange();
    }
    ShowTabs();
    // Layout and tabs are kept up to date even while the menu doesn't take keys; only what follows
    // needs them.
    if (!menuScreen->TakesKeys()) return;
    if (MenuScreen::IsBackButtonPressed()) return Cancel();
    // On handhelds, two gamepad buttons jump to the first and the last tab. The keyboard's is
    // passed over, since ShowTabs hides it there. The focus moves along, so it doesn't stay on a
    // row of the hidden panel.
    for (const auto& [button, tab] : {std::pair(4, Tab::General), std::pair(5, Tab::Gamepad)})
        if (Platform::IsHandheld() && Input::WentDown(Key::Gamepad0 + button)) {
            SwitchTab(tab);
            Focus::Select(tabButtons[int(tab)].get());
        }
}

// The way through

void SettingsMenu::Open() {
    general->OnOpenMenu(Settings::generalSettings);
    graphics->OnOpenMenu(Settings::graphicsSettings);
    keyboard->OnOpenMenu(Settings::keyboardBindings());
    gamepad->OnOpenMenu(Settings::controllerBindings());
    SwitchTab(Tab::General);
    menuScreen->SelectButton(tabButtons.front()->object());
    menuScreen->Open();
}

void SettingsMenu::SaveAndExit() {
    // Both comparisons have to come before TrySave: once the copies are applied, old and new would
    // no longer differ.
    const bool speaksAnew = !LanguageOf(Settings::generalSettings).IsSame(LanguageOf(general->settingsCopy));
    const bool groundChanges = Settings::graphicsSettings.ChangesGround(graphics->settingsCopy);
    // The exchange stands first so that it runs in any case and clears the request. Behind the ||,
    // it would be skipped when the ground changes, and the request would still stand next time.
    const bool rebuildsGround = std::exchange(DevToggles::terrainReloadRequested, false) || groundChanges;
    const std::string problem = TrySave();
    const SceneType scene = SceneLoader::CurrentScene();
    const bool hasGround = scene == SceneType::Game || scene == SceneType::TerrainDemo;
    // A new language loads any scene again, new ground only a scene that has some. A change of
    // terrain made in the home menu, for example, just closes the menu.
    if (!speaksAnew && !(rebuildsGround && hasGround)) {
        menuScreen->Close();
        return Tell(problem);
    }
    // Listeners get their turn while the old scene is still there, before loading begins.
    beforeSceneReopens();
    SceneLoader::main->LoadScene(scene, {.loadingText = Loc::Applying_Settings()});
    Start(TellOnArrival(problem));
}

// Takes the text by value: the coroutine goes on after SaveAndExit has returned and its string is
// gone.
Task<> SettingsMenu::TellOnArrival(std::string problem) {
    while (SceneLoader::main->isLoading) co_await NextFrame();
    Tell(problem);
}

// Saves the three groups one by one, so a failure in one doesn't keep the others from being saved.
// Each failure is logged, but only the last reason is returned: if the general settings and the
// keys both fail, the player reads about the keys.
std::string SettingsMenu::TrySave() {
    std::string reason;
    const auto attempt = [&](const std::function<void()>& save) {
        try {
            save();
        } catch (const std::exception& problem) {
            Log::Exception(problem, "settings");
            reason = problem.what();
        }
    };
    attempt([&] { Settings::generalSettings.Apply(general->settingsCopy); });
    attempt([&] { Settings::graphicsSettings.Apply(graphics->settingsCopy); });
    attempt([&] { KeybindingSettings::Save(keyboard->settingsCopy, gamepad->settingsCopy); });
    return reason;
}

// What was tried out goes back.
void SettingsMenu::Cancel() {
    const LanguageRef saved = LanguageOf(Settings::generalSettings);
    // Loaded only if the player tried another language; otherwise the saved one is still in use.
    if (!saved.IsSame(LanguageOf(general->settingsCopy))) LanguageManager::LoadAndSetLanguage(saved);
    // Puts back volumes and scale, which the sliders changed as they moved; the next line does the
    // same for post processing. The keys need nothing, as their tabs touched only copies.
    Settings::generalSettings.PutIntoEffect();
    Settings::graphicsSettings.ApplyToNewScene();
    menuScreen->Close();
}
