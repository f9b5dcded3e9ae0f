/*
 * Models an engine whose thrust depends on air speed and whose throttle depends on the air it
 * gets. UpdateAirThrottle works out the thrust, the fuel rate and the throttle wanted.
 * UpdateOutputThrottle then caps that throttle by percentAirVolumeProvided, so the share has to be
 * set before this second call. The menu shows the resulting figures, and the switch and both
 * throttles are saved.
 */
#include "game/ships/parts/engines/JetEngineModule.h"

#include <algorithm>
#include <utility>

#include "engine/fields/CurveForm.h"
#include "engine/frame/Clock.h"
#include "game/ships/parts/SavedValues.h"
#include "game/ships/parts/menu/MenuRows.h"
#include "game/tools/ui/MsgDrawer.h"

DEFINE_FIELDS(JetEngineModule, fakeFlame, consumer, spinUpTime, hasMinSpeed, minSpeed, thrustCurve, hasAfterBurner,
              afterBurner_IspMultiplier, afterBurnerThrustCurve, maxAirConsumption, efficiency_Isp)
COMPONENT(JetEngineModule)

void JetEngineModule::ToggleEngine(PartEventHolder&) {
    if (!engineOn && IsTooSlow()) return MsgDrawer::ShowMsg(Loc::Jet_Engine_Too_Slow().Inject(MinSpeedText(), "speed"));
    engineOn = !engineOn;
}

void JetEngineModule::UpdateAirThrottle(float speed) {
    airSpeed = speed;
    if (engineOn && IsTooSlow()) {
        MsgDrawer::ShowMsg(Loc::Jet_Engine_Flame_Out().Inject(MinSpeedText(), "speed"));
        engineOn = false;
    }
    curveThrust = (afterburnerEnabled ? afterBurnerThrustCurve : thrustCurve).At(airSpeed);
    currentIsp = efficiency_Isp * (afterburnerEnabled ? afterBurner_IspMultiplier : 1);
    // A thrust of 44 at an efficiency_Isp of 220 burns 0.2 tonnes a second; an afterburner
    // multiplier of 0.5 would double that for the same thrust.
    if (consumer) consumer->maxConsumptionRate = curveThrust / currentIsp;

    const float commanded = engineOn ? std::clamp(rocketThrottle, 0.0f, throttleLimit) : 0;
    const float step = float(Clock::stepLength) / spinUpTime;
    // UpdateOutputThrottle leaves both throttles equal, so this moves on from the real throttle.
    // With a spinUpTime of 2 and a step of 0.02 seconds it changes by at most 0.01.
    targetThrottle += std::clamp(commanded - currentThrottle, -step, step);
}

void JetEngineModule::UpdateOutputThrottle() {
    // Writing the cap back into targetThrottle keeps it from running ahead while air is short: 0.8
    // with air for 0.5 leaves both at 0.5.
    currentThrottle = targetThrottle = std::min(targetThrottle, percentAirVolumeProvided);
}

void JetEngineModule::SetIsOn(bool on) {
    if (std::exchange(burning, on) != on && fakeFlame) fakeFlame->SetActive(on);
}

std::string JetEngineModule::MinSpeedText() const { return Units::ToSpeedString(minSpeed); }

SavedValues JetEngineModule::Saved() {
    return {SavedFlag("engine_on", engineOn), SavedShare("throttle_limit", throttleLimit),
            SavedShare("air_throttle", targetThrottle), SavedShare("current_throttle", currentThrottle)};
}

void JetEngineModule::Draw(const std::vector<JetEngineModule*>& engines, PartMenu& menu) {
    const auto percent = [](float share) { return DecimalText(std::nearbyint(share * 100), 0) + "%"; };
    const bool inBuild = menu.type == PartMenu::Build, inWorld = menu.type == PartMenu::World;
    if (!inBuild)
        menu.DrawStat(
            Label(Loc::Thrust()), [this] { return Units::ToMassString(curveThrust * currentThrottle, true); },
            HelpType::Thrust);
    // currentIsp is 0 until UpdateAirThrottle has run, so the build menu shows the template's
    // value.
    DrawEfficiency(menu, [this, inBuild] { return inBuild ? efficiency_Isp : currentIsp; });
    if (inWorld) {
        menu.DrawStat(
            Label(Loc::Throttle()), [this, percent] { return percent(currentThrottle); }, HelpType::None);
        menu.DrawStat(
            Label(Loc::Air()), [this, percent] { return percent(percentAirVolumeProvided); }, HelpType::None);
    }
    if (menu.type == PartMenu::Description) return;

    menu.DrawSpace(10);
    const auto switchAll = [engines](bool on) {
        for (JetEngineModule* engine : engines) engine->engineOn = on;
    };
    if (inWorld)
        menu.DrawCheckbox({engines.begin(), engines.end()},
                          {Label(Loc::Engine_On()), [this] { return engineOn; }, switchAll});
    DrawThrottleLimit(menu, engines);
}
