/*
 * Builds the controls that show or change a value: name and figure, toggle, slider, option
 * selector, text field, stick and bar. Most lay out their pictures first and then add the widget
 * component, handing it references to the parts it has to move, colour or fill. The widgets do the
 * work afterwards; here are only sizes, layers and wiring. Colours and radii come from Look, so
 * the controls match the buttons and rows.
 */
#include "game/tools/ui/Make.h"

#include "engine/canvas/Mask.h"
#include "engine/canvas/TextField.h"
#include "game/tools/ui/MakeParts.h"
#include "game/tools/ui/input/Joystick.h"
#include "game/tools/ui/widgets/TextInputElement.h"

using namespace MakeParts;

Make::Named Make::Value(RectTransform& row, const Caption& name, float size) {
    InRow(row);
    TextElement& label = Text(row, name, size, Look::mist);
    // The name takes the room the figure leaves. When that gets tight it stays on one line, may
    // shrink and ends in dots, so the value isn't pushed out.
    label.object().Add<LayoutItem>().stretch = 1;
    label.wrap = false;
    label.shrinks = true;
    label.endInDots = true;
    TextElement& value = Figures(row, "", Look::second);
    value.align = TextElement::Align::Right;
    return {label, value};
}

ToggleButton& Make::Toggle(RectTransform& parent) {
    // At 22 from the middle, the knob of 46 reaches 45 of the track's half width of 52. That
    // leaves 7 at the end, as much as above and below it in a height of 60.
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
        // The animations find their targets by child name, so "Knob" and "Track" must stay the
        // same as in the Add calls above.
        made.toggleAnimation.places = {{"Knob", {{0, {-travel, 0}}, {seconds, {travel, 0}}}}};
        made.toggleAnimation.colours = {{"Track", {{0, Look::well}, {seconds, Look::amber}}}};
    });
}

// Makes the whole row work the toggle by submitting the toggle's own button, so both ways take the
// same path. The row can't be selected, or keys and gamepad would stop twice in one row, and it is
// silent so that one click doesn't sound twice.
void Make::ToggleBy(RectTransform& row, ToggleButton& toggle) {
    UIButton& whole = Touch(row);
    whole.canBeSelected = false;
    whole.noClickSound = true;
    whole.onClick.Add(&toggle, [&toggle] { toggle.button->OnSubmit(); });
}

UISlider& Make::Slider(RectTransform& parent, TextElement* value) {
    RectTransform& area = AddWide(parent, "Area", 60);
    RectTransform& track = Add(area, "Slider");
    // Without a text from the caller, the slider makes its own at the right and gives up 100 of
    // its track for it: an area 400 wide keeps a track of 300.
    if (!value) {
        value = &Figures(area, "", Look::second);
        value->align = TextElement::Align::Right;
        track.Fill(0, 0, 100, 0);
    }
    Paint(track, Sprite::Box(Look::buttonRadius), Look::well);
    // Rounds off the fill and the end, which are plain boxes and would otherwise stick out of the
    // track's corners.
    track.object().Add<Mask>().radius = Look::buttonRadius;
    ImageElement& fill = Image(track, Sprite::Box(), Look::paper.WithAlpha(0.24f));
    RectTransform& end = Add(track, "End");
    Paint(end, Sprite::Box(), Look::paper);
    // With the pivot at its right edge, the end lies to the left of the point it is placed at,
    // inside the fill.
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
    RectTransform& area = AddWide(parent, "Options", SettingHeight());
    AddGlow(area, Look::buttonRadius);
    const auto arrow = [&](const char* icon, Vector2 corner) -> UIButton& {
        UIButton& key = Key(area, icon);
        key.object().FindChild("Icon")->Get<RectTransform>()->SetSize({40, 40});
        // For the right arrow corner.x is 1, so anchors and pivot all lie on the right edge and
        // the 90 extend inwards; for the left one it is the same with 0. The text below leaves out
        // these 90 at both sides.
        key.rect().SetAnchors({corner.x, 0}, {corner.x, 1});
        key.rect().SetPivot({corner.x, 0.5f});
        key.rect().SetSizeDelta({90, 0});
        // The selector is meant to be reached as a whole, with the glow around its area, not arrow
        // by arrow.
        key.canBeSelected = false;
        return key;
    };
    UIButton &previous = arrow("left", Corner::left), &next = arrow("right", Corner::right);
    TextElement& text = Text(area, "");
    text.rect().Fill(90, 0, 90, 0);
    text.align = TextElement::Align::Centre;
    text.wrap = false;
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
    AddGlow(area, Look::buttonRadius);
    ImageElement& ring = Image(area, Sprite::Ring(Look::buttonRadius, 2), Look::paper);
    ring.object().SetActive(false);
    // Proposal and input share these insets, so that the faint text stands just where typed text
    // will.
    const auto fillInside = [](RectTransform& rect) { rect.Fill(24, 0, 24, 0); };
    TextElement& proposal = Text(area, "", Look::name, Look::paper.WithAlpha(0.4f));
    fillInside(proposal.rect());
    RectTransform& input = Add(area, "Input");
    fillInside(input);
    TextField& field = input.object().Add<TextField>();
    field.caretColour = Look::amber;
    UIButton& button = Touch(area);
    // The component sits on the area, while the TextField is on a child: the area's button leads
    // into the field, and the ring starts hidden as the mark of editing.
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
        stick.radius = 140;
        // The disc's radius of 140 less half the knob's 120: moved by 80, the knob just touches
        // the rim.
        stick.outerRadius = 80;
    });
}

ImageElement& Make::Bar(RectTransform& parent, const Colour& colour) {
    RectTransform& track = AddWide(parent, "Bar", 14);
    Paint(track, Sprite::Disc(), Look::well);
    Paint(Add(track, "Line"), Sprite::Ring(1000, 1), Look::line);
    // Returns the coloured image and not the track, so that the caller can change how much is
    // filled while the track stays as it is.
    return Image(track, Sprite::Disc(), colour);
}
