// The rows of the part menu, and who may change something in them.
#include "game/ships/parts/menu/PartMenu.h"
#include "game/ships/rockets/NoControlMsg.h"
#include "game/space/time/WorldClock.h"
#include "game/tools/core/scene/SceneState.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/MsgDrawer.h"
#include "game/tools/ui/widgets/UIButton.h"

// Texts

void PartMenu::DrawTitle(const std::string& text) { menu->DrawTitle(text); }
// These rows change nothing in a part, so they go straight to the menu and show in a description
// too.
void PartMenu::DrawDescription(const std::string& text) { menu->DrawDescription(text); }
void PartMenu::DrawBullet(const std::string& line) { menu->DrawBullet(line); }
void PartMenu::DrawStat(const std::string& label, Text value, HelpType topic) {
    menu->DrawStat(label, std::move(value), true, topic);
}
void PartMenu::DrawInfo(Text text, bool refresh, InfoType type) { menu->DrawInfo(std::move(text), refresh, type); }
void PartMenu::DrawSpace(int height) { menu->DrawSpace(height); }
void PartMenu::DrawSectionDivider() { menu->DrawSectionDivider(); }

// Controls. A description has none: they would change the part from which all others are made.

void PartMenu::DrawSlider(const Modules& modules, Slider slider) {
    // Sliding has no exception for parts out of control: canSlide passes false, so HasControl and
    // real time are both needed. beforeChange runs when the slide starts and not with each value,
    // while afterChange follows each value that is set.
    menu->DrawSlider({.label = slider.label,
                      .from = slider.from,
                      .to = slider.to,
                      .get = std::move(slider.get),
                      .set =
                          [modules, set = std::move(slider.set)](float value) {
                              set(value);
                              // Follows set, so that whoever listens finds the new value in the
                              // modules.
                              afterChange(modules);
                          },
                      .text = std::move(slider.text),
                      .round = slider.round,
                      .step = slider.step,
                      .canSlide = [this](bool showMsg) { return CanChange(false, showMsg); },
                      .onSlideStart = [modules] { beforeChange(modules); },
                      .isShown = std::move(slider.isShown)});
}

void PartMenu::DrawButton(const Modules& modules, Button button) {
    if (type == Description) return;
    const bool always = button.worksWithoutControl;
    // Greyed out while its own condition fails or control is missing. Time warp does not grey it:
    // that is found out only at the click.
    UIButton& shown = menu->DrawButton(
        std::move(button.text),
        [this, modules, always, onClick = std::move(button.onClick)] {
            // Asked again at the click, since control or the speed of time may have changed after
            // the button was last drawn.
            if (CanChange(always, true)) Change(modules, onClick);
        },
        [this, always, enabled = std::move(button.enabled)] {
            // An empty enabled counts as yes. HasControl is also true in the building bay and
            // where no check was given.
            return (!enabled || enabled()) && (always || HasControl());
        });
    shown.onClickDisabled.Add(this, [this, always] { CanChange(always, true); });  // says what is in the way
}

void PartMenu::DrawCheckbox(const Modules& modules, Checkbox checkbox) {
    if (type == Description) return;
    // The change captures set by reference. That holds because Change runs it before it returns.
    menu->DrawCheckbox(
        checkbox.label, std::move(checkbox.get),
        [modules, set = std::move(checkbox.set)](bool on) { Change(modules, [&] { set(on); }); },
        [this, always = checkbox.worksWithoutControl] { return CanChange(always, true); });
}

// fill runs once, within this call, so it may refer to the caller's locals. refresh is handed on
// to the menu and must own whatever it uses.
void PartMenu::DrawCrewSeat(const std::function<void(RectTransform& row)>& fill, std::function<void()> refresh) {
    constexpr float height = 110;
    fill(menu->AddRow(height));
    menu->KeepAlive(std::move(refresh));
}

// Who may change something

bool PartMenu::HasControl() const { return SceneState::IsBuildScene() || !hasControlCheck || hasControlCheck(); }

// Control is asked first, so at most one message shows: without control during time warp the
// player reads only about the control. With showMsg false it answers silently.
bool PartMenu::CanChange(bool worksWithoutControl, bool showMsg) const {
    if (!worksWithoutControl && !HasControl()) {
        if (showMsg) NoControlMsg::Show();
        return false;
    }
    // worksWithoutControl does not help here: time warp bars every change that asks this method.
    if (!WorldClock::IsRealtime() && showMsg) MsgDrawer::ShowMsg(Loc::Cannot_Use_Parts_During_TW());
    return WorldClock::IsRealtime();
}

// Runs all three at once and in this order, so beforeChange still sees the old state and
// afterChange the new one. It does not ask CanChange: buttons and checkboxes do that before they
// come here.
void PartMenu::Change(const Modules& modules, const std::function<void()>& change) {
    beforeChange(modules);
    change();
    afterChange(modules);
}
