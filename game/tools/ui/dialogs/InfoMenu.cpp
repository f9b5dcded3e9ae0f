/*
 * Builds the rows of a panel and keeps their values current. Each Draw method puts a row below
 * this object and lists it in elements; content that can change leaves a closure in onRunUpdate,
 * and a label that needs room leaves one in widths. OnLateFrame runs the former, and WantedWidth
 * asks the latter. These closures refer to the widgets of the rows, so Clear drops them together
 * with the rows.
 */
#include "game/tools/ui/dialogs/InfoMenu.h"

#include <algorithm>
#include <stdexcept>

#include "engine/scene/SceneObject.h"
#include "game/tools/ui/MakeParts.h"
#include "game/tools/ui/MsgDrawer.h"
#include "game/tools/ui/dialogs/HelpTexts.h"
#include "game/tools/ui/dialogs/TextPopupMenu.h"

COMPONENT(InfoMenu)

namespace {
constexpr float statHeight = 54, iconRoom = 65, besideToggle = 120;

struct BulletStyle {
    std::string symbol;
    Colour colour;
};
BulletStyle StyleOf(const std::string& line) {
    // An empty line counts as a space and so ends in the default, which throws for whatever has
    // none of the three marks.
    switch (line.empty() ? ' ' : line[0]) {
        case '+': return {"+", Look::mint};
        case '-': return {"−", Look::coral};
        case '*': return {"•", Look::paper};
        default: throw std::runtime_error("Incorrect format in bullet line | " + line);
    }
}
}

// Showing

void InfoMenu::Open(const std::function<void()>& draw) {
    draw();
    // Refreshes at once, because sliders get their value, and rows with isShown their visibility,
    // from the refreshers alone.
    OnLateFrame();
}

void InfoMenu::Clear() {
    // The refreshers go before the widgets that they refer to.
    onRunUpdate.clear();
    // The list is emptied before the callbacks run, so each runs once, and one that is added by a
    // callback waits for the next clearing.
    for (const auto& close : std::exchange(onClose, {})) close();
    for (const auto& element : elements)
        if (element) element->DestroyNow();
    elements.clear();
    widths.clear();
}

// Takes the widest of the rows that have left a closure: stats, sliders and checkboxes. Titles,
// notes and buttons don't count, and without a measured row the result is 0.
float InfoMenu::WantedWidth() const {
    float widest = 0;
    for (const auto& width : widths) widest = std::max(widest, width());
    return widest;
}

void InfoMenu::OnLateFrame() {
    // Runs over a copy, so a refresher may add another without breaking the loop. The new one has
    // its first turn in the next call.
    for (const auto& refresh : std::vector(onRunUpdate)) refresh();
}

void InfoMenu::KeepAlive(std::function<void()> refresh) { onRunUpdate.push_back(std::move(refresh)); }

// Lists the row for Clear, which destroys only what is in elements. A row made without this would
// stay behind.
RectTransform& InfoMenu::Keep(RectTransform& row) {
    elements.push_back(row.object());
    return row;
}

RectTransform& InfoMenu::AddRow(float height) {
    return Keep(Make::Area(*object().Get<RectTransform>(), {400, height}));
}

// Texts

void InfoMenu::DrawTitle(const std::string& text) {
    RectTransform& row = Keep(Make::Area(*object().Get<RectTransform>()));
    Make::InColumn(row).padding = {0, 5, 0, 5};
    Make::Text(row, text, Look::name);
}

void InfoMenu::DrawSection(const std::string& text) { Make::Text(AddRow(statHeight), text, Look::body); }

void InfoMenu::DrawDescription(const std::string& text) {
    Keep(Make::Text(*object().Get<RectTransform>(), text, Look::second, Look::mist).rect());
}

void InfoMenu::DrawSectionDivider() { Make::Divider(AddRow(Look::margin)); }
void InfoMenu::DrawSpace(int height) { AddRow(float(height)).object().name = "Space"; }

void InfoMenu::DropSpaceAtEnd() {
    // The name that DrawSpace gives is the only mark of a space. Such a row has no closures, so it
    // can go without touching the other lists.
    if (elements.empty() || elements.back()->name != "Space") return;
    elements.back()->DestroyNow();
    elements.pop_back();
}

void InfoMenu::DrawBullet(const std::string& line) {
    const auto [symbol, colour] = StyleOf(line);
    RectTransform& row = Keep(Make::Area(*object().Get<RectTransform>()));
    Make::InColumn(row).padding.left = 40;
    TextElement& bullet = Make::Text(row, symbol, Look::second, colour);
    // Taken out of the layout, the symbol doesn't push the text down; the padding on the left
    // makes room for it.
    bullet.object().Add<LayoutItem>().ignored = true;
    bullet.lines = TextElement::Lines::Top;
    // Cuts off the mark and the space after it: "+ Lighter" becomes "Lighter". For "+" alone the
    // start is 1 and not 2, since substr throws when it starts beyond the end.
    Make::Text(row, line.substr(std::min<std::size_t>(line.size(), 2)), Look::second, colour);
}

TextElement& InfoMenu::AddValue(RectTransform& row, const std::string& label, float size, float left) {
    RectTransform& line = Make::Area(row);
    line.Fill(left, 0, 0, 0);
    const auto [name, value] = Make::Value(line, label, size);
    // Measures when asked and not now: the caller fills in the value only after this returns, and
    // a live one changes later.
    widths.push_back([&name = name, &value = value, left] {
        return left + name.PreferredWidth() + Look::gap + value.PreferredWidth();
    });
    return value;
}

void InfoMenu::DrawStat(const std::string& label, Text value, bool isLive, HelpType topic) {
    RectTransform& row = AddRow(statHeight);
    if (topic != HelpType::None) {
        ImageElement& disc = Make::Image(row, Sprite::Disc(), Look::lift);
        disc.rect().Pin(Corner::left, {0, 0}, {44, 44});
        Make::Icon(disc.rect(), "help", 28);
        MakeParts::AddGlow(row, Look::tileRadius);
        // The whole row takes the touch, not only the disc with the icon.
        Make::Touch(row).onClick.Add([topic] { TextPopupMenu::ShowText(HelpTexts::GetHelpText(topic)); });
    }
    // With a help icon the label starts at 65, clear of the disc that is 44 wide; without one it
    // starts at 0.
    TextElement& shown = AddValue(row, label, Look::second, topic == HelpType::None ? 0 : iconRoom);
    // Must come before the move below, which takes value away. A stat that isn't live keeps this
    // first text.
    shown.text = value();
    if (isLive) KeepAlive([&shown, value = std::move(value)] { shown.text = value(); });
}

void InfoMenu::DrawInfo(Text text, bool isLive, InfoType type) {
    const bool warns = type == InfoType::Warning;
    RectTransform& place = Make::Area(AddRow(statHeight + Look::gap));
    // The row is one gap higher than the note. Half of it goes above and half below, so the note
    // keeps the height of a stat.
    place.Fill(0, Look::gap / 2, 0, Look::gap / 2);
    TextElement& shown =
        Make::Note(place, text(), std::string(warns ? "warning" : "info"), warns ? Look::coral : Look::sky);
    // Only the text is read anew; icon and colour stay as type chose them.
    if (isLive) KeepAlive([&shown, text = std::move(text)] { shown.text = text(); });
}

// Controls

void InfoMenu::DrawSlider(const Slider& wanted) {
    RectTransform& row = AddRow(120);
    RectTransform& above = Make::Area(row);
    // The row's 120 are split in two: 56 for label and value here, 64 for the slider below.
    above.Fill(0, 64, 0, 0);
    TextElement& value = AddValue(above, wanted.label, Look::small, 0);
    RectTransform& place = Make::Area(row);
    place.Fill(0, 0, 0, 56);
    UISlider& slider = Make::Slider(place, &value);
    slider.displayedRange_Start = wanted.from;
    slider.displayedRange_End = wanted.to;
    slider.getValueString = wanted.text;
    slider.valueRound = wanted.step;
    slider.round = wanted.round;
    slider.canSlide = wanted.canSlide;
    slider.onSlideStart = wanted.onSlideStart;
    slider.onSlide = wanted.set;
    KeepAlive([&slider, get = wanted.get] { slider.Set(get()); });
    // The refresher belongs to the menu and not to the row, so it still runs while the row is
    // hidden and can bring it back.
    if (wanted.isShown) KeepAlive([&row, isShown = wanted.isShown] { row.object().SetActive(isShown()); });
}

UIButton& InfoMenu::DrawButton(Text text, std::function<void()> onClick, std::function<bool()> canClick) {
    UIButton& button = Make::Button(AddRow(Look::touch + Look::gap), text());
    button.rect().Fill(0, Look::gap / 2, 0, Look::gap / 2);
    button.onClick.Add(std::move(onClick));
    // Looks up the button's text element once and keeps a reference to it. The button must have
    // one, as the result is used unchecked.
    KeepAlive([&button, &shown = *button.object().GetBelow<TextElement>(true), text = std::move(text),
               canClick = std::move(canClick)] {
        shown.text = text();
        // Without canClick the button is always on.
        const bool on = !canClick || canClick();
        if (on != button.ButtonEnabled()) button.SetEnabled(on);
    });
    return button;
}

void InfoMenu::DrawCheckbox(const std::string& label, std::function<bool()> get, std::function<void(bool)> set,
                            std::function<bool()> canToggle) {
    RectTransform& row = AddRow(90);
    TextElement& name = Make::Text(row, label);
    name.rect().Fill(0, 0, besideToggle, 0);
    name.shrinks = true;
    widths.push_back([&name] { return name.PreferredWidth() + besideToggle; });
    ToggleButton& toggle = Make::Toggle(row);
    toggle.object().Get<RectTransform>()->Pin(Corner::right, {0, 0}, {104, 60});
    Make::ToggleBy(row, toggle);
    // Set before the handler is added, so the starting value doesn't reach the caller's set.
    toggle.SetValue(get(), false, false);
    toggle.onValueChanged.Add([set = std::move(set)](bool on) { set(on); });
    toggle.canToggle = std::move(canToggle);
    KeepAlive([&toggle, get = std::move(get)] {
        // Follows changes made elsewhere, and leaves the toggle alone while both agree.
        if (get() != toggle.state()) toggle.SetValue(get(), false, true);
    });
}
