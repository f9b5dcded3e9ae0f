/*
 * Leads the player from a loss to a way back. AddTo builds the dialog once and listens for lost
 * players; a loss that counts starts ShowLater, which waits, looks whether the player has control
 * again, and then either returns him to the ship he left for debris or opens the dialog through
 * ShowMenu. The buttons call the static functions of GamePauseMenu, which do the actual reverting.
 * The routine of the last loss is kept in `showing`, so a newer loss replaces it.
 */
#include "game/screens/flight/RevertMenu.h"

#include "engine/frame/Clock.h"
#include "game/screens/flight/GamePauseMenu.h"
#include "game/screens/flight/controls/PlayerSwitching.h"
#include "game/ships/players/DestroyReason.h"
#include "game/ships/players/Player.h"
#include "game/ships/players/PlayerController.h"
#include "game/space/planets/Planet.h"
#include "game/space/world/WorldView.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/Make.h"

COMPONENT(RevertMenu)

namespace {
std::string TextOf(DestroyReason reason) {
    // The planet under the view when the menu opens, not one remembered from the moment of the
    // loss.
    const Planet& planet = *WorldView::main->viewLocation.planet;
    switch (reason) {
        case DestroyReason::TerrainCollision:
            if (planet.isSun) return Loc::You_Have_Burned_To();
            return Loc::Crashed_Into_The_Surface().InjectPlanet(Planet::GetDisplayName(planet.name));
        case DestroyReason::OceanCollision:
            return Loc::Crashed_Into_The_Ocean().InjectPlanet(Planet::GetDisplayName(planet.name));
        case DestroyReason::RocketCollision: return Loc::Crashed_Into_Another_Rocket();
        case DestroyReason::Overheat: return Loc::Burned_Up_On_Atmospheric();
        case DestroyReason::AstronautDied: return Loc::An_Astronaut_Has_Died();
        // Other reasons leave the text empty; the dialog opens all the same, with its buttons.
        default: return "";
    }
}
}

RevertMenu& RevertMenu::AddTo(RectTransform& canvas) {
    MenuScreen& screen = Make::Screen(canvas, "Revert");
    RevertMenu& menu = screen.object().Add<RevertMenu>();
    menu.screen = screen;
    PlayerController::onPlayerLost.Add(&menu, &RevertMenu::OnPlayerLost);
    RectTransform& list = Make::List(Make::Dialog(screen));
    RectTransform& words = Make::Area(list);
    Make::InColumn(words).padding = {Look::margin, 24, Look::margin, 12};
    TextElement& reason = Make::Text(words, "", Look::name);
    reason.align = TextElement::Align::Centre;
    menu.reasonText = reason;
    menu.AddButtons(list);
    return menu;
}

void RevertMenu::AddButtons(RectTransform& list) {
    const auto add = [&](TranslationText (*text)(), void (*action)(),
                         Make::Purpose purpose = Make::Plain) -> UIButton& {
        UIButton& button = Make::Button(list, text, purpose);
        // Nothing here closes the dialog: the action may ask first or fail, and the player then
        // still has the other choices.
        button.onClick.Add(action);
        return button;
    };
    revertToLaunch = add(Loc::Revert_To_Launch, GamePauseMenu::RevertToLaunch);
    revertToBuild = add(Loc::Revert_To_Build, GamePauseMenu::RevertToBuild);
    Make::Space(list, Look::gap);
    revertTo_30_Sec = add(Loc::Revert_30_Seconds, GamePauseMenu::Revert30S, Make::Main);
    revertTo_3_Min = add(Loc::Revert_3_Minutes, GamePauseMenu::Revert3M);
    Make::Space(list, Look::gap);
    UIButton& cancel = Make::Button(list, Loc::Cancel);
    cancel.onClick.Add(this, [this] { screen->Close(); });
    screen->SelectButton(cancel.object());
}

void RevertMenu::OnPlayerLost(DestroyReason reason) {
    // A loss on purpose needs no menu. If the player had left his ship for debris it still counts,
    // because ShowLater has to bring him back.
    if (reason == DestroyReason::Intentional && !PlayerController::leftForDebris) return;
    // Two losses in quick succession thus end in one menu, with the later reason.
    showing.Stop();
    showing = Start(ShowLater(reason));
}

Task<> RevertMenu::ShowLater(DestroyReason reason) {
    // The wait grows with the time scale, which is read once at the start: 3 at a scale of 1, 6 at
    // a scale of 2.
    co_await Seconds(3 * Clock::timeScale);
    const Player* player = PlayerController::ActivePlayer();
    // By now the player may have another vessel that he controls; a menu would interrupt him.
    if (player && player->hasControl) co_return;
    if (PlayerController::leftForDebris) PlayerSwitching::ToFar(*PlayerController::leftForDebris);
    else ShowMenu(reason);  // a wreck stays the player's
}

void RevertMenu::ShowMenu(DestroyReason reason) {
    reasonText->text = TextOf(reason);
    // Set at each opening, since the saves may have come or gone after the buttons were made.
    for (const auto& button : {revertToLaunch, revertToBuild}) button->SetEnabled(GamePauseMenu::CanRevertToLaunch());
    revertTo_30_Sec->SetEnabled(GamePauseMenu::CanRevert30S());
    revertTo_3_Min->SetEnabled(GamePauseMenu::CanRevert3M());
    screen->Open();
}
