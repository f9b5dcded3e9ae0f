/*
 * Draws gauges over the tanks chosen for a fuel transfer, and a line with a moving marker between
 * them. SetTarget finds the rocket's ResourceManager; from then on OnLateFrame hides everything
 * and shows again what the current transfer calls for. DrawLine relies on the gauges having been
 * placed first, since it takes its ends from them.
 */
#include "game/screens/flight/readouts/FuelTransferDisplay.h"

#include <cmath>

#include "engine/graphics/Camera.h"
#include "game/screens/flight/GameManager.h"
#include "game/screens/map/MapModeSwitcher.h"
#include "game/ships/cameras/GameCamera.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/fuel/ResourceManager.h"
#include "game/ships/rockets/Rocket.h"
#include "game/space/time/TimewarpManager.h"
#include "game/tools/core/numbers/Units.h"
#include "game/tools/ui/Make.h"

COMPONENT(FuelTransferDisplay)

namespace {
constexpr double farthestCamera = 1000;  // metres: from further away the tanks are one dot
// The marker doesn't run the whole line but this far around its middle, from -15 to 15.
constexpr float markerWay = 30;          // along the line
}

// A gauge

ResourcePercentBar ResourcePercentBar::AddTo(RectTransform& area) {
    RectTransform& pill = Make::Image(area, Sprite::Disc(), Look::glass).rect();
    pill.object().Get<ImageElement>()->showsBlur = true;
    pill.Pin(Corner::centre, {0, 0}, {180, 44});
    RectTransform& track = Make::Area(pill);
    // The 92 left free on the right are for the percents.
    track.Fill(16, 0, 92, 0);
    TextElement& text = Make::Figures(pill, "", Look::tiny);
    text.rect().Fill(0, 0, 14, 0);
    text.align = TextElement::Align::Right;
    return {pill, Make::Bar(track), text};
}

// Projects the part's centre of mass, given in the part's own space, onto the screen. The gauge
// shows itself at the end, as OnLateFrame has hidden it before.
void ResourcePercentBar::DrawFuelPercent(const FuelTransfer& end) const {
    const Transform& part = end.part->transform();
    const Double3 pixel =
        GameManager::main->worldCamera().cam->WorldToScreen(part.PointToWorld(Double3(end.part->centerOfMass)));
    holder->transform().SetPosition({pixel.x, pixel.y, 0});
    // A group without capacity shows as empty instead of dividing by zero. An amount of 3 out of 4
    // gives 0.75, written as 75 percent.
    const float fill = end.group->capacity > 0 ? float(end.group->amount / end.group->capacity) : 0;
    resourceBar->fillAmount = fill;
    percentText->text = Units::ToPercentString(fill * 100, false);
    holder->object().SetActive(true);
}

// Both

FuelTransferDisplay& FuelTransferDisplay::AddTo(RectTransform& hud) {
    RectTransform& area = Make::Area(hud);
    area.object().name = "Fuel Transfer";
    FuelTransferDisplay& made = area.object().Add<FuelTransferDisplay>();
    RectTransform& line = Make::Image(area, Sprite::Disc(), Look::White(0.5f)).rect();
    // With its pivot at the left end the line starts at its position, so DrawLine needs only a
    // length and an angle. It is made before the gauges to lie under them.
    line.SetPivot(Corner::left);
    made.transferLineHolder = line;
    made.transferAnimation = Make::Image(line, Sprite::Disc(), Look::amber).rect();
    made.transferAnimation->Pin(Corner::centre, {0, 0}, {18, 18});
    made.gaugeA = ResourcePercentBar::AddTo(area);
    made.gaugeB = ResourcePercentBar::AddTo(area);
    made.SetTarget(nullptr);
    return made;
}

void FuelTransferDisplay::SetTarget(Player* player) {
    const auto* rocket = dynamic_cast<const Rocket*>(player);
    resourceManager = rocket ? rocket->resourceManager.get() : nullptr;
    // Done at once, so gauges of the last rocket don't stay until the next frame.
    OnLateFrame();
}

void FuelTransferDisplay::OnLateFrame() {
    // Everything starts hidden, so each return below leaves just what has been drawn up to there.
    for (const auto& one : {gaugeA.holder, gaugeB.holder, transferLineHolder})
        if (one->object().activeSelf()) one->object().SetActive(false);
    if (!resourceManager || !GameManager::main || !GameManager::main->cameras) return;
    if (MapModeSwitcher::Mode() || GameManager::main->worldCamera().distance > farthestCamera) return;
    const auto& ends = resourceManager->liquidFuelFlowModel->fuelTransfers();
    if (ends.empty()) return;
    gaugeA.DrawFuelPercent(ends[0]);
    // With one tank chosen there is a gauge but nowhere to draw a line to.
    if (ends.size() == 1) return;
    gaugeB.DrawFuelPercent(ends[1]);
    // Tanks of different resources get their gauges but no line between them.
    if (ends.size() == 2 && ends[0].group->resourceType == ends[1].group->resourceType) DrawLine(ends[0], ends[1]);
}

void FuelTransferDisplay::DrawLine(const FuelTransfer& from, const FuelTransfer& to) {
    const Vector2 start = gaugeA.holder->localPosition(), way = gaugeB.holder->localPosition() - start;
    transferLineHolder->object().SetActive(true);
    transferLineHolder->SetLocalPosition(start);
    transferLineHolder->SetSize({glm::length(way), 4});
    // The angle comes in radians and is divided into degrees: a way of (100, 100) gives 45.
    transferLineHolder->transform().SetLocalRotation(
        AngleAxis(std::atan2(double(way.y), double(way.x)) / degrees, Double3::forward));

    constexpr double least = 1e-4;  // tonnes that can still move
    // Time stands still once the source is empty or the target full, so the marker stops where it
    // is.
    if (from.group->amount > least && to.group->capacity - to.group->amount > least)
        animationTime += TimewarpManager::main->DeltaTime();
    // Three runs in a second of game time: after 0.25 s the product is 0.75, which puts the marker
    // 0.25 * 30 = 7.5 past the middle.
    const double part = std::fmod(animationTime * 3, 1.0);
    transferAnimation->SetAnchoredPosition({float(part - 0.5) * markerWay, 0});
}
