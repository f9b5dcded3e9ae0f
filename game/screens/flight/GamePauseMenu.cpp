/*
 * Builds the pause screen of a flight and, behind its Retry key, a second dialog of ways back in
 * time. AddTo puts this component on the screen's own object and lets the pause button open it.
 * Resume closes the screen; the other keys hand over to another menu or leave the flight through
 * GameManager. The static revert functions behind the Retry dialog are the same ones that
 * RevertMenu offers after a loss.
 */
#include "game/screens/flight/GamePauseMenu.h"

#include "game/screens/flight/GameManager.h"
#include "game/screens/flight/cheats/CheatsMenu.h"
#include "game/screens/map/FlightTrackerMenu.h"
#include "game/ships/saves/menus/QuicksaveList.h"
#include "game/ships/saves/menus/SaveLoadMenu.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/settings/menu/SettingsMenu.h"
#include "game/tools/ui/Shelf.h"
#include "game/tools/ui/dialogs/MenuGenerator.h"

COMPONENT(GamePauseMenu)

GamePauseMenu& GamePauseMenu::AddTo(RectTransform& canvas, UIButton& pauseButton) {
    MenuScreen& screen = Make::Screen(canvas, "Pause");
    GamePauseMenu& menu = screen.object().Add<GamePauseMenu>();
    menu.pauseMenu = screen;
    pauseButton.onClick.Add(&menu, &GamePauseMenu::Open);

    Shelf& shelf = Shelf::New(Make::SafeFrame(Make::Content(screen)));
    UIButton& resume = shelf.Add("play", Loc::Resume_Game, Make::Main);
    resume.onClick.Add(&screen, [&screen] { screen.Close(); });
    screen.SelectButton(resume.object());
    shelf.Add("retry", Loc::Retry).onClick.Add(&GamePauseMenu::OpenRetryMenu);
    // `main` is read when the key is pressed, not while the shelf is built, so the menus named
    // here may be made after this one.
    shelf.Add("tracker", Loc::Flight_Tracker).onClick.Add([] { FlightTrackerMenu::main->Open(); });
    shelf.Add("quicksave", Loc::Create_Quick_Save).onClick.Add(&QuicksaveList::AskForName);
    shelf.Add("quicksave-load", Loc::Load_Quick_Save).onClick.Add([] { SaveLoadMenu::main->OpenLoadMenu(); });
    shelf.Add("build-bay", Loc::Build_New_Rocket).onClick.Add([] { GameManager::ExitToBuild(true); });
    shelf.Add("space-centre", Loc::Space_Center).onClick.Add([] { GameManager::ExitToSpaceCenter(); });
    shelf.Add("settings", Loc::Settings).onClick.Add([] { SettingsMenu::main->Open(); });
    shelf.Add("cheats", Loc::Cheats).onClick.Add([] { CheatsMenu::main->Open(); });
    return menu;
}

void GamePauseMenu::Open() { pauseMenu->Open(); }

void GamePauseMenu::OpenRetryMenu() {
    const auto revert = [](TranslationText (*text)(), std::function<void()> action, bool enabled) {
        return MenuGenerator::Option{.text = text, .action = action, .closeMode = CloseMode::None, .enabled = enabled};
    };
    // The CanRevert functions are asked anew at each opening. Launch and build share one condition
    // because both start from the same launch save. CloseMode::None leaves this dialog open on a
    // choice: the revert may still ask or fail, and then the player is back here.
    MenuGenerator::Open(Loc::Retry_Flight, {revert(Loc::Revert_To_Launch, RevertToLaunch, CanRevertToLaunch()),
                                            revert(Loc::Revert_To_Build, RevertToBuild, CanRevertToLaunch()),
                                            {},
                                            revert(Loc::Revert_30_Seconds, Revert30S, CanRevert30S()),
                                            revert(Loc::Revert_3_Minutes, Revert3M, CanRevert3M()),
                                            {},
                                            {{.text = Loc::Cancel}}});
}
