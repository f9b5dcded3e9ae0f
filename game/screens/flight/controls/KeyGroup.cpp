/*
 * Lays out a panel of keys in a row or a column with thin lines between them. Every key added gets
 * a line of its own, at the same index in a second list. Arrange shares the panel among the
 * visible keys, and runs again when a key is added, shown or hidden, or when the panel changes
 * size.
 */
#include "game/screens/flight/controls/KeyGroup.h"

#include <algorithm>

#include "game/tools/ui/MakeParts.h"

COMPONENT(KeyGroup)

KeyGroup& KeyGroup::AddTo(RectTransform& hud, const HudPlace& place) {
    return Make::Panel(hud, place.landscape, place.portrait).object().Add<KeyGroup>();
}

UIButton& KeyGroup::Add(const std::string& icon) { return Take(Make::Key(panel(), icon), icon); }
UIButton& KeyGroup::AddWithLamp(const std::string& icon) { return Take(Make::LampKey(panel(), icon), icon); }

UIButton& KeyGroup::Take(UIButton& key, const std::string& name) {
    key.object().name = name;
    RectTransform& line = Make::Area(panel());
    line.object().Add<ImageElement>().colour = Look::line;
    keys.push_back(key);
    lines.push_back(line);
    LevelIcons();
    Arrange();
    return key;
}

// Those above a lamp stand higher: then all do.
void KeyGroup::LevelIcons() {
    if (std::ranges::none_of(keys, [](const auto& key) { return key->object().FindChild("Lamp"); })) return;
    // One lamp is enough to raise every icon, also of keys added earlier, so this runs for each
    // new key.
    for (const auto& key : keys)
        key->object().FindChild("Icon")->Get<RectTransform>()->SetAnchoredPosition({0, MakeParts::aboveLamp});
}

void KeyGroup::Show(UIButton& key, bool on) {
    // Keys must be hidden through here: switching one off directly would leave a gap until the
    // next Arrange.
    if (key.object().activeSelf() == on) return;
    key.object().SetActive(on);
    Arrange();
}

void KeyGroup::OnFrame() {
    if (panel().size() != arrangedSize) Arrange();
}

void KeyGroup::Arrange() {
    std::vector<std::size_t> shown;
    for (std::size_t key = 0; key < keys.size(); ++key) {
        // All lines go first; PlaceKey brings back those that are needed.
        lines[key]->object().SetActive(false);
        if (keys[key]->object().activeSelf()) shown.push_back(key);
    }
    object().SetActive(!shown.empty());
    if (shown.empty()) return;  // it keeps its shape
    const bool isRow = panel().width() > panel().height();
    // A column grows and shrinks with its visible keys, while a row keeps its size and widens the
    // keys.
    if (!isRow && keyHeight > 0) panel().SetHeight(keyHeight * float(shown.size()));
    const float share = 1 / float(shown.size());
    for (std::size_t at = 0; at < shown.size(); ++at)
        PlaceKey(shown[at], share * float(at), share * float(at + 1), isRow);
    // Stored after the height is set, so that OnFrame does not take this change for a new one.
    arrangedSize = panel().size();
}

// From and to: fractions of the panel, from the left or the top
void KeyGroup::PlaceKey(std::size_t index, float from, float to, bool isRow) {
    const auto put = [&](RectTransform& rect, float end, Vector2 sizeDelta) {
        // Anchors count from the bottom but keys from the top, hence the swap: the first of three
        // in a column spans 2/3 to 1.
        isRow ? rect.SetAnchors({from, 0}, {end, 1}) : rect.SetAnchors({0, 1 - end}, {1, 1 - from});
        rect.SetSizeDelta(sizeDelta);
        rect.SetAnchoredPosition({0, 0});
    };
    put(keys[index]->rect(), to, {0, 0});
    const float inset = -2 * Look::margin;
    put(*lines[index], from, isRow ? Vector2(Look::edge, inset) : Vector2(inset, Look::edge));
    // A line stands at the start of its key, so the first visible key has none.
    lines[index]->object().SetActive(from > 0);
}
