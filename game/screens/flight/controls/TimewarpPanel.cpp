/*
 * Lays out a row of keys that pass presses to the flight's TimewarpManager, and copies its speed
 * back into the row each frame. No warp state is kept here.
 */
#include "game/screens/flight/controls/TimewarpPanel.h"

#include "game/screens/flight/HudPlaces.h"
#include "game/space/time/TimewarpManager.h"

COMPONENT(TimewarpPanel)

TimewarpPanel& TimewarpPanel::AddTo(RectTransform& hud) {
    RectTransform& panel = Make::Panel(hud, HudPlaces::timewarp.landscape, HudPlaces::timewarp.portrait);
    panel.object().name = "Timewarp";
    Make::InRow(panel, 0);
    // Keys keep a fixed width, so the speed text, the one item made to stretch, takes the rest.
    // The order of the calls is the order in the row.
    const auto addKey = [&](const char* icon, void (TimewarpManager::*action)()) -> UIButton& {
        UIButton& key = Make::Key(panel, icon);
        key.object().name = icon;
        LayoutItem& item = *key.object().Get<LayoutItem>();
        item.stretch = 0;
        item.width = Look::touch;
        // Main is looked up at each press, so the key holds no manager of its own.
        key.onClick.Add([action] { (TimewarpManager::main->*action)(); });
        return key;
    };
    TimewarpPanel& made = panel.object().Add<TimewarpPanel>();
    made.decelerateTimeButton = addKey("warp-slower", &TimewarpManager::DecelerateTime);
    TextElement& speed = Make::Figures(panel, "1x", Look::second);
    speed.align = TextElement::Align::Centre;
    speed.object().Add<LayoutItem>().stretch = 1;
    made.timewarpSpeedText = speed;
    addKey("warp-faster", &TimewarpManager::AccelerateTime);
    Make::Divider(panel);
    addKey("morning", &TimewarpManager::TimewarpToMorning);
    return made;
}

void TimewarpPanel::OnLateFrame() {
    const TimewarpManager& time = *TimewarpManager::main;
    timewarpSpeedText->text = time.GetSpeedText();
    const bool isWarping = time.timewarpSpeed > 1;
    // Slowing down is possible only above 1x. The key is touched only when that changes.
    if (decelerateTimeButton->ButtonEnabled() != isWarping) decelerateTimeButton->SetEnabled(isWarping);
}
