/*
 * Builds screens, surfaces, layouts and texts by adding a named child to the parent, then painting
 * it or giving it components. Larger pieces are put together from smaller ones: Dialog from Touch,
 * Sheet and InColumn, and both Panel and Sheet from Surface. The caller gets a reference to the
 * new element or its component and adjusts it afterwards. Some steps depend on earlier ones, as
 * Divider looks at the layout its parent already has.
 */
#include "game/tools/ui/Make.h"

#include "game/tools/ui/MakeParts.h"
#include "game/tools/ui/screens/SafeAreaFitter.h"

using namespace MakeParts;

namespace {
// The common base of panels and sheets. Its bare, silent button is there to catch presses, and
// ListSheet::OnClickBeside also hangs its action on it.
RectTransform& Surface(RectTransform& parent, const std::string& name, float radius, const Colour& colour) {
    RectTransform& surface = Add(parent, name);
    // The blur also marks the surface as taken for FreePlace::Panels.
    Paint(surface, Sprite::Box(radius), colour).showsBlur = true;
    Paint(AddFree(surface, "Line"), Sprite::Ring(radius, Look::edge), Look::line);
    UIButton& blocker = surface.object().Add<UIButton>();
    blocker.noClickSound = true;
    blocker.canBeSelected = false;
    blocker.isBare = true;
    return surface;
}
}

// Screens

MenuScreen& Make::Screen(RectTransform& canvas, const std::string& name) {
    RectTransform& root = Add(canvas, name);
    RectTransform& holder = Add(root, "Holder");
    // Only the holder is switched off, not the root that carries the MenuScreen, so content can be
    // built before it shows.
    holder.object().SetActive(false);
    return root.object().Add<MenuScreen>([&](MenuScreen& screen) { screen.holder = holder.object(); });
}

RectTransform& Make::Content(MenuScreen& screen) { return *screen.holder->Get<RectTransform>(); }

// Distances count from the edge of the screen; the frame's own least margin is a part of them.
RectTransform& Make::SafeFrame(RectTransform& screen) {
    constexpr float leastMargin = 10;
    RectTransform& frame = Add(screen, "SafeFrame");
    frame.object().Add<SafeAreaFitter>();
    RectTransform& content = Add(frame, "Content");
    // Reaches out again by what the fitter keeps at least. A child with Fill(20) thus stands 20
    // from a plain edge, not 30; where the fitter moves in by 50, it stands at 50 - 10 + 20 = 60.
    content.Fill(-leastMargin);
    return content;
}

RectTransform& Make::Dialog(MenuScreen& screen) {
    Touch(Content(screen)).canBeSelected = false;
    RectTransform& frame = Add(Content(screen), "SafeFrame");
    frame.object().Add<SafeAreaFitter>();
    RectTransform& sheet = Sheet(frame);
    // Height 0 is only a start, as FitToContent takes it from the column. The width stands here
    // and in the LayoutItem below; change both together.
    sheet.Pin(Corner::centre, {0, 0}, {720, 0});
    InColumn(sheet, Look::gap, Look::margin);
    sheet.object().Add<FitToContent>().insideParent = true;
    sheet.object().Add<LayoutItem>().width = 720;
    return sheet;
}

TextElement& Make::Title(RectTransform& dialog, const Caption& text) {
    // The column sizes the area, which leaves the text inside free to keep its margins.
    TextElement& title = Text(Area(dialog, {0, 72}), text, Look::title);
    title.rect().Fill(Look::margin, 0, Look::margin, 0);
    return title;
}

RectTransform& Make::Answers(RectTransform& dialog) {
    RectTransform& row = Area(dialog);
    InRow(row).stretchWidth = true;
    return row;
}

// Surfaces

RectTransform& Make::Panel(RectTransform& parent) { return Surface(parent, "Panel", Look::panelRadius, Look::glass); }

RectTransform& Make::Panel(RectTransform& parent, const Place& place) {
    RectTransform& panel = Panel(parent);
    panel.Pin(place.corner, place.distance, place.size);
    return panel;
}

RectTransform& Make::Panel(RectTransform& parent, const Place& landscape, const Place& portrait) {
    RectTransform& panel = Panel(parent);
    // Takes over the placing, with one place for each way the screen is held.
    ScreenModePlace::AddTo(panel, landscape, portrait);
    return panel;
}

RectTransform& Make::Sheet(RectTransform& parent) { return Surface(parent, "Sheet", Look::sheetRadius, Look::sheet); }

// Arrangement

RectTransform& Make::Area(RectTransform& parent, Vector2 size) {
    RectTransform& area = Add(parent, "Area");
    // A size with one zero still counts, such as {0, 72}: the height is set, and a column
    // stretches the width.
    if (size != Vector2(0)) SetSize(area, size);
    return area;
}

Row& Make::InRow(RectTransform& rect, float gap, float padding) {
    Row& row = rect.object().Add<Row>();
    row.spacing.x = gap;
    row.padding = {padding, padding, padding, padding};
    // Stretches across the row only. Sharing the length is the caller's choice, as in Answers.
    row.stretchHeight = true;
    return row;
}

Column& Make::InColumn(RectTransform& rect, float gap, float padding) {
    Column& column = rect.object().Add<Column>();
    column.spacing.y = gap;
    column.padding = {padding, padding, padding, padding};
    column.stretchWidth = true;
    return column;
}

// As long both ways, so it works in a row and in a column alike.
void Make::Space(RectTransform& parent, float length) { Area(parent, {length, length}); }

void Make::Divider(RectTransform& parent) {
    // InRow must have been called on the parent before this, or the line is made as for a column.
    // In a row it is shortened by 20 at both ends: 56 long where the row is 96 high.
    const bool isInRow = parent.object().Get<Row>();
    RectTransform& divider = Area(parent, {Look::edge, Look::edge});
    RectTransform& line = Add(divider, "Line");
    isInRow ? line.Fill(0, Look::margin, 0, Look::margin) : line.Fill();
    Paint(line, Sprite::Box(), Look::line);
}

// Texts and pictures

TextElement& Make::Text(RectTransform& parent, const Caption& text, float size, const Colour& colour) {
    TextElement& element = Add(parent, "Text").object().Add<TextElement>();
    text.ShowIn(element);
    // The size picks the font: from 50 up the bold one, so Look::name at 40 still gets the text
    // font.
    element.font = size >= Look::title ? Look::titleFont : Look::textFont;
    element.size = size;
    element.colour = colour;
    element.wrap = true;
    return element;
}

TextElement& Make::Figures(RectTransform& parent, const Caption& text, float size) {
    TextElement& element = Text(parent, text, size);
    // Set after Text, which would otherwise choose the font by size. Without wrapping, a growing
    // value can't break into a second line.
    element.font = Look::figureFont;
    element.wrap = false;
    return element;
}

ImageElement& Make::Icon(RectTransform& parent, const std::string& name, float size) {
    // ListSheet finds the icon of a button by this name.
    RectTransform& icon = Add(parent, "Icon");
    icon.Pin(Corner::centre, {0, 0}, {size, size});
    return Paint(icon, Sprite::Icon(name), {});
}

ImageElement& Make::Image(RectTransform& parent, const Sprite& sprite, const Colour& colour) {
    return Paint(Add(parent, "Image"), sprite, colour);
}
