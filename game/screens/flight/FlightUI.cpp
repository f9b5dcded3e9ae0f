/*
 * Builds the flight HUD once and then passes on what happens to a fixed list of panels. A change
 * of player or of control, the keys and the update each run through that list in the same order,
 * so a panel may rely on those before it having been told. Which panels are visible is worked out
 * only in UpdateLayout, by asking each of them about the current target. A construction that fails
 * leaves no half-built HUD but a text in problem, which GameManager::OpenWorld checks before it
 * loads anything.
 */
#include "game/screens/flight/FlightUI.h"

#include "engine/canvas/CanvasGroup.h"
#include "game/screens/flight/EndMissionMenu.h"
#include "game/screens/flight/FlightInterface.h"
#include "game/screens/flight/FlightPanel.h"
#include "game/screens/flight/GameManager.h"
#include "game/screens/flight/GamePauseMenu.h"
#include "game/screens/flight/RevertMenu.h"
#include "game/screens/flight/WorldPartSelection.h"
#include "game/screens/flight/controls/AstronautControlsUI.h"
#include "game/screens/flight/controls/ControlModeSelector.h"
#include "game/screens/flight/controls/FlightKeyInputs.h"
#include "game/screens/flight/controls/KeyGroup.h"
#include "game/screens/flight/controls/RocketControlsUI.h"
#include "game/screens/flight/controls/StabilizationMenu.h"
#include "game/screens/flight/controls/StageButton.h"
#include "game/screens/flight/controls/StageList.h"
#include "game/screens/flight/controls/ThrottleDrawer.h"
#include "game/screens/flight/controls/TimewarpPanel.h"
#include "game/screens/flight/readouts/FuelTransferDisplay.h"
#include "game/screens/flight/readouts/Navball.h"
#include "game/screens/flight/readouts/PitchYawRollIndicator.h"
#include "game/screens/flight/readouts/ResourceBars.h"
#include "game/screens/flight/readouts/StagingHint.h"
#include "game/screens/map/FlightTrackerMenu.h"
#include "game/screens/map/MapModeSwitcher.h"
#include "game/screens/map/SelectionMenu.h"
#include "game/screens/map/burns/ManeuverEditor.h"
#include "game/ships/rockets/Rocket.h"
#include "game/ships/saves/menus/QuicksaveList.h"
#include "game/ships/saves/menus/SaveLoadMenu.h"
#include "game/tools/settings/Settings.h"
#include "game/tools/settings/UIOpacityGroup.h"
#include "game/tools/ui/MsgDrawer.h"
#include "game/tools/ui/screens/PopupManager.h"
#include "game/tools/ui/screens/ScreenManager.h"

COMPONENT(FlightUI)

bool FlightPanel::IsFor(const Player* player) const { return dynamic_cast<const Rocket*>(player); }

namespace {
// While a menu stands open over the flight, whatever closes it does nothing else.
bool ClosesMenu() { return MenuScreen::IsBackButtonPressed() && PopupManager::IsAnyOpen(); }

// On gamepads the button that closes menus usually does something else in flight.
bool FliesWithBackButton() {
    // One of these six being down is enough: the press then belongs to flying and must not open
    // the pause menu as well.
    const KeybindingSettings& pad = Settings::controllerBindings();
    for (const KeyBinding& action : {pad.toggleIgnition, pad.activateStage, pad.toggleRCS, pad.toggleMap,
                                     pad.adjustThrottle[0], pad.adjustThrottle[1]})
        if (action.IsDown()) return true;
    return false;
}

// The lamp follows the map mode itself, not the click, so it is also right when something else
// switches the map. Without a MapModeSwitcher the key stays there but is disabled.
void AddMapKey(RectTransform& hud) {
    UIButton& key = KeyGroup::AddTo(hud, HudPlaces::map).AddWithLamp("map");
    if (!MapModeSwitcher::main) return key.SetEnabled(false);
    key.onClick.Add(MapModeSwitcher::main.get(), &MapModeSwitcher::ToggleMapMode);
    MapModeSwitcher::main->mapMode.OnChange(&key, &UIButton::SetLamp);
}

void FollowOpacitySetting(RectTransform& hud) {
    CanvasGroup& group = hud.object().Add<CanvasGroup>();
    hud.object().Add<UIOpacityGroup>([&](UIOpacityGroup& setting) {
        setting.canvasGroup = group;
        setting.minOpacity = 0.4f;
    });
}
}

// The exception is kept rather than passed on, so the scene can finish being built. The children
// made so far are destroyed, since a partial HUD would have unset fields.
void FlightUI::OnCreated() {
    main = this;
    try {
        Build();
    } catch (const std::exception& fault) {
        problem = fault.what();
        for (SceneObject* half : object().children()) half->DestroyNow();
    }
}

// The order follows what the parts need from each other: the pause menu takes the pause key, the
// control mode takes the steering, the throttle takes the control mode, and the staging hint takes
// the place of the stage button. The order of making isn't the order of the panels list.
void FlightUI::Build() {
    object().Add<PopupManager>();
    RectTransform& canvas = *object().parent()->Get<RectTransform>();
    RectTransform& hud = Make::SafeFrame(Make::Content(*object().Get<MenuScreen>()));
    FollowOpacitySetting(hud);
    ManeuverEditor::AddTo(hud);
    UIButton& pause = KeyGroup::AddTo(hud, HudPlaces::pause).Add("pause");
    gamePauseMenu = GamePauseMenu::AddTo(canvas, pause);
    object().Get<MenuScreen>()->SelectButton(pause.object());
    AddMapKey(hud);
    FlightInterface::AddTo(hud);
    TimewarpPanel::AddTo(hud);
    RocketControlsUI& steering = RocketControlsUI::AddTo(hud);
    controlModeDrawer = ControlModeSelector::AddTo(hud, steering);
    ThrottleDrawer& throttle = ThrottleDrawer::AddTo(hud, *controlModeDrawer);
    stageDrawer = StageButton::AddTo(hud);
    stageList = StageList::AddTo(hud);
    sasMenu = StabilizationMenu::AddTo(hud);
    // The control mode comes after those that it changes.
    panels = {steering,
              throttle,
              *stageDrawer,
              *stageList,
              *sasMenu,
              *controlModeDrawer,
              Navball::AddTo(hud),
              ResourceBars::AddTo(hud),
              FuelTransferDisplay::AddTo(hud),
              PitchYawRollIndicator::AddTo(hud),
              AstronautControlsUI::AddTo(hud),
              EndMissionMenu::AddTo(canvas, hud)};
    // This and what is added below isn't in the list, so SetTarget, SetEnabled and RunUpdate don't
    // reach it.
    StagingHint::AddTo(hud, *stageDrawer->object().Get<RectTransform>());
    GameManager::main->gameSelect = WorldPartSelection::AddTo(hud);
    SelectionMenu::AddTo(hud);
    keyInputs = object().Add<FlightKeyInputs>();
    keyInputs->stageButton = stageDrawer;
    FlightTrackerMenu::AddTo(canvas);
    RevertMenu::AddTo(canvas);
    SaveLoadMenu::AddTo(canvas, std::make_unique<QuicksaveList>());
    MsgDrawer::AddTo(canvas, HudPlaces::message.landscape, HudPlaces::message.portrait);
    // There is no target yet, so panels with the default IsFor start hidden.
    UpdateLayout();
}

// Takes null when nobody is flown. The old player is unsubscribed before target changes, or his
// control would go on switching the panels of the new one. The panels get the player before
// UpdateLayout asks whether they fit.
void FlightUI::SetTarget(Player* player) {
    if (target) target->hasControl.RemoveOnChange(this, &FlightUI::SetEnabled);
    target = player;
    for (const Ref<FlightPanel>& panel : panels) panel->SetTarget(player);
    UpdateLayout();
    if (player) player->hasControl.OnChange(this, &FlightUI::SetEnabled);
    else SetEnabled(false);
}

void FlightUI::SetEnabled(bool hasControl) {
    for (const Ref<FlightPanel>& panel : panels) panel->SetEnabled(hasControl);
}

void FlightUI::UpdateLayout() {
    // target may be empty. The default IsFor casts the pointer to Rocket, and a cast of null gives
    // null, which means hidden.
    for (const Ref<FlightPanel>& panel : panels) panel->SetShown(panel->IsFor(target.get()));
}

// The layout isn't worked out every frame, so a switch that can change which panels fit has to ask
// for it.
void FlightUI::ToggleStageEditor() {
    StageList::Toggle(target.get());
    UpdateLayout();
}

void FlightUI::CloseSmallMenus() {
    stageList->ClearSelection();
    sasMenu->SetMenuOpen(false);
    controlModeDrawer->ClosePopup();
}

void FlightUI::ProcessInputs() {
    // The menu is still open at this point and is closed at the end of the frame by
    // OpenPauseMenuOnBackButton. Without this check the same press would also reach the panels,
    // for example as staging.
    if (ClosesMenu()) return;
    for (const Ref<FlightPanel>& panel : panels) panel->ProcessInputs();  // steering first: its keys may mean more
    keyInputs->ProcessInputs();
}

void FlightUI::RunUpdate() {
    for (const Ref<FlightPanel>& panel : panels) panel->RunUpdate();
}

// With a popup open, the press closes it and the pause menu stays shut. With none open, it opens
// the pause menu, unless the button is bound to one of the flight actions that are down. If
// another screen lies above the flight, nothing happens here.
void FlightUI::OpenPauseMenuOnBackButton() {
    const bool isAsked = ClosesMenu() || (MenuScreen::IsBackButtonPressed() && !FliesWithBackButton());
    if (isAsked && ScreenManager::main->StackCount() == 1 && !PopupManager::CloseOpenPopups()) gamePauseMenu->Open();
}

// stageDrawer is set only by Build. OpenWorld gives up before loading a save if that failed, so
// the call on loading finds it set.
void FlightUI::ResetCountdown() { stageDrawer->ResetCountdown(); }
