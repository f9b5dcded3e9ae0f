/*
 * Shows the next planned burn as a draining bar with its times and three keys. UpdateBurnBar finds
 * the burn, shows or hides the panel and lets DrawBar bring everything up to date. The keys look
 * the burn up again when pressed, so they act on the one that is next at that moment.
 */
#include "game/screens/flight/targets/BurnDrawer.h"

#include <algorithm>
#include <cmath>

#include "engine/canvas/Mask.h"
#include "game/screens/flight/HudPlaces.h"
#include "game/screens/map/MapModeSwitcher.h"
#include "game/ships/players/Player.h"
#include "game/ships/players/PlayerController.h"
#include "game/space/planning/Maneuvers.h"
#include "game/space/time/TimewarpManager.h"
#include "game/space/time/TimewarpTo.h"
#include "game/tools/core/RichText.h"
#include "game/tools/core/numbers/Units.h"
#include "game/tools/localisation/Loc.h"

COMPONENT(BurnDrawer)

namespace {
constexpr float inset = 12, lineHeight = 30, barWidth = HudPlaces::burnBar.landscape.size.x - 2 * inset, barHeight = 58,
                keyHeight = 92;

TextElement& AddDeltaV(RectTransform& parent, const Colour& colour) {
    TextElement& text = Make::Figures(parent, "");
    text.colour = colour;
    text.align = TextElement::Align::Centre;
    text.rect().Pin(Corner::left, {0, 0}, {barWidth, barHeight});
    return text;
}

TextElement& AddLine(RectTransform& panel, float top) {
    TextElement& text = Make::Figures(panel, "", Look::tiny);
    text.rect().SetAnchors({0, 1}, {1, 1});
    text.rect().SetPivot(Corner::top);
    text.rect().SetSizeDelta({-2 * Look::margin, lineHeight});
    // Measured down from the top edge, hence the minus, as y grows upwards.
    text.rect().SetAnchoredPosition({0, -top});
    return text;
}
}

BurnDrawer& BurnDrawer::AddTo(RectTransform& hud) {
    RectTransform& panel = Make::Panel(hud, HudPlaces::burnBar.landscape, HudPlaces::burnBar.portrait);
    panel.object().name = "Burn";
    BurnDrawer& drawer = panel.object().Add<BurnDrawer>();
    drawer.BuildBar(panel);
    drawer.timeText = AddLine(panel, inset + barHeight + 3);
    drawer.burnTimeText = AddLine(panel, inset + barHeight + 3 + lineHeight);
    drawer.BuildButtons(panel);
    panel.object().SetActive(false);
    return drawer;
}

// The same text twice: in ink where the bar lies under it, else in paper.
void BurnDrawer::BuildBar(RectTransform& panel) {
    RectTransform& track = Make::Image(panel, Sprite::Box(Look::tileRadius), Look::well).rect();
    track.Pin(Corner::top, {0, inset}, {barWidth, barHeight});
    // Added before the bar, so the bar covers it. Both texts are as wide as the full track and
    // start at its left edge, so their letters coincide.
    deltaV_Text_White = AddDeltaV(track, Look::paper);
    RectTransform& bar = Make::Image(track, Sprite::Box(Look::tileRadius), Look::paper).rect();
    bar.Pin(Corner::left, {0, 0}, {barWidth, barHeight});
    // Cuts the ink text off where the bar ends. At half fill the left half reads in ink and the
    // right half in paper.
    bar.object().Add<Mask>();
    deltaVBar = bar;
    deltaV_Text_Black = AddDeltaV(bar, Look::ink);
}

void BurnDrawer::BuildButtons(RectTransform& panel) {
    RectTransform& keys = Make::Area(panel);
    keys.SetAnchors({0, 0}, {1, 0});
    keys.SetPivot(Corner::bottom);
    keys.SetSizeDelta({0, keyHeight});
    keys.SetAnchoredPosition({0, 0});
    const auto addLine = [&](Vector2 from, Vector2 to, Vector2 size) {
        RectTransform& line = Make::Image(keys, Sprite::Box(), Look::line).rect();
        line.SetAnchors(from, to);
        line.SetSizeDelta(size);
        line.SetAnchoredPosition({0, 0});
    };
    addLine({0, 1}, {1, 1}, {-2 * Look::margin, Look::edge});
    // Dividers at the thirds where the keys meet; the negative height keeps them off the upper and
    // lower edges.
    for (const float at : {1 / 3.f, 2 / 3.f}) addLine({at, 0}, {at, 1}, {Look::edge, -2 * Look::margin});
    const auto add = [&](const char* icon, float from) -> UIButton& {
        UIButton& key = Make::Key(keys, icon);
        key.object().name = icon;
        key.rect().SetAnchors({from, 0}, {from + 1 / 3.f, 1});
        key.rect().SetSizeDelta({0, 0});
        key.rect().SetAnchoredPosition({0, 0});
        return key;
    };
    warpToButton = add("warp-to", 0);
    deleteButton = add("delete", 1 / 3.f);
    completeButton = add("confirm", 2 / 3.f);
    warpToButton->onClick.Add(this, [this] { WarpToBurn(); });
    // Deleting and confirming do the same to the burn. They differ in when they can be used:
    // DrawBar enables confirming only once the burn is done.
    deleteButton->onClick.Add(this, [this] { FinishBurn(); });
    completeButton->onClick.Add(this, [this] { FinishBurn(); });
}

// Which burn

Burn* BurnDrawer::NextOf(Player& player) {
    Maneuvers* plan = player.GetManeuvers();
    if (!plan || plan->maneuvers.empty()) return nullptr;
    const auto next = std::ranges::min_element(plan->maneuvers, {},
                                               [](const auto& node) { return node->cachedBurn.locationBefore.time; });
    return &(*next)->cachedBurn;
}

Burn* BurnDrawer::Current() {
    Player* player = PlayerController::ActivePlayer();
    return player ? NextOf(*player) : nullptr;
}

// What it shows

void BurnDrawer::SetHolderActive(bool on) { object().SetActive(on); }

void BurnDrawer::UpdateBurnBar() {
    Player* player = PlayerController::ActivePlayer();
    Burn* next = Current();
    // A burn is found only if there is a player, so testing it first makes the later use of player
    // valid. The map hides the panel, and so does an empty trajectory, which DrawBar would need.
    const bool isShown = next && !MapModeSwitcher::Mode() && !player->GetTrajectory().orbits.empty();
    SetHolderActive(isShown);
    if (isShown) DrawBar(*player, *next);
}

// A burn that nobody has drawn out yet is empty.
float BurnDrawer::BarFill(double remaining, double planned) {
    // 60 left of 100 fills 0.6. If more is left than was planned, after burning the wrong way for
    // instance, the bar stays full.
    return planned > 0 ? float(std::min(remaining / planned, 1.0)) : 0;
}

void BurnDrawer::DrawBar(Player& player, Burn& burn) {
    // Comes first, because the length and the text below are taken from the remaining delta-v.
    burn.UpdateRemainingDeltaV(player.GetTrajectory());
    const double remaining = glm::length(burn.remainingDeltaV), planned = burn.localDeltaV.magnitude();
    const double toStart = burn.GetBurnStartEnd().start - TimewarpManager::WorldTime();
    // Warping is offered only while the start is further off than leadTime, where WarpToBurn
    // stops, and while no such warp is running.
    const bool canWarp = toStart > leadTime && !(TimewarpTo::main && TimewarpTo::main->warp);
    warpToButton->object().SetActive(canWarp);
    deltaVBar->SetWidth(barWidth * BarFill(remaining, planned));
    deltaV_Text_Black->text = deltaV_Text_White->text = burn.GetRemainingDeltaVText();
    // The sign is written in words of its own and the time is given without it: 5 seconds after
    // the start reads as T + and 5 seconds.
    timeText->text = RichText::ToDimText(Loc::Maneuver_In().ToString() + "  ") + (toStart < 0 ? "T + " : "T - ") +
                     Units::ToShortTimeString(std::abs(toStart));
    // Estimated from what remains, not from the plan, so it shrinks as the burn goes on.
    burnTimeText->text = RichText::ToDimText(Loc::Estimate_Burn_Time().ToString() + ":  ") +
                         Units::ToShortTimeString(Burn::GetBurnDuration(remaining));
    // Touches the key only when its state changes.
    if (completeButton->ButtonEnabled() != burn.IsDone()) completeButton->SetEnabled(burn.IsDone());
}

// What can be done

void BurnDrawer::WarpToBurn() const {
    const Burn* burn = Current();
    // Aims leadTime before the start, which leaves the player time to turn the ship. Without a
    // burn or a warp controller nothing happens.
    if (burn && TimewarpTo::main) TimewarpTo::main->TimewarpToTime(burn->GetBurnStartEnd().start - leadTime, false, 1);
}

void BurnDrawer::FinishBurn() const {
    // Only marks the burn as finished; the plan itself isn't changed here.
    if (Burn* burn = Current()) burn->finished = true;
}
