/*
 * Builds scrolling lists and the rows that stand in them. ScrollArea makes a masked frame with a
 * column inside and returns the column, which List also arranges and fits to its rows; rows are
 * then added to that column. As the ScrollElement sits on the column, the Touch of a row finds it
 * above itself. Setting returns the place at the right of its row for a control to be built into.
 */
#include "game/tools/ui/Make.h"

#include "engine/canvas/Mask.h"
#include "game/tools/core/Platform.h"
#include "game/tools/ui/MakeParts.h"
#include "game/tools/ui/widgets/ScrollElement.h"

using namespace MakeParts;

RectTransform& Make::List(RectTransform& parent, float gap) {
    RectTransform& column = ScrollArea(parent);
    InColumn(column, gap);
    // Only the height follows the rows; the width comes from the anchors that ScrollArea sets.
    column.object().Add<FitToContent>().width = false;
    return column;
}

RectTransform& Make::ScrollArea(RectTransform& parent) {
    RectTransform& frame = Area(parent);
    // Used for the sides of the mask and for the offset of the bar, which stands beside the rows:
    // change them together.
    constexpr float besideRows = 8;
    frame.object().Add<Mask>().sides = besideRows;
    RectTransform& column = Add(frame, "List");
    frame.object().Add<LayoutItem>([&](LayoutItem& item) {
        item.stretch = 1;
        item.window = column;
    });
    // Anchors and pivot lie at the top edge, so the column grows downwards and its first row keeps
    // its place. It has no height until its content is fitted or the caller sets one.
    column.SetAnchors({0, 1}, {1, 1});
    column.SetPivot({0.5f, 1});
    column.SetSizeDelta({0, 0});
    column.SetAnchoredPosition({0, 0});
    RectTransform& bar = Add(frame, "Bar");
    bar.SetPivot({1, 0.5f});
    bar.SetSizeDelta({4, 0});
    bar.SetAnchoredPosition({besideRows, 0});
    Paint(bar, Sprite::Disc(), Look::White(0.3f));
    // The frame has a button of its own for the ScrollElement. It is silent and can't be selected,
    // as a click on it does nothing.
    UIButton& background = frame.object().Add<UIButton>();
    background.noClickSound = true;
    background.canBeSelected = false;
    column.object().Add<ScrollElement>([&](ScrollElement& scroll) {
        scroll.clampType = ScrollElement::ClampType::Mask;
        scroll.vertical = true;
        scroll.startPivot = scroll.backupPivot = {0.5f, 1};
        scroll.resetPositionAtEnable = false;  // a dialog over the list leaves it where it is
        scroll.button = background;
        scroll.bar = bar;
    });
    return column;
}

UIButton& Make::ListRow(RectTransform& list, float height) {
    RectTransform& row = AddWide(list, "Row", height);
    Paint(row, Sprite::Box(Look::buttonRadius), Look::row);
    // Ignored by layouts, so it still covers the whole row when the row's children are arranged
    // side by side. The mark is its child and shows and hides with it.
    RectTransform& outline = AddFree(row, "Outline");
    Paint(outline, Sprite::Box(Look::buttonRadius), Look::White(0.15f));
    RectTransform& mark = Add(outline, "Mark");
    mark.Pin(Corner::left, {0, 0}, {6, 52});
    Paint(mark, Sprite::Disc(), Look::amber);
    outline.object().SetActive(false);
    AddGlow(row, Look::buttonRadius);
    return Touch(row);
}

// Options uses it as well, so a selector is as high as the setting row it stands in.
float MakeParts::SettingHeight() { return Platform::IsPC() ? 80 : 94; }

void Make::Heading(RectTransform& list, const Caption& text) {
    RectTransform& row = AddWide(list, "Heading", 72);
    TextElement& words = Text(row, text, Look::small, Look::mist);
    words.rect().Fill(0, 8, 0, 0);
    words.lines = TextElement::Lines::Bottom;
    RectTransform& line = Image(row, Sprite::Box(), Look::line).rect();
    line.SetAnchors({0, 0}, {1, 0});
    line.SetSizeDelta({0, Look::edge});
    line.SetAnchoredPosition({0, 0});
}

RectTransform& Make::Setting(RectTransform& list, const Caption& name) {
    RectTransform& row = AddWide(list, "Setting", SettingHeight());
    // The shares leave 2% between them: in a row 1000 wide, the name ends at 510 and the control
    // begins at 530.
    constexpr float nameShare = 0.51f, controlShare = 0.47f;
    Text(row, name).rect().SetAnchors({0, 0}, {nameShare, 1});
    RectTransform& place = Add(row, "Control");
    place.SetAnchors({1 - controlShare, 0}, {1, 1});
    return place;
}

TextElement& Make::Note(RectTransform& row, const Caption& text, const std::string& icon, const Colour& colour) {
    Image(row, Sprite::Ring(Look::tileRadius), colour);
    ImageElement& picture = Icon(row, icon, 30);
    picture.rect().Pin(Corner::left, {14, 0}, {30, 30});
    picture.colour = colour;
    TextElement& element = Text(row, text, Look::second, colour);
    // The icon takes 14 to 44 from the left, so the words begin 13 after it.
    element.rect().Fill(57, 0, 12, 0);
    return element;
}
