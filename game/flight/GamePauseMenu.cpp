/*
 * Builds the pause screen and the retry dialog reached from it. AddTo connects the pause button to
 * Open and fills the shelf; OpenRetryMenu offers the ways back, and RevertToLaunch asks for
 * confirmation before it replaces the world. CanRevertToLaunch guards both the entry in the dialog
 * and the action behind it.
 */
#include "game/flight/GamePauseMenu.h"

#include "game/app/SceneLoader.h"
#include "game/flight/GameManager.h"
#include "game/localisation/Loc.h"
#include "game/saves/GameSave.h"
#include "game/saves/PersistentSaves.h"
#include "game/settings/menu/CheatsMenu.h"
#include "game/settings/menu/SettingsMenu.h"
#include "game/ui/Shelf.h"
#include "game/ui/dialogs/MenuGenerator.h"

COMPONENT(GamePauseMenu)

GamePauseMenu& GamePauseMenu::AddTo(RectTransform& canvas, UIButton& pauseButton) {
    MenuScreen& screen = Make::Screen(canvas, "Pause");
    GamePauseMenu& menu = screen.object().Add<GamePauseMenu>();
    menu.pauseMenu = screen;
    pauseButton.onClick.Add(&menu, &GamePauseMenu::Open);

    Shelf& shelf = Shelf::New(Make::SafeFrame(Make::Content(screen)));
    UIButton& resume = shelf.Add("play", Loc::Resume_Game, Make::Main);
    // The captured reference names the screen object itself, not a local of AddTo, so it still
    // holds when the button is pressed later.
    resume.onClick.Add(&screen, [&screen] { screen.Close(); });
    screen.SelectButton(resume.object());
    shelf.Add("retry", Loc::Retry).onClick.Add(&GamePauseMenu::OpenRetryMenu);
    shelf.Add("tracker", Loc::Flight_Tracker).SetEnabled(false);
    shelf.Add("quicksave", Loc::Create_Quick_Save).SetEnabled(false);
    shelf.Add("quicksave-load", Loc::Load_Quick_Save).SetEnabled(false);
    shelf.Add("build-bay", Loc::Build_New_Rocket).SetEnabled(false);
    shelf.Add("space-centre", Loc::Space_Center).SetEnabled(false);
    shelf.Add("settings", Loc::Settings).onClick.Add([] { SettingsMenu::main->Open(); });
    shelf.Add("cheats", Loc::Cheats).onClick.Add([] { CheatsMenu::main->Open(); });
    return menu;
}

void GamePauseMenu::Open() { pauseMenu->Open(); }

void GamePauseMenu::OpenRetryMenu() {
    // Texts are passed as functions, not as finished strings, while the enabled state is fixed at
    // the moment the dialog opens.
    const auto revert = [](TranslationText (*text)(), std::function<void()> action, bool enabled) {
        return MenuGenerator::Option{.text = text, .action = action, .closeMode = CloseMode::Stack, .enabled = enabled};
    };
    MenuGenerator::Open(Loc::Retry_Flight, {revert(Loc::Revert_To_Launch, RevertToLaunch, CanRevertToLaunch()),
                                            revert(Loc::Revert_To_Build, {}, false),
                                            {},
                                            revert(Loc::Revert_30_Seconds, {}, false),
                                            revert(Loc::Revert_3_Minutes, {}, false),
                                            {},
                                            {{.text = Loc::Cancel}}});
}

bool GamePauseMenu::CanRevertToLaunch() { return PersistentSaves::main && PersistentSaves::main->CanRevertToLaunch(); }

void GamePauseMenu::RevertToLaunch() {
    // Checked again here, because the entry's state dates from when the dialog opened. A save that
    // can't be loaded gives null, and then no confirmation appears.
    const std::shared_ptr<GameSave> save =
        CanRevertToLaunch() ? PersistentSaves::main->TryLoadRevertToLaunch() : nullptr;
    if (!save) return;
    // The shared pointer is captured by value: it keeps the save alive until the player confirms,
    // long after this method has returned.
    const auto revert = [save] {
        try {
            GameSave::Load(*save, false);
            // The launch follows the load, as it needs the restored world around it. If either
            // throws, the flight is left for the home scene with the message.
            GameManager::main->Launch();
        } catch (const std::exception& problem) { SceneLoader::main->LoadHomeScene(problem.what()); }
    };
    MenuGenerator::Open(Loc::Warning_Revert_To_Launch,
                        {{{.text = Loc::Revert_To_Launch, .action = revert}}, {{.text = Loc::Cancel}}});
}
