/*
 * Turns keys, buttons and drags into changes of the flown rocket's throttle, ignition and RCS.
 * SetTarget and SetEnabled decide whether there is a rocket to obey; CheckControl and
 * CheckRealtime test that, and the time warp, before anything is written. UpdateDisplay reads the
 * values back from the rocket instead of remembering what was asked for, so changes made elsewhere
 * show as well. Phones have a bar and desktops a dial, so the parts of the other one stay null.
 */
#include "game/screens/flight/controls/ThrottleDrawer.h"

#include <algorithm>

#include "engine/canvas/ImageElement.h"
#include "engine/canvas/RectTransform.h"
#include "engine/canvas/TextElement.h"
#include "engine/frame/Clock.h"
#include "game/screens/flight/controls/ControlModeSelector.h"
#include "game/screens/flight/controls/ScreenButtons.h"
#include "game/ships/rockets/NoControlMsg.h"
#include "game/ships/rockets/Rocket.h"
#include "game/space/time/TimewarpManager.h"
#include "game/space/time/WorldClock.h"
#include "game/tools/core/Platform.h"
#include "game/tools/core/numbers/Units.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/settings/Settings.h"
#include "game/tools/ui/Make.h"
#include "game/tools/ui/MsgDrawer.h"
#include "game/tools/ui/input/InputSources.h"

COMPONENT(ThrottleDrawer)

namespace {
constexpr float throttleAngleRange = 180;  // degrees from the middle of the dial to either end

// How much is asked for, in grey as long as nothing burns for it. Buttons fade what lies on them.
void Light(Graphic* shown, const Colour& lit, const Colour& dark, bool isOn) {
    // Null is allowed, since the dial doesn't exist on phones.
    if (!shown) return;
    const float opacity = shown->colour.a;
    shown->colour = isOn ? lit : dark;
    shown->colour.a = opacity;
}
}

// Building comes before wiring, as it makes the buttons that are wired here. The RCS key of the
// mode selector is taken first because BuildDial puts one of its own in its place.
ThrottleDrawer& ThrottleDrawer::AddTo(RectTransform& hud, ControlModeSelector& modes) {
    RectTransform& area = Make::Area(hud);
    ThrottleDrawer& drawer = area.object().Add<ThrottleDrawer>();
    main = drawer;
    drawer.rcsToggleButton = modes.rcsKey;
    Platform::IsPC() ? drawer.BuildDial(area, *modes.percent) : drawer.BuildBar(area);
    drawer.throttleToggleButton->onClick.Add(&drawer, &ThrottleDrawer::ToggleThrottle);
    drawer.rcsToggleButton->onClick.Add(&ThrottleDrawer::ToggleRCS);
    NoControlMsg::AddTo({drawer.throttleToggleButton.get(), drawer.rcsToggleButton.get()});
    // Only the phones' bar can be dragged.
    if (UIButton* bar = drawer.throttleBarButton.get()) {
        bar->onHold.Add(&drawer, [&drawer](const HoldData& hold) { drawer.Drag(hold.drag.delta); });
        NoControlMsg::AddTo({bar});
    }
    drawer.BindKeys(Settings::keyboardBindings());
    drawer.BindKeys(Settings::controllerBindings());
    // The first of the pair cuts the throttle, the second opens it fully. Only the keyboard
    // settings are used for these.
    const auto& minMax = Settings::keyboardBindings().minMaxThrottle;
    InputSources::BindKeysToButtons({{&minMax[0], &drawer.zeroThrottleKey}, {&minMax[1], &drawer.fullThrottleKey}});
    return drawer;
}

// Called once for the keyboard and once for the controller with the same axis and keys as targets,
// so ProcessInputs needn't know which device was used.
void ThrottleDrawer::BindKeys(const KeybindingSettings& bindings) {
    InputSources::BindKeysToAxes({{&bindings.adjustThrottle, &throttleAxis}});
    InputSources::BindKeysToButtons({{&bindings.toggleIgnition, &ignitionKey}, {&bindings.toggleRCS, &rcsKey}});
}

// On phones the control mode counts too. The player is looked into only after the base class has
// accepted it.
bool ThrottleDrawer::IsFor(const Player* player) const {
    if (!FlightPanel::IsFor(player) || Platform::IsPC()) return FlightPanel::IsFor(player);
    const Control_Mode mode = player->inputs->control_Mode;
    return mode == Control_Mode::Direct || mode == Control_Mode::Aircraft;
}

void ThrottleDrawer::SetTarget(Player* player) { rocket = dynamic_cast<Rocket*>(player); }

void ThrottleDrawer::SetEnabled(bool hasControl) {
    controlEnabled = hasControl;
    ScreenButtons::SetEnabled(hasControl, {throttleToggleButton.get(), rcsToggleButton.get()});
    // These two are missing on desktops, hence the test for null.
    for (const auto& button : {throttleBarButton, stageListButton})
        if (button) button->SetEnabled(hasControl);
}

// The inputs are read even without a rocket, so their state is current when there is one again.
void ThrottleDrawer::ProcessInputs() {
    throttleAxis.UpdateValue();
    for (KeyInput* key : {&zeroThrottleKey, &fullThrottleKey, &ignitionKey, &rcsKey}) key->UpdateValue();
    if (!rocket) return;
    // The step is the frame's time in seconds, so holding the key goes from 0 to 1 in one second:
    // at 0.4 a frame of 0.02 s leads to 0.42.
    const float now = rocket->throttle.throttlePercent, step = float(TimewarpManager::UnscaledGameDeltaTime());
    if (zeroThrottleKey.down) ChangeThrottle(0);
    if (fullThrottleKey.down) ChangeThrottle(1);
    const PlayerInputs& asked = *rocket->inputs;
    // The axis is ignored while the rocket's inputs already ask for a move up or down.
    if (throttleAxis > 0.5f && !asked.IsMovingUpOrDown()) ChangeThrottle(now + step);
    if (throttleAxis < -0.5f && !asked.IsMovingUpOrDown()) ChangeThrottle(now - step);
    // Control is checked here although ToggleThrottle does so too: without it the player is told
    // that, and not about time warp.
    if (ignitionKey.down && !asked.IsMatchingVelocity() && CheckControl()) ToggleThrottle();
    if (rcsKey.down && CheckControl()) ToggleRCS();
}

// Any value may be passed, as it is clamped to 0 to 1. Asking for more with the ignition off still
// moves the throttle, but also tells the player about the ignition.
void ThrottleDrawer::ChangeThrottle(float to) {
    if (!CheckControl()) return;
    Throttle& throttle = rocket->throttle;
    // A request for 1 or more counts even at full throttle, where nothing would rise any further.
    const bool asksForThrust = to >= 1 || to > throttle.throttlePercent;
    throttle.throttlePercent = std::clamp(to, 0.f, 1.f);
    if (!asksForThrust || throttle.throttleOn) return;
    // The exchange stores this request's time and gives back the last one's. A held key asks again
    // in each frame, so only its first request is told; after a pause of half a second or more the
    // next is told again.
    const bool isHeld = Clock::unscaledTime < std::exchange(askedInVain, Clock::unscaledTime) + 0.5;
    if (!isHeld) throttle.TellIgnition();
}

// Past both checks the rocket can't be null.
void ThrottleDrawer::ToggleThrottle() {
    if (!CheckRealtime(Loc::Cannot_Activate_Engines_During_TW()) || !CheckControl()) return;
    rocket->throttle.throttleOn = !rocket->throttle.throttleOn;
    rocket->throttle.TellIgnition();
}

// Static, so it goes through main and does nothing while there is no drawer.
void ThrottleDrawer::ToggleRCS() {
    if (main && main->CheckRealtime(Loc::Cannot_Use_Rcs_During()) && main->CheckControl())
        main->rocket->throttle.ToggleRCS();
}

// Moves the throttle by the way dragged, not to the finger's place, so a touch alone changes
// nothing. Half the track's height on screen adds 0.5, whatever the scale of the HUD. Without
// control it ends silently.
void ThrottleDrawer::Drag(Vector2 pixels) {
    if (!rocket || !controlEnabled || !CheckRealtime(Loc::Cannot_Activate_Engines_During_TW())) return;
    const RectTransform& track = *throttleBar->parent();
    ChangeThrottle(rocket->throttle.throttlePercent + pixels.y / track.WorldRect().height);
}

// Also vouches for the rocket: callers use it without a test of their own once this is true.
bool ThrottleDrawer::CheckControl() const {
    const bool hasControl = controlEnabled && rocket;
    if (!hasControl) MsgDrawer::ShowMsg(Loc::No_Control());
    return hasControl;
}

bool ThrottleDrawer::CheckRealtime(const std::string& refusal) const {
    if (!WorldClock::IsRealtime()) MsgDrawer::ShowMsg(refusal);
    return WorldClock::IsRealtime();
}

void ThrottleDrawer::UpdateDisplay() {
    if (!rocket) return;
    const Throttle& throttle = rocket->throttle;
    const float percent = throttle.throttlePercent;
    throttleToggleButton->SetLamp(throttle.throttleOn);
    rcsToggleButton->SetLamp(throttle.RCSOn());
    throttlePercent->text = Units::ToPercentString(percent * 100, percent == 0);
    Light(throttlePercent.get(), Look::paper, Look::mist, throttle.throttleOn);
    Light(throttleDial.get(), Look::amber, Look::slate, throttle.throttleOn);
    if (throttleBar) Light(throttleBar->object().Get<ImageElement>(), Look::amber, Look::slate, throttle.throttleOn);
    if (throttleBar) {
        const float length = throttleBar->parent()->height();
        throttleBar->SetHeight(length * percent);
        // The handle hangs from the middle of the track: at 0.75 of a length of 484 it stands 484
        // * 0.25 = 121 above it.
        throttleHandle->SetAnchoredPosition({0, length * (percent - 0.5f)});
    }
    if (throttleDial) {
        throttleDial->fillAmount = percent;
        // From 180 degrees at no throttle through 0 at half to -180 at full, so both ends of the
        // range meet at the same point of the dial.
        throttleNotch->transform().SetLocalRotation(
            FromEuler({0, 0, throttleAngleRange - throttleAngleRange * percent * 2}));
    }
}
