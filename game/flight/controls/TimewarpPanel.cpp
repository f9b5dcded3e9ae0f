/*
 * Builds the row of timewarp keys with the speed between them, and refreshes it late in every
 * frame. The keys act on the TimewarpManager, and OnLateFrame reads the result back from it, so
 * the panel keeps no warp state of its own.
 */
#include "game/flight/controls/TimewarpPanel.h"

#include "engine/input/Input.h"
#include "game/flight/HudPlaces.h"
#include "game/time/TimewarpManager.h"

COMPONENT(TimewarpPanel)

namespace {
constexpr float keyWidth = 108, uprightKeyWidth = 96, textWidth = 176;
constexpr float roomForText = 1650;  // canvas units across: else it would meet the readouts
}

TimewarpPanel& TimewarpPanel::AddTo(RectTransform& hud) {
    RectTransform& panel = Make::Panel(hud, HudPlaces::timewarp.landscape, HudPlaces::timewarp.portrait);
    panel.object().name = "Timewarp";
    panel.object().Add<FitToContent>().height = false;
    Make::InRow(panel, 0);
    const auto addKey = [&](const char* icon, void (TimewarpManager::*action)()) -> UIButton& {
        UIButton& key = Make::Key(panel, icon);
        key.object().name = icon;
        key.object().Get<LayoutItem>()->stretch = 0;
        // Captures the action alone and looks up the manager at the press, so the key doesn't hold
        // on to the one that existed when it was built.
        key.onClick.Add([action] { (TimewarpManager::main->*action)(); });
        return key;
    };
    TimewarpPanel& made = panel.object().Add<TimewarpPanel>();
    made.decelerateTimeButton = addKey("warp-slower", &TimewarpManager::DecelerateTime);
    TextElement& speed = Make::Figures(panel, "1x", Look::name);
    speed.align = TextElement::Align::Centre;
    speed.object().Add<LayoutItem>().width = textWidth;
    made.timewarpSpeedText = speed;
    made.accelerateTimeButton = addKey("warp-faster", &TimewarpManager::AccelerateTime);
    Make::Divider(panel);
    made.timewarpToMorningButton = addKey("morning", &TimewarpManager::TimewarpToMorning);
    return made;
}

void TimewarpPanel::OnLateFrame() {
    // Measured on the parent: at 1649 units the speed is hidden, at 1650 it shows.
    const bool hasRoom = object().parent()->Get<RectTransform>()->width() >= roomForText;
    timewarpSpeedText->object().SetActive(hasRoom);
    // Set every frame, so the widths follow when the screen is turned.
    for (const auto& key : {decelerateTimeButton, accelerateTimeButton, timewarpToMorningButton})
        key->object().Get<LayoutItem>()->width = Screen::IsPortrait() ? uprightKeyWidth : keyWidth;
    const TimewarpManager& time = *TimewarpManager::main;
    timewarpSpeedText->text = time.GetSpeedText();
    const bool isWarping = time.timewarpSpeed > 1;
    // Slowing down makes sense above 1x alone; the comparison keeps SetEnabled to real changes.
    if (decelerateTimeButton->ButtonEnabled() != isWarping) decelerateTimeButton->SetEnabled(isWarping);
}
