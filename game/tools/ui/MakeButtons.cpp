/*
 * Builds the touchable parts of menus: labelled buttons, icon keys, keys with a lamp and large
 * cells. The builders add a child to the parent, lay down its background and rings before icon and
 * words, and finish in Touch, which adds the UIButton and ties it to a scrolling list above, if
 * there is one. That list is looked up once, so the parent has to stand in its list before a
 * builder runs.
 */
#include "game/tools/ui/Make.h"

#include "game/tools/ui/MakeParts.h"
#include "game/tools/ui/widgets/ReorderingGroup.h"
#include "game/tools/ui/widgets/ScrollElement.h"

using namespace MakeParts;

namespace {
// Plain buttons keep the fill a UIButton starts with; the others get the colour they were painted
// in, since both come from FillOf.
UIButton& FillWhileUsable(UIButton& button, Make::Purpose purpose) {
    if (purpose != Make::Plain) button.fill = FillOf(purpose);
    return button;
}
}

UIButton& Make::Button(RectTransform& parent, const Caption& text, Purpose purpose, const std::string& icon) {
    RectTransform& button = Add(parent, "Button");
    SetSize(button, {200, Look::touch});
    Paint(button, Sprite::Box(Look::buttonRadius), FillOf(purpose));
    AddGlow(button, Look::buttonRadius, purpose);
    AddEdge(button, Look::buttonRadius);
    const Colour colour = purpose == Plain ? Look::paper : Look::ink;
    TextElement& label = Text(button, text, Look::body, colour);
    label.rect().Fill(12, 0, 12, 0);
    label.align = TextElement::Align::Centre;
    label.shrinks = true;
    if (!icon.empty()) {
        ImageElement& picture = Icon(button, icon, 40);
        picture.colour = colour;
        picture.rect().Pin(Corner::left, {24, 0}, {40, 40});
        // The icon takes 24 to 64 from the left edge, so the label now starts at 72, which leaves
        // a gap of 8.
        label.rect().Fill(72, 0, 24, 0);
    }
    return FillWhileUsable(Touch(button), purpose);
}

UIButton& Make::Key(RectTransform& parent, const std::string& icon, const Caption& caption) {
    RectTransform& key = Add(parent, "Key");
    key.object().Add<LayoutItem>().stretch = 1;
    const bool hasCaption = !caption.ToString().empty();  // such keys stand in popups, the others fill their panel
    const float radius = hasCaption ? Look::tileRadius : Look::panelRadius, inset = hasCaption ? 0 : 5;
    AddOutline(key, radius, inset);
    AddGlow(key, radius);
    ImageElement& picture = Icon(key, icon);
    if (!hasCaption) return Touch(key);
    picture.rect().Pin(Corner::centre, {0, 18}, {42, 42});
    TextElement& text = Text(key, caption, Look::tiny);
    text.align = TextElement::Align::Centre;
    text.shrinks = true;
    // A band 40 high around 22 below the middle, so from 42 to 2 below it, while the icon reaches
    // from 3 below to 39 above. The width follows the key, less 4 at both sides.
    text.rect().SetAnchors({0, 0.5f}, {1, 0.5f});
    text.rect().SetSizeDelta({-8, 40});
    text.rect().SetAnchoredPosition({0, -22});
    return Touch(key);
}

UIButton& Make::LampKey(RectTransform& parent, const std::string& icon, const Caption& caption) {
    UIButton& key = Key(parent, icon, caption);
    // Key returns only the button, so its parts are found by the names of its children. Renaming
    // "Icon" or "Text" where they are made would break this.
    const bool hasCaption = key.object().FindChild("Text");
    AddLamp(key.rect(), "Lamp", Look::dark, hasCaption ? 4 : 9);
    RectTransform& picture = *key.object().FindChild("Icon")->Get<RectTransform>();
    picture.SetAnchoredPosition(picture.anchoredPosition() + Vector2(0, aboveLamp));
    return key;
}

UIButton& Make::Cell(RectTransform& parent, Purpose purpose) {
    RectTransform& cell = Add(parent, "Cell");
    const bool isPlain = purpose == Plain;
    Paint(cell, Sprite::Box(Look::panelRadius), isPlain ? Look::sheet : FillOf(purpose)).showsBlur = isPlain;
    if (isPlain) Paint(AddFree(cell, "Line"), Sprite::Ring(Look::panelRadius, Look::edge), Look::line);
    AddGlow(cell, Look::panelRadius, purpose);
    AddEdge(cell, Look::panelRadius);
    return FillWhileUsable(Touch(cell), purpose);
}

UIButton& Make::Touch(RectTransform& parent) {
    UIButton& button = parent.object().Add<UIButton>();
    // Looks for the ReorderElement whenever it is asked, so one added after Touch counts too.
    // While the entry is held for reordering, it isn't free to scroll the list.
    const auto isFree = [&entry = parent.object()] {
        const auto* lifted = entry.Get<ReorderElement>();
        return !lifted || !lifted->IsHeld();
    };
    if (auto* list = parent.object().GetAbove<ScrollElement>(true)) list->RegisterScrolling(button, isFree);
    return button;
}
