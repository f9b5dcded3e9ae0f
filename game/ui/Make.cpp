/*
 * Builds the parts of the game's screens: its functions add children to a given parent, paint and
 * place them, attach their behaviour and return the piece that a caller goes on with. The helpers
 * at the top do the steps that these parts share. Parts find each other by the names of their
 * children, so a name is more than a description: LampKey looks for those that Key gave. The order
 * of calls matters as well: Touch looks for a list above the object at once, and Divider looks for
 * a Row on its parent, so these have to be there first.
 */
#include "game/ui/Make.h"

#include "engine/canvas/Mask.h"
#include "engine/canvas/TextField.h"
#include "game/ui/Joystick.h"
#include "game/ui/ReorderingGroup.h"
#include "game/ui/SafeAreaFitter.h"
#include "game/ui/ScrollElement.h"
#include "game/ui/TextInputElement.h"

namespace {
// A new rect fills its parent until the caller pins or anchors it otherwise.
RectTransform& Add(RectTransform& parent, const std::string& name) {
    RectTransform& rect = parent.object().AddChild(name).Add<RectTransform>();
    rect.Fill();
    return rect;
}

// Keeps its place where a row or column arranges the others.
RectTransform& AddFree(RectTransform& parent, const std::string& name) {
    RectTransform& rect = Add(parent, name);
    // Without this, a line or a glow would take a place of its own among the contents of a row or
    // column instead of lying over the whole part.
    rect.object().Add<LayoutItem>().ignored = true;
    return rect;
}

// Adds a new image at each call, so it is meant once for a rect. The image is returned for further
// settings, such as blur, or to hide its object.
ImageElement& Paint(RectTransform& rect, const Sprite& sprite, const Colour& colour) {
    ImageElement& image = rect.object().Add<ImageElement>();
    image.sprite = sprite;
    image.colour = colour;
    return image;
}

RectTransform& Surface(RectTransform& parent, const std::string& name, float radius, const Colour& colour) {
    RectTransform& surface = Add(parent, name);
    Paint(surface, Sprite::Box(radius), colour).showsBlur = true;
    Paint(AddFree(surface, "Line"), Sprite::Ring(radius, Look::edge), Look::line);
    // The surface is itself a button, silent and out of the selection, so that a press beside its
    // contents ends here and not on what lies behind.
    UIButton& blocker = surface.object().Add<UIButton>();
    blocker.noClickSound = true;
    blocker.canBeSelected = false;
    return surface;
}

void AddGlow(RectTransform& button, float radius) {
    // Added inactive: the layer is there from the start, but shows only once its object is
    // switched on.
    Paint(AddFree(button, "Glow"), Sprite::Box(radius), Look::glow).object().SetActive(false);
}
void AddEdge(RectTransform& button, float radius) {
    Paint(AddFree(button, "Edge"), Sprite::Ring(radius, 2), Look::White(0.2f)).object().SetActive(false);
}

// Rows and columns may give more room across, but keep the height.
void SetSize(RectTransform& rect, Vector2 size) {
    rect.Pin(Corner::centre, {0, 0}, size);
    rect.object().Add<LayoutItem>().height = size.y;
}

// As wide as there is room
RectTransform& AddWide(RectTransform& parent, const std::string& name, float height) {
    RectTransform& rect = Add(parent, name);
    // Anchored to both sides at half height. A width of 0 in the delta therefore means exactly as
    // wide as the parent, while the height is fixed.
    rect.SetAnchors({0, 0.5f}, {1, 0.5f});
    rect.SetSizeDelta({0, height});
    rect.object().Add<LayoutItem>().height = height;
    return rect;
}

Colour FillOf(Make::Purpose purpose) {
    switch (purpose) {
        case Make::Main: return Look::paper;
        case Make::Destroys: return Look::coral;
        case Make::Burns: return Look::amber;
        // Plain ends up here, and so would a purpose that has no case of its own.
        default: return Look::lift;
    }
}
}

// Screens

MenuScreen& Make::Screen(RectTransform& canvas, const std::string& name) {
    RectTransform& root = Add(canvas, name);
    RectTransform& holder = Add(root, "Holder");
    // Only the holder is switched off. The root stays active and carries the MenuScreen, so the
    // screen's component is not hidden along with its contents.
    holder.object().SetActive(false);
    return root.object().Add<MenuScreen>([&](MenuScreen& screen) { screen.holder = holder.object(); });
}

// Needs a screen whose holder is set and has a RectTransform, as Screen makes it.
RectTransform& Make::Content(MenuScreen& screen) { return *screen.holder->Get<RectTransform>(); }

// Distances count from the edge of the screen; the frame's own least margin is a part of them.
RectTransform& Make::SafeFrame(RectTransform& screen) {
    constexpr float leastMargin = 10;
    RectTransform& frame = Add(screen, "SafeFrame");
    frame.object().Add<SafeAreaFitter>();
    RectTransform& content = Add(frame, "Content");
    // A negative inset reaches outwards and takes back the frame's margin: a distance of 24 in the
    // content is 14 from the frame's edge, and so 24 from that of the screen.
    content.Fill(-leastMargin);
    return content;
}

RectTransform& Make::Dialog(MenuScreen& screen) {
    // The whole area behind the sheet becomes a button, which takes presses beside the dialog but
    // can't be selected.
    Touch(Content(screen)).canBeSelected = false;
    RectTransform& sheet = Sheet(Content(screen));
    sheet.Pin(Corner::centre, {0, 0}, {720, 0});
    InColumn(sheet, Look::gap, Look::margin);
    // The sheet is pinned with a height of 0, which is then fitted to the column's contents. The
    // width must stay out of that to remain 720.
    sheet.object().Add<FitToContent>().width = false;
    return sheet;
}

RectTransform& Make::Answers(RectTransform& dialog) {
    RectTransform& row = Area(dialog);
    // InRow alone stretches only the height; with this the answers also share the width of the
    // dialog.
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
    // The panel is not pinned here: the component holds both places, one for each way the screen
    // can stand.
    panel.object().Add<ScreenModePlace>([&](ScreenModePlace& places) {
        places.landscape = landscape;
        places.portrait = portrait;
    });
    return panel;
}

RectTransform& Make::Sheet(RectTransform& parent) { return Surface(parent, "Sheet", Look::sheetRadius, Look::sheet); }

// Arrangement

RectTransform& Make::Area(RectTransform& parent, Vector2 size) {
    RectTransform& area = Add(parent, "Area");
    // A size of zero leaves the area filling its parent and without a LayoutItem, so List can add
    // its own. If just one side is zero, it still counts as a size.
    if (size != Vector2(0)) SetSize(area, size);
    return area;
}

// Stretches the children across the row, to its full height; along it they keep their widths
// unless the caller sets stretchWidth. InColumn does the same with the directions swapped.
Row& Make::InRow(RectTransform& rect, float gap, float padding) {
    Row& row = rect.object().Add<Row>();
    row.spacing.x = gap;
    row.padding = {padding, padding, padding, padding};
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

// A square, so that the length holds along a row as well as down a column.
void Make::Space(RectTransform& parent, float length) { Area(parent, {length, length}); }

void Make::Divider(RectTransform& parent) {
    // The direction is read from the parent as it is now, so InRow has to be called before;
    // without a Row the line lies flat.
    const bool isInRow = parent.object().Get<Row>();
    // Made as a tiny square, which the parent's stretching draws out: to the full height in a row,
    // to the full width in a column.
    RectTransform& divider = Area(parent, {Look::edge, Look::edge});
    RectTransform& line = Add(divider, "Line");
    isInRow ? line.Fill(0, Look::margin, 0, Look::margin) : line.Fill();
    Paint(line, Sprite::Box(), Look::line);
}

// Texts and pictures

TextElement& Make::Text(RectTransform& parent, const Caption& text, float size, const Colour& colour) {
    TextElement& element = Add(parent, "Text").object().Add<TextElement>();
    text.ShowIn(element);
    // The size chooses the font: from Look::title upwards it is that of titles. A size changed
    // later by the caller doesn't change the font.
    element.font = size >= Look::title ? Look::titleFont : Look::textFont;
    element.size = size;
    element.colour = colour;
    element.wrap = true;
    return element;
}

TextElement& Make::Figures(RectTransform& parent, const Caption& text, float size) {
    TextElement& element = Text(parent, text, size);
    // Set after Text, which has chosen a font by size and switched wrapping on; numbers stay on
    // one line.
    element.font = Look::figureFont;
    element.wrap = false;
    return element;
}

ImageElement& Make::Icon(RectTransform& parent, const std::string& name, float size) {
    RectTransform& icon = Add(parent, "Icon");
    icon.Pin(Corner::centre, {0, 0}, {size, size});
    // Painted in the default colour; Button and Note tint the returned image afterwards.
    return Paint(icon, Sprite::Icon(name), {});
}

ImageElement& Make::Image(RectTransform& parent, const Sprite& sprite, const Colour& colour) {
    return Paint(Add(parent, "Image"), sprite, colour);
}

// Buttons

UIButton& Make::Button(RectTransform& parent, const Caption& text, Purpose purpose, const std::string& icon) {
    RectTransform& button = Add(parent, "Button");
    SetSize(button, {200, Look::touch});
    Paint(button, Sprite::Box(Look::buttonRadius), FillOf(purpose));
    AddGlow(button, Look::buttonRadius);
    AddEdge(button, Look::buttonRadius);
    // Plain has only a thin filling and takes light text; the other purposes are filled with a
    // strong colour and take dark text.
    const Colour colour = purpose == Plain ? Look::paper : Look::ink;
    TextElement& label = Text(button, text, Look::body, colour);
    label.rect().Fill(12, 0, 12, 0);
    label.align = TextElement::Align::Centre;
    if (!icon.empty()) {
        ImageElement& picture = Icon(button, icon, 40);
        picture.colour = colour;
        picture.rect().Pin(Corner::left, {24, 0}, {40, 40});
        // The icon takes the space from 24 to 64, so the label begins at 72, 8 units after it, and
        // is centred in what remains.
        label.rect().Fill(72, 0, 24, 0);
    }
    return Touch(button);
}

UIButton& Make::Key(RectTransform& parent, const std::string& icon, const Caption& caption) {
    RectTransform& key = Add(parent, "Key");
    key.object().Add<LayoutItem>().stretch = 1;
    RectTransform& outline = AddFree(key, "Outline");
    outline.Fill(5);
    // The outline is inset by 5 and its radius is smaller by the same 5, which keeps its corners
    // parallel to those of the key.
    Paint(outline, Sprite::Box(Look::panelRadius - 5), Look::White(0.11f)).object().SetActive(false);
    AddGlow(key, Look::panelRadius);
    AddEdge(key, Look::panelRadius);
    ImageElement& picture = Icon(key, icon);
    const std::string words = caption.ToString();
    // The caption is tested by its words of this moment. If they are empty the key gets no child
    // "Text", by which LampKey tells the two kinds apart, and the icon stays in the middle.
    if (words.empty()) return Touch(key);
    picture.rect().Pin(Corner::centre, {0, 18}, {42, 42});
    TextElement& text = Text(key, caption, Look::tiny);
    text.align = TextElement::Align::Centre;
    text.rect().SetAnchors({0, 0.5f}, {1, 0.5f});
    // The delta of 30 makes the text wider than its key, by 15 on each side. It stands 22 below
    // the middle, as the icon stands 18 above it.
    text.rect().SetSizeDelta({30, 40});
    text.rect().SetAnchoredPosition({0, -22});
    return Touch(key);
}

UIButton& Make::LampKey(RectTransform& parent, const std::string& icon, const Caption& caption) {
    UIButton& key = Key(parent, icon, caption);
    const bool hasCaption = key.object().FindChild("Text");
    const float foot = hasCaption ? 4 : 9;
    const auto addLamp = [&](RectTransform& to, const char* name, const Colour& colour, float above) {
        RectTransform& lamp = AddFree(to, name);
        lamp.Pin(Corner::bottom, {0, above}, {36, 6});
        Paint(lamp, Sprite::Disc(), colour);
    };
    addLamp(key.rect(), "Lamp", Look::dark, foot);
    // The lit lamp is a child of the outline and appears together with it. The outline is inset by
    // 5, so 5 is taken off to match the dark lamp: 9 becomes 4, and with a caption 4 becomes -1,
    // just below the outline's edge.
    addLamp(*key.object().FindChild("Outline")->Get<RectTransform>(), "Lit", Look::amber, foot - 5);
    RectTransform& picture = *key.object().FindChild("Icon")->Get<RectTransform>();
    // Moved from where Key has put it, since that depends on the caption: from 18 to 23 with one.
    picture.SetAnchoredPosition(picture.anchoredPosition() + Vector2(0, 5));
    return key;
}

UIButton& Make::Cell(RectTransform& parent, Purpose purpose) {
    RectTransform& cell = Add(parent, "Cell");
    const bool isPlain = purpose == Plain;
    // A plain cell doesn't take the colour from FillOf but that of a sheet, with blur and a line;
    // the others are solid and have neither.
    Paint(cell, Sprite::Box(Look::panelRadius), isPlain ? Look::sheet : FillOf(purpose)).showsBlur = isPlain;
    if (isPlain) Paint(AddFree(cell, "Line"), Sprite::Ring(Look::panelRadius, Look::edge), Look::line);
    AddGlow(cell, Look::panelRadius);
    AddEdge(cell, Look::panelRadius);
    return Touch(cell);
}

UIButton& Make::Touch(RectTransform& parent) {
    UIButton& button = parent.object().Add<UIButton>();
    // Looks for the ReorderElement at each call, so one that is added to the entry after Touch
    // counts too. While the entry is held the answer is no, and the list is not to scroll with it.
    // The object is kept by reference and must outlive the button's registration.
    const auto isFree = [&entry = parent.object()] {
        const auto* lifted = entry.Get<ReorderElement>();
        return !lifted || !lifted->IsHeld();
    };
    // Done once, here: a part that is touchable before it stands under a list is not registered
    // with it.
    if (auto* list = parent.object().GetAbove<ScrollElement>(true)) list->RegisterScrolling(button, isFree);
    return button;
}

// Values

ToggleButton& Make::Toggle(RectTransform& parent) {
    // The knob goes 22 to each side of the middle: 52 - 22 - 23 leaves 7 units to the end of the
    // track, as much as above and below.
    constexpr float travel = 22, seconds = 0.3f;
    RectTransform& toggle = Area(parent, {104, 60});
    toggle.object().name = "Toggle";
    RectTransform& track = Add(toggle, "Track");
    Paint(track, Sprite::Disc(), Look::well);
    Paint(Add(toggle, "Line"), Sprite::Ring(30, 1), Look::line);
    RectTransform& knob = Add(toggle, "Knob");
    knob.Pin(Corner::centre, {0, 0}, {46, 46});
    Paint(knob, Sprite::Disc(), Look::paper);
    AddGlow(toggle, 30);
    Touch(toggle);
    return toggle.object().Add<ToggleButton>([&](ToggleButton& made) {
        // The animations name the children "Knob" and "Track" from above; rename them in both
        // places. They run from second 0, off, to 0.3, on.
        made.toggleAnimation.places = {{"Knob", {{0, {-travel, 0}}, {seconds, {travel, 0}}}}};
        made.toggleAnimation.colours = {{"Track", {{0, Look::well}, {seconds, Look::amber}}}};
    });
}

UISlider& Make::Slider(RectTransform& parent, TextElement* value) {
    RectTransform& area = AddWide(parent, "Area", 60);
    RectTransform& track = Add(area, "Slider");
    // Without a text from the caller the slider makes its own and gives up 100 units of the track
    // for it. With one, the track takes the whole width and the text stays where it is.
    if (!value) {
        value = &Figures(area, "", Look::second);
        value->align = TextElement::Align::Right;
        track.Fill(0, 0, 100, 0);
    }
    Paint(track, Sprite::Box(Look::buttonRadius), Look::well);
    track.object().Add<Mask>().radius = Look::buttonRadius;
    ImageElement& fill = Image(track, Sprite::Box(), Look::paper.WithAlpha(0.24f));
    RectTransform& end = Add(track, "End");
    Paint(end, Sprite::Box(), Look::paper);
    // With the pivot at its right edge, the end lies inside the filling and closes it off exactly
    // at the value.
    end.SetPivot({1, 0.5f});
    Paint(Add(track, "Line"), Sprite::Ring(Look::buttonRadius, 1), Look::line);
    AddGlow(track, Look::buttonRadius);
    track.object().Add<UIButton>();  // doesn't scroll the list it stands in
    UISlider& slider = track.object().Add<UISlider>([&](UISlider& made) {
        made.percent = value;
        made.slider = fill;
        made.handle = end;
    });
    end.SetSizeDelta({8, 0});
    return slider;
}

OptionSelector& Make::Options(RectTransform& parent, std::vector<Caption> options) {
    RectTransform& area = AddWide(parent, "Options", Look::touch);
    const auto arrow = [&](const char* icon, Vector2 corner) -> UIButton& {
        UIButton& key = Key(area, icon);
        key.object().FindChild("Icon")->Get<RectTransform>()->SetSize({40, 40});
        // The corner's x is both anchor and pivot: 0 puts the key against the left side, 1 against
        // the right, 90 wide and as high as the area. The text below leaves the same 90 free at
        // both ends.
        key.rect().SetAnchors({corner.x, 0}, {corner.x, 1});
        key.rect().SetPivot({corner.x, 0.5f});
        key.rect().SetSizeDelta({90, 0});
        key.canBeSelected = false;
        return key;
    };
    UIButton &previous = arrow("left", Corner::left), &next = arrow("right", Corner::right);
    TextElement& text = Text(area, "");
    text.rect().Fill(90, 0, 90, 0);
    text.align = TextElement::Align::Centre;
    return area.object().Add<OptionSelector>([&](OptionSelector& made) {
        made.previous = previous;
        made.next = next;
        made.text = text;
        made.optionItems = std::move(options);
    });
}

TextInputElement& Make::Field(RectTransform& parent) {
    RectTransform& area = AddWide(parent, "Field", Look::touch);
    Paint(area, Sprite::Box(Look::buttonRadius), Look::well);
    ImageElement& ring = Image(area, Sprite::Ring(Look::buttonRadius, 2), Look::paper);
    ring.object().SetActive(false);
    // The proposal and the input get the same inset, so that both texts begin at the same place.
    const auto fillInside = [](RectTransform& rect) { rect.Fill(24, 0, 24, 0); };
    TextElement& proposal = Text(area, "", Look::name, Look::paper.WithAlpha(0.4f));
    fillInside(proposal.rect());
    RectTransform& input = Add(area, "Input");
    fillInside(input);
    TextField& field = input.object().Add<TextField>();
    field.caretColour = Look::amber;
    // The button covers the whole area, so a press on the margin around the input reaches the
    // field too.
    UIButton& button = Touch(area);
    return area.object().Add<TextInputElement>([&](TextInputElement& made) {
        made.inputField = field;
        made.selectInputFieldButton = button;
        made.backText = proposal;
        made.editingMark = ring.object();
    });
}

Joystick& Make::Stick(RectTransform& parent) {
    RectTransform& disc = Area(parent, {280, 280});
    Paint(disc, Sprite::Disc(), Look::glass).showsBlur = true;
    Paint(Add(disc, "Line"), Sprite::Ring(1000, Look::edge), Look::line);
    RectTransform& knob = Add(disc, "Knob");
    knob.Pin(Corner::centre, {0, 0}, {120, 120});
    ImageElement& picture = Paint(knob, Sprite::Disc(), Look::paper);
    RectTransform& ring = Add(knob, "Ring");
    ring.Fill(14);
    Paint(ring, Sprite::Ring(1000, 2), Look::ink.WithAlpha(0.2f));
    return disc.object().Add<Joystick>([&](Joystick& stick) {
        stick.joystickRod = knob;
        stick.joystickImage = picture;
        // 140 is half the disc's 280, and 80 is what remains of it after the knob's own radius of
        // 60.
        stick.radius = 140;
        stick.outerRadius = 80;
    });
}

ImageElement& Make::Bar(RectTransform& parent, const Colour& colour) {
    RectTransform& track = AddWide(parent, "Bar", 14);
    Paint(track, Sprite::Disc(), Look::well);
    Paint(Add(track, "Line"), Sprite::Ring(1000, 1), Look::line);
    // Returns the filling, not the track. It begins full, and the caller sets how far it reaches.
    return Image(track, Sprite::Disc(), colour);
}

// Lists

RectTransform& Make::List(RectTransform& parent, float gap) {
    RectTransform& frame = Area(parent);
    frame.object().Add<LayoutItem>().stretch = 1;
    frame.object().Add<Mask>();
    RectTransform& column = Add(frame, "List");
    // Anchored and pivoted at the top, the column grows downwards as rows come in. Its height
    // follows them, while the frame keeps its own and clips what goes beyond.
    column.SetAnchors({0, 1}, {1, 1});
    column.SetPivot({0.5f, 1});
    column.SetSizeDelta({0, 0});
    column.SetAnchoredPosition({0, 0});
    InColumn(column, gap);
    column.object().Add<FitToContent>().width = false;
    RectTransform& bar = Add(frame, "Bar");
    bar.SetPivot({1, 0.5f});
    bar.SetSizeDelta({4, 0});
    Paint(bar, Sprite::Disc(), Look::White(0.3f));
    // Lies behind the rows, so the list can also be scrolled by the empty places between and below
    // them.
    UIButton& background = frame.object().Add<UIButton>();
    background.noClickSound = true;
    background.canBeSelected = false;
    // The scrolling sits on the column that is returned, so rows added to it find it above them in
    // Touch.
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
    RectTransform& outline = AddFree(row, "Outline");
    Paint(outline, Sprite::Box(Look::buttonRadius), Look::White(0.15f));
    // The mark is a child of the outline, so both appear and vanish with a single switch.
    RectTransform& mark = Add(outline, "Mark");
    mark.Pin(Corner::left, {0, 0}, {6, 52});
    Paint(mark, Sprite::Disc(), Look::amber);
    outline.object().SetActive(false);
    AddGlow(row, Look::buttonRadius);
    return Touch(row);
}

RectTransform& Make::Setting(RectTransform& list, const Caption& name) {
    RectTransform& row = AddWide(list, "Setting", 94);
    // Leaves 420 free on the right: 400 for the control and 20 between the two. The place returned
    // is still empty, and the control is to be added to it.
    Text(row, name).rect().Fill(0, 0, 420, 0);
    RectTransform& place = Add(row, "Control");
    place.SetAnchors({1, 0}, {1, 1});
    place.SetPivot({1, 0.5f});
    place.SetSizeDelta({400, 0});
    return place;
}

// Fills a row that the caller has made and sized. The icon ends at 44 and the text begins at 57;
// ring, icon and text share one colour.
TextElement& Make::Note(RectTransform& row, const Caption& text, const std::string& icon, const Colour& colour) {
    Image(row, Sprite::Ring(Look::tileRadius), colour);
    ImageElement& picture = Icon(row, icon, 30);
    picture.rect().Pin(Corner::left, {14, 0}, {30, 30});
    picture.colour = colour;
    TextElement& element = Text(row, text, Look::second, colour);
    element.rect().Fill(57, 0, 12, 0);
    return element;
}
