/*
 * Builds the cheats dialog and applies what is chosen in it. The flags live in the world session,
 * not in the menu: a switch writes its flag there and saves it at once, and Open reads them all
 * back. UpdateLockState decides what can be pressed, from whether this world allows cheats, the
 * scene and the active player. It runs at each opening and again once cheats are enabled.
 */
#include "game/screens/flight/cheats/CheatsMenu.h"

#include "engine/canvas/CanvasGroup.h"
#include "game/screens/flight/cheats/TeleportMenu.h"
#include "game/ships/astronauts/AstronautManager.h"
#include "game/ships/astronauts/Astronaut_EVA.h"
#include "game/ships/astronauts/JetpackThrusters.h"
#include "game/ships/parts/engines/BoosterModule.h"
#include "game/ships/parts/fuel/ResourceModule.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/rockets/Rocket.h"
#include "game/ships/saves/WorldSession.h"
#include "game/tools/core/scene/SceneState.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/scenes/SceneLoader.h"
#include "game/tools/ui/Make.h"
#include "game/tools/ui/MsgDrawer.h"
#include "game/tools/ui/dialogs/ConfirmMenu.h"

COMPONENT(CheatsMenu)

CheatsMenu& CheatsMenu::AddTo(RectTransform& canvas) {
    MenuScreen& screen = Make::Screen(canvas, "Cheats Menu");
    CheatsMenu& menu = screen.object().Add<CheatsMenu>();
    main = menu;
    menu.menuScreen = screen;
    RectTransform& sheet = Make::Dialog(screen);
    Make::Title(sheet, Loc::Cheats);
    RectTransform& list = Make::List(sheet);
    menu.cheatsCanvasGroup = list.object().Add<CanvasGroup>();
    menu.AddSwitch(list, Loc::Infinite_Fuel, &CheatsState::infiniteFuel);
    menu.AddSwitch(list, Loc::No_Aerodynamic_Drag, &CheatsState::noAtmosphericDrag);
    menu.AddSwitch(list, Loc::No_Collision_Damage, &CheatsState::noCollisionDamage);
    menu.AddSwitch(list, Loc::No_Gravity, &CheatsState::noGravity);
    menu.AddSwitch(list, Loc::No_Heat_Damage, &CheatsState::noHeatDamage);
    // The actions capture nothing and get the menu as an argument, so they fit a plain function
    // pointer. The handler copies that pointer, as it is called long after AddTo has returned.
    const auto addAction = [&](TranslationText (*text)(), void (*act)(CheatsMenu&)) -> UIButton& {
        UIButton& button = Make::Button(list, text);
        button.onClick.Add(&menu, [&menu, act] { act(menu); });
        return button;
    };
    menu.teleportButton = addAction(Loc::Teleport, [](CheatsMenu&) { TeleportMenu::main->OpenAndReset(); });
    menu.refillFuelButton = addAction(Loc::Refill_Fuel, [](CheatsMenu& cheats) { cheats.RefillFuel(); });
    menu.respawnAstronautsButton =
        addAction(Loc::Revive_Dead_Astronauts, [](CheatsMenu& cheats) { cheats.ReviveAstronauts(); });

    UIButton& enable = Make::Button(sheet, Loc::Enable_Cheats, Make::Main);
    enable.onClick.Add(&menu, &CheatsMenu::AskEnableCheats);
    menu.enableCheatsButton = enable;
    UIButton& close = Make::Button(sheet, Loc::Close);
    close.onClick.Add(&screen, [&screen] { screen.Close(); });
    screen.SelectButton(close.object());
    return menu;
}

// The pointer to a member names the flag, so one handler serves every cheat. A new cheat needs a
// field in CheatsState and one more call in AddTo.
void CheatsMenu::AddSwitch(RectTransform& list, TranslationText (*name)(), bool CheatsState::*cheat) {
    RectTransform& row = Make::Area(list, {400, 90});
    Make::Text(row, name).rect().Fill(Look::margin, 0, 140, 0);
    ToggleButton& toggle = Make::Toggle(row);
    toggle.object().Get<RectTransform>()->Pin(Corner::right, {Look::margin, 0}, {104, 60});
    Make::ToggleBy(row, toggle);
    toggle.onValueChanged.Add(this, [cheat](bool on) {
        GetCheats().*cheat = on;
        SaveCheats();
    });
    // Kept so that Open can set the toggle from its flag and UpdateLockState can lock it.
    switches.push_back({toggle, cheat});
}

// A reference into the session: writing through it changes the running world, while the save needs
// SaveCheatsState as well.
CheatsState& CheatsMenu::GetCheats() { return WorldSession::main->cheats; }
void CheatsMenu::SaveCheats() { WorldSession::main->reference->SaveCheatsState(GetCheats()); }

void CheatsMenu::Open() {
    menuScreen->Open();
    // The session may hold other values than the toggles last showed, so they are set anew at each
    // opening.
    for (const auto& [toggle, cheat] : switches) toggle->SetValue(GetCheats().*cheat, false, false);
    UpdateLockState();
}

// What is locked can't be reached by keys either.
void CheatsMenu::UpdateLockState() {
    const bool isOpen = WorldSession::main->state.cheatsEnabled;
    const SceneType scene = SceneLoader::CurrentScene();
    // Teleporting and refilling need someone who is flown, so being in the flight scene isn't
    // enough.
    const bool flies = scene == SceneType::Game && PlayerController::ActivePlayer();
    for (const Switch& one : switches) one.toggle->object().Get<UIButton>()->SetEnabled(isOpen);
    teleportButton->SetEnabled(isOpen && flies);
    refillFuelButton->SetEnabled(isOpen && flies);
    // Offered only outside the flight, the other way round from the two above.
    respawnAstronautsButton->SetEnabled(isOpen && (scene == SceneType::Hub || scene == SceneType::Build));
    // This only dims the list; the buttons are locked one by one above.
    cheatsCanvasGroup->opacity = isOpen ? 1 : 0.3f;
    // Once cheats are enabled there is nothing left to ask, so the button goes.
    enableCheatsButton->object().SetActive(!isOpen);
}

void CheatsMenu::AskEnableCheats() {
    // Nothing changes until the player confirms; EnableCheats runs only from there.
    ConfirmMenu::Open({.text = Loc::Enabling_Cheats_Will_Permanently,
                       .confirmText = Loc::Enable,
                       .confirmAction = [this] { EnableCheats(); }});
}

void CheatsMenu::EnableCheats() {
    WorldSession& world = *WorldSession::main;
    // Set before UpdateLockState, which reads this same flag to unlock the list.
    world.state.cheatsEnabled = true;
    world.reference->SaveWorldState(world.state);
    UpdateLockState();
}

void CheatsMenu::RefillFuel() {
    Player* player = PlayerController::ActivePlayer();
    // The player may have been lost since the button was unlocked.
    if (!player) return;
    // A rocket keeps its fuel in tanks and boosters, which are separate kinds of module; an
    // astronaut has only the jetpack. In each case 1 means full.
    if (const auto* rocket = dynamic_cast<Rocket*>(player)) {
        for (ResourceModule* tank : rocket->GetModules<ResourceModule>()) tank->SetResourcePercent(1);
        for (BoosterModule* booster : rocket->GetModules<BoosterModule>()) booster->SetResourcePercent(1);
    }
    if (const auto* astronaut = dynamic_cast<Astronaut_EVA*>(player)) astronaut->jetpack->fuelPercent = 1;
    MsgDrawer::ShowMsg(Loc::Fuel_Refilled());
    menuScreen->Close(CloseMode::Stack);
}

void CheatsMenu::ReviveAstronauts() {
    AstronautManager& roster = *AstronautManager::main;
    if (!SceneState::IsWorldScene()) roster.LoadPersistentState_ForBuild();  // no world runs: they are in its save
    // Marks the whole registry, and those who are alive already stay as they are.
    for (const AstronautManager::Entry& astronaut : roster.astronautRegistry) astronaut->alive = true;
    // If the registry can't be saved, no success is announced and the menu stays open.
    if (!roster.SaveRegistry()) return;
    MsgDrawer::ShowMsg(Loc::All_Deceased_Astronauts_Have());
    menuScreen->Close(CloseMode::Stack);
}
