/*
 * Builds the pause menu of the bay and holds the actions behind its buttons. AddTo also creates
 * the save and load menu with the blueprints as its source, which the save and load actions then
 * reach through SaveLoadMenu::main. Those actions are static and need no open pause menu, so the
 * bay's own buttons can use them too.
 */
#include "game/screens/build/menus/BuildPauseMenu.h"

#include "game/screens/build/BuildManager.h"
#include "game/screens/build/menus/BlueprintList.h"
#include "game/screens/flight/cheats/CheatsMenu.h"
#include "game/ships/saves/OpeningSaves.h"
#include "game/ships/saves/menus/SaveLoadMenu.h"
#include "game/tools/audio/SoundPlayer.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/settings/menu/SettingsMenu.h"
#include "game/tools/ui/Shelf.h"
#include "game/tools/ui/dialogs/ConfirmMenu.h"

COMPONENT(BuildPauseMenu)

BuildPauseMenu& BuildPauseMenu::AddTo(RectTransform& canvas) {
    MenuScreen& screen = Make::Screen(canvas, "Pause");
    BuildPauseMenu& menu = screen.object().Add<BuildPauseMenu>();
    menu.pauseMenu = screen;

    Shelf& shelf = Shelf::New(Make::SafeFrame(Make::Content(screen)));
    UIButton& resume = shelf.Add("play", Loc::Resume_Build, Make::Main);
    resume.onClick.Add(&screen, [&screen] { screen.Close(); });
    screen.SelectButton(resume.object());
    SaveLoadMenu::AddTo(canvas, std::make_unique<BlueprintList>());
    shelf.Add("save", Loc::Save_Blueprint).onClick.Add(&BuildPauseMenu::SaveBlueprint);
    shelf.Add("load", Loc::Load_Blueprint).onClick.Add(&BuildPauseMenu::LoadBlueprint);
    shelf.Add("clear-area", Loc::Clear_Build_Area).onClick.Add(&BuildPauseMenu::OpenClearBuildAreaMenu);
    // The settings are looked up at the click, so they needn't exist yet when this menu is built.
    // The same goes for the cheats below.
    shelf.Add("settings", Loc::Settings).onClick.Add([] { SettingsMenu::main->Open(); });
    UIButton& flight = shelf.Add("flight", Loc::Resume_Flight);
    flight.onClick.Add(&BuildManager::ExitToFlight);
    // Decided once, when the menu is built, and not again when it opens. The way to the space
    // centre below is handled alike.
    flight.SetEnabled(OpeningSaves::IsFlightLeft());
    UIButton& hub = shelf.Add("space-centre", Loc::Space_Center);
    hub.onClick.Add(&BuildManager::ExitToSpaceCenter);
    hub.SetEnabled(BuildManager::CanExitToSpaceCenter());
    shelf.Add("cheats", Loc::Cheats).onClick.Add([] { CheatsMenu::main->Open(); });
    return menu;
}

void BuildPauseMenu::Open() { pauseMenu->Open(); }

void BuildPauseMenu::SaveBlueprint() {
    // The second argument tells a build that already has a name from one that was never saved or
    // loaded under one.
    SaveLoadMenu::main->OpenSaveMenu(BuildManager::main->saveName.value_or(""),
                                     BuildManager::main->saveName.has_value());
}
void BuildPauseMenu::LoadBlueprint() { SaveLoadMenu::main->OpenLoadMenu(); }

void BuildPauseMenu::OpenClearBuildAreaMenu() {
    // Nothing is cleared here: the bay is emptied, and the sound played, only when the player
    // confirms.
    ConfirmMenu::Open({.text = Loc::Clear_Build_Area().ToString() + "? ",
                       .confirmText = Loc::Clear,
                       .confirmAction =
                           [] {
                               BuildManager::main->ClearBuildArea();
                               SoundPlayer::PlayUIClip({"partDestroy"});
                           },
                       .confirmCloseMode = CloseMode::Stack,
                       .purpose = Make::Destroys});
}
