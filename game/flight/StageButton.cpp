/*
 * Builds the stage button, draws what the next stage holds, and turns a press into a launch
 * countdown or an immediate staging. The next stage is the last one in the staging data. A press
 * enters at TryTriggerStage, which turns it down during timewarp or without control; from there,
 * or from the end of CountDown, ActivateNextStage triggers the stage. SetTarget supplies the
 * rocket and staging that the rest reads, and without them the icon stays hidden and a press gives
 * a message.
 */
#include "game/flight/StageButton.h"

#include "game/app/Platform.h"
#include "game/audio/SoundPlayer.h"
#include "game/flight/HudPlaces.h"
#include "game/flight/MsgDrawer.h"
#include "game/flight/StagingHint.h"
#include "game/localisation/Loc.h"
#include "game/orbits/Planetarium.h"
#include "game/orbits/TimewarpManager.h"
#include "game/parts/BoosterModule.h"
#include "game/parts/DetachModule.h"
#include "game/parts/EngineModule.h"
#include "game/world/Rocket.h"
#include "game/world/RocketStaging.h"

COMPONENT(StageButton)

namespace {
constexpr double restSpeed = 1;  // m/s

// The first match wins, so the order ranks the modules: a part that both separates and thrusts
// shows the separator.
const char* IconOf(const Part& part) {
    if (part.GetModule<DetachModule>()) return "part-separator";
    if (part.GetModule<BoosterModule>()) return "part-booster";
    if (part.GetModule<EngineModule>()) return "part-engine";
    return "part-basic";
}

bool IsRealtime() { return TimewarpManager::main->realtimePhysics; }
}

// The look

StageButton& StageButton::AddTo(RectTransform& hud) {
    const HudPlace& place = Platform::IsPC() ? HudPlaces::wideStage : HudPlaces::stage;
    RectTransform& panel = Make::Panel(hud, place.landscape);
    panel.object().name = "Stage";
    StageButton& button = panel.object().Add<StageButton>();
    button.Build(panel);
    return button;
}

void StageButton::Build(RectTransform& panel) {
    constexpr float inset = 10, foot = 44;
    RectTransform& picture = Make::Area(panel);
    picture.object().name = "Icon";
    picture.Fill(inset);
    RectTransform& tile = Make::Image(picture, Sprite::Box(Look::tileRadius), Look::slate).rect();
    tile.Fill(0, foot + Look::gap, 0, 0);
    activateStageIcon = Make::Icon(tile, "part-engine", 72);
    RectTransform& fire = Make::Image(picture, Sprite::Box(Look::tileRadius), Look::amber).rect();
    fire.SetAnchors({0, 0}, {1, 0});
    fire.SetPivot({0.5f, 0});
    fire.SetSizeDelta({0, foot});
    fire.SetAnchoredPosition({0, 0});
    Make::Icon(fire, "launch", 32).colour = Look::ink;

    const auto addCounter = [&](Vector2 corner, TextElement::Align align) -> TextElement& {
        TextElement& text = Make::Figures(panel, "", Look::second);
        text.rect().Pin(corner, {inset + 10, inset + 2}, {90, 40});
        text.align = align;
        return text;
    };
    partCounterText = addCounter(Corner::topLeft, TextElement::Align::Left);
    extraPartsCounterText = addCounter(Corner::topRight, TextElement::Align::Right);

    Make::Image(panel, Sprite::Box(Look::panelRadius), Look::glow).object().name = "Glow";
    panel.object().FindChild("Glow")->SetActive(false);
    stageButton = *panel.object().Get<UIButton>();
    stageButton->noClickSound = false;
    stageButton->onClick.Add(this, &StageButton::TryTriggerStage);
    MsgDrawer::AddNoControlMsg({stageButton.get()});
}

// The last part of the last group leads and gives the icon; its equals are found by object name.
// With three equal engines and two separators, an engine last, the counters read 3x and +2. A
// single part leaves both blank.
void StageButton::UpdateStageIcon() {
    std::vector<const Part*> parts;
    if (staging && !staging->data.stages.empty())
        for (const auto& group : staging->data.stages.back()->groups)
            parts.insert(parts.end(), group->parts.begin(), group->parts.end());
    activateStageIcon->object().SetActive(!parts.empty());
    partCounterText->text = extraPartsCounterText->text = "";
    if (parts.empty()) return;
    const Part& lead = *parts.back();
    activateStageIcon->sprite = Sprite::Icon(IconOf(lead));
    const auto same = std::count_if(parts.begin(), parts.end(),
                                    [&](const Part* part) { return part->object().name == lead.object().name; });
    if (same > 1) partCounterText->text = std::to_string(same) + "x";
    if (parts.size() > std::size_t(same)) extraPartsCounterText->text = "+" + std::to_string(parts.size() - same);
}

// The rocket

void StageButton::SetTarget(Rocket* player) {
    // A countdown begun for one rocket must not stage another, so a change of rocket stops it.
    // Setting the same one again lets it run on.
    if (rocket != player && IsCountingDown()) ResetCountdown();
    rocket = player;
    staging = player ? player->staging.get() : nullptr;
}

void StageButton::SetEnabled(bool hasControl) { stageButton->SetEnabled(hasControl); }

void StageButton::TryTriggerStage() {
    if (!IsRealtime()) return MsgDrawer::ShowMsg(Loc::Cannot_Activate_Parts_During_TW());
    if (!staging || !rocket->hasControl) return MsgDrawer::ShowMsg(Loc::No_Control());
    if (StagingHint::main) StagingHint::main->OnStageTriggered();
    // The exchange marks the rocket as launched whatever StandsOnHomePlanet says, so a countdown
    // can start on the first accepted press alone. It also lets a second press during the
    // countdown fall through and stage at once.
    if (!std::exchange(staging->hasLaunched, true) && StandsOnHomePlanet()) {
        countdownRoutine = Start(CountDown());
        return;
    }
    if (IsCountingDown()) EndCountdown();
    ActivateNextStage();
}

bool StageButton::StandsOnHomePlanet() const {
    const Location place = rocket->GetLocation();
    return place.vel.IsShorterThan(restSpeed) && place.planet == Planetarium::main->originPlanet;
}

Task<> StageButton::CountDown() {
    // Counts from 5 to 1 with a second after each, so the stage fires five seconds after the
    // press.
    for (int count = 5; count > 0; --count) {
        MsgDrawer::ShowMsg(Loc::LaunchCountdown().Inject(std::to_string(count), "countdown"), true);
        SoundPlayer::PlayUIClip({"countDownTick"});
        co_await Seconds(1);
    }
    EndCountdown();
    ActivateNextStage();
}

void StageButton::EndCountdown() {
    ResetCountdown();
    // The log of the flight and the music of a launch begin here.
}

void StageButton::ResetCountdown() {
    countdownRoutine.Stop();
    // The empty text takes the place of the last count.
    MsgDrawer::ShowMsg("");
}

void StageButton::ActivateNextStage() {
    // Asked again because timewarp may have begun during the countdown. Then nothing is staged,
    // and the next press stages without a new countdown.
    if (!IsRealtime()) return MsgDrawer::ShowMsg(Loc::Cannot_Activate_Parts_During_TW());
    staging->TriggerStage();
}
