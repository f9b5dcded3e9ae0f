/*
 * Shows steering input and measured spin as paired bars for pitch, yaw and roll, in development
 * mode only. RunUpdate reads both from the rocket, the input is smoothed and the spin clamped, and
 * SetBar turns each value into a bar that grows from the middle.
 */
#include "game/screens/flight/readouts/PitchYawRollIndicator.h"

#include <algorithm>
#include <cmath>

#include "game/screens/flight/HudPlaces.h"
#include "game/ships/rockets/Rocket.h"
#include "game/ships/rockets/RocketControl.h"
#include "game/tools/settings/DevelopmentMode.h"

COMPONENT(PitchYawRollIndicator)

namespace {
constexpr float length = 175, rowHeight = 26;
}

PitchYawRollIndicator& PitchYawRollIndicator::AddTo(RectTransform& hud) {
    RectTransform& panel = Make::Panel(hud, HudPlaces::spin.landscape, HudPlaces::spin.portrait);
    panel.object().name = "Spin";
    PitchYawRollIndicator& made = panel.object().Add<PitchYawRollIndicator>();
    float top = 8;
    // Pointers to members let one loop fill both sets of bars, so input and spin of an axis share
    // a track.
    for (auto bar : {&Bars::pitch, &Bars::yaw, &Bars::roll}) {
        RectTransform& track = Make::Image(panel, Sprite::Box(4), Look::well).rect();
        track.Pin(Corner::top, {0, top}, {2 * length, rowHeight - 4});
        const auto add = [&](const Colour& colour, float height) -> RectTransform& {
            RectTransform& one = Make::Image(track, Sprite::Box(), colour).rect();
            one.Pin(Corner::centre, {0, height}, {length, 8});
            return one;
        };
        made.input.*bar = add(Look::amber, 5);
        made.velocity.*bar = add(Look::sky, -5);
        top += rowHeight;
    }
    instance = made;
    return made;
}

bool PitchYawRollIndicator::IsFor(const Player* shown) const {
    return DevelopmentMode::isOn() && FlightPanel::IsFor(shown);
}

void PitchYawRollIndicator::RunUpdate() {
    const bool on = IsFor(player.get());
    // Set before the rocket is looked for, so the panel also hides when development mode is
    // switched off in flight. A player that is no rocket leaves the bars as they were.
    SetShown(on);
    const auto* rocket = on ? dynamic_cast<Rocket*>(player.get()) : nullptr;
    if (!rocket) return;
    const auto& [stick, roll] = rocket->inputs->inputAxis_Direct;
    UpdatePitchYawRollInput(stick.y, stick.x, -roll);
    const Double3 spin = rocket->rotation->ControlFrom()->transform.DirectionToLocal(rocket->rb->angularVelocity());
    UpdatePitchYawRollVelocity(float(spin.x), float(spin.z), float(spin.y));  // its nose is y
}

// Each call covers 70 percent of the way that is left: from 0 towards 1 it goes 0.7, 0.91, 0.973.
// The step counts calls, not time. Yaw and roll are negated here, so the roll that RunUpdate has
// already negated is shown as it came from the stick.
void PitchYawRollIndicator::UpdatePitchYawRollInput(float pitch, float yaw, float roll) {
    constexpr float step = 0.7f;
    smoothedPitch += (pitch - smoothedPitch) * step;
    smoothedYaw += (-yaw - smoothedYaw) * step;
    smoothedRoll += (-roll - smoothedRoll) * step;
    SetBar(*input.pitch, smoothedPitch);
    SetBar(*input.yaw, smoothedYaw);
    SetBar(*input.roll, smoothedRoll);
}

void PitchYawRollIndicator::UpdatePitchYawRollVelocity(float pitch, float yaw, float roll) {
    // One radian a second fills a side; faster spin stays at the end of the track.
    SetBar(*velocity.pitch, std::clamp(pitch, -1.f, 1.f));
    SetBar(*velocity.yaw, std::clamp(yaw, -1.f, 1.f));
    SetBar(*velocity.roll, std::clamp(roll, -1.f, 1.f));
}

// From the middle to one side
void PitchYawRollIndicator::SetBar(RectTransform& bar, float value) {
    // The bar is scaled about its centre, so it has to move by half its drawn length to keep one
    // end in the middle. At 0.5 it is 87.5 wide and centred on 43.75, from 0 to 87.5; at -1 it
    // runs from -175 to 0.
    bar.SetAnchoredPosition({value * length / 2, bar.anchoredPosition().y});
    bar.transform().SetLocalScale({std::abs(value), 1, 1});
}
