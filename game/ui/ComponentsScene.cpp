// The parts that all screens are made of, side by side: ./play --scene Components
#include "engine/canvas/Canvas.h"
#include "engine/canvas/ImageElement.h"
#include "engine/canvas/Mask.h"
#include "engine/canvas/TextElement.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"

namespace {
// The order counts: lift and line are thinned from white, which has to stand before them. Having
// no initialiser, white is whatever a default Colour is.
const Colour ink = Colour::FromHex("#0B1118"), paper = Colour::FromHex("#F4EFE4"), mist = Colour::FromHex("#AEB7C0"),
             amber = Colour::FromHex("#FFB545"), coral = Colour::FromHex("#FF7A66"), sky = Colour::FromHex("#8CCBFF"),
             white, well = Colour(0, 0, 0, 0.38f), lift = white.WithAlpha(0.09f), line = white.WithAlpha(0.12f);
// Opacity of what can't be used now, such as a disabled caption or an arrow with no option before
// it.
constexpr float faded = 0.2f;

using Align = TextElement::Align;

// All places are units from the parent's upper left corner.
RectTransform& Add(RectTransform& parent, Rect place) {
    RectTransform& rect = parent.object().AddChild("").Add<RectTransform>();
    // Pinned by the upper left corner with y counting downwards, which is why Panel subtracts 40
    // from y to put its caption above the box.
    rect.Pin({0, 1}, {place.x, place.y}, place.size());
    return rect;
}

RectTransform& Image(RectTransform& parent, Rect place, Sprite sprite, Colour colour) {
    RectTransform& rect = Add(parent, place);
    ImageElement& image = rect.object().Add<ImageElement>();
    image.sprite = std::move(sprite);
    image.colour = colour;
    return rect;
}

// Returns the element, so that a caller can still let it wrap, end it in dots or measure its
// width.
TextElement& Text(RectTransform& parent, Rect place, std::string text, float size = 35, Colour colour = paper,
                  Align align = Align::Centre, const char* font = "Manrope SemiBold") {
    TextElement& element = Add(parent, place).object().Add<TextElement>();
    element.text = std::move(text);
    element.size = size;
    element.colour = colour;
    element.align = align;
    element.font = font;
    return element;
}

// Returns the box, and contents count from its corner. The caption is a child of the parent
// instead: for a panel at y 54 it takes the strip from 14 to 54, so rows of panels need at least
// 40 units between them.
RectTransform& Panel(RectTransform& parent, Rect place, const char* caption = "", float radius = 20) {
    // 600 wide whatever the width of the panel, so a caption may run on past a key of only 96.
    Text(parent, {place.x + 3, place.y - 40, 600, 40}, caption, 22, mist, Align::Left);
    RectTransform& panel = Image(parent, place, Sprite::Box(radius), ink.WithAlpha(0.78f));
    Image(panel, {0, 0, place.width, place.height}, Sprite::Ring(radius, 1.5f), line);
    return panel;
}

void Button(RectTransform& parent, Vector2 at, const char* caption, const char* text, Colour fill, Colour content,
            float glow = 0) {
    RectTransform& panel = Panel(parent, {at.x, at.y, 226, 116}, caption);
    RectTransform& button = Image(panel, {10, 10, 206, 96}, Sprite::Box(16), fill);
    // The glow is a white layer over the filling. It is added before the text, and not at all when
    // glow is 0.
    if (glow > 0) Image(button, {0, 0, 206, 96}, Sprite::Box(16), white.WithAlpha(glow));
    Text(button, {0, 0, 206, 96}, text, 35, content);
}

// The foot is the gap below the lamp. In a key of 96 by 96 with a foot of 9 it lies at x 30 and y
// 81, and ends at 87. The key must have its size already, which Add sees to.
void Lamp(RectTransform& key, Colour colour, float foot = 9) {
    const Vector2 size = key.size();
    Image(key, {size.x / 2 - 18, size.y - 6 - foot, 36, 6}, Sprite::Disc(), colour);
}

// Takes the centre, unlike the other helpers: size 48 around {48, 43} gives a corner at {24, 19}.
void Icon(RectTransform& parent, Vector2 centre, float size, const char* name, Colour colour = white) {
    Image(parent, {centre.x - size / 2, centre.y - size / 2, size, size}, Sprite::Icon(name), colour);
}

// Columns are 242 apart, a panel of 226 and a gap of 16. The first row ends at 170 and the second
// begins at 219, which leaves room for its caption from 179 on.
void Buttons(RectTransform& sheet) {
    Button(sheet, {32, 54}, "Button", "Rename", lift, paper);
    Button(sheet, {274, 54}, "Glow", "Rename", lift, paper, 0.16f);
    Button(sheet, {516, 54}, "Disabled", "Rename", lift, paper.WithAlpha(faded));
    Button(sheet, {32, 219}, "Main choice", "Save", paper, ink);
    Button(sheet, {274, 219}, "Destroys", "Delete", coral, ink);
    Button(sheet, {516, 219}, "Burns", "Launch", amber, ink);
}

void Keys(RectTransform& sheet) {
    const struct {
        const char *caption, *icon;
        // Both are opacities: content that of the icon, tile that of the white square behind it,
        // where 0 means no square. An empty lamp adds none, which differs from a lamp that is off.
        float content, tile;
        std::optional<Colour> lamp;
    } keys[] = {{"Key", "pause", 1, 0, {}},
                {"Off", "rcs", 1, 0, white.WithAlpha(0.16f)},
                {"On", "rcs", 1, 0, amber},
                {"Glow", "rcs", 1, 0.16f, amber},
                {"Disabled", "rcs", faded, 0, white.WithAlpha(0.16f)},
                {"Outline", "mode-docking", 1, 0.11f, amber}};
    float x = 32;
    for (const auto& [caption, icon, content, tile, lamp] : keys) {
        RectTransform& key = Panel(sheet, {x, 383, 96, 96}, caption);
        // The tile's 0.11 also marks the outline, which is inset by 5: 86 wide with a radius of
        // 15, where the glow fills the 96 with a radius of 20. The test for equality holds because
        // both places write the same literal; change them together.
        const float margin = tile == 0.11f ? 5 : 0;
        if (tile > 0)
            Image(key, {margin, margin, 96 - 2 * margin, 96 - 2 * margin}, Sprite::Box(20 - margin),
                  white.WithAlpha(tile));
        // With a lamp the icon moves up by 5 to make room at the foot.
        Icon(key, {48, lamp ? 43 : 48}, 48, icon, white.WithAlpha(content));
        if (lamp) Lamp(key, *lamp);
        x += 112;
    }
}

void Toggles(RectTransform& sheet) {
    RectTransform& panel = Panel(sheet, {32, 529, 244, 80}, "Toggle");
    RectTransform& off = Image(panel, {10, 10, 104, 60}, Sprite::Disc(), well);
    Image(off, {0, 0, 104, 60}, Sprite::Ring(30, 1), line);
    // The knob keeps 7 units from the edge: (60 - 46) / 2 above and below, and the same at the
    // side. When on, it begins at 104 - 46 - 7 = 51, so it travels 44, as the one in Make::Toggle
    // does from -22 to 22.
    Image(off, {7, 7, 46, 46}, Sprite::Disc(), paper);
    RectTransform& on = Image(panel, {130, 10, 104, 60}, Sprite::Disc(), amber);
    Image(on, {51, 7, 46, 46}, Sprite::Disc(), paper);

    RectTransform& slider = Panel(sheet, {292, 529, 436, 80}, "Slider");
    RectTransform& track = Image(slider, {10, 10, 316, 60}, Sprite::Box(16), well);
    // The filling and its end have square corners; the mask gives them those of the track.
    track.object().Add<Mask>().radius = 16;
    // 60% of 316 is about 190. The end is 8 wide and lies inside the filling, from 182 to 190, so
    // its right edge marks the value.
    Image(track, {0, 0, 190, 60}, Sprite::Box(), paper.WithAlpha(0.24f));
    Image(track, {182, 0, 8, 60}, Sprite::Box(), paper);
    Image(track, {0, 0, 316, 60}, Sprite::Ring(16, 1), line);
    Text(slider, {326, 10, 100, 60}, "60%", 30, paper, Align::Right, "B612");
}

void Choices(RectTransform& sheet) {
    RectTransform& selector = Panel(sheet, {32, 658, 700, 100}, "Option selector: at its first option, between");
    // One selector is 340 wide: 90 for an arrow, 160 for the text, 90 for the other arrow, each
    // icon in the middle of its 90. The last argument is the opacity of the left arrow, faded at
    // the first option.
    const auto option = [&](float x, const char* text, float back) {
        Icon(selector, {x + 45, 50}, 40, "left", white.WithAlpha(back));
        Text(selector, {x + 90, 0, 160, 100}, text, 35);
        Icon(selector, {x + 295, 50}, 40, "right");
    };
    option(9, "Low", faded);
    option(350, "Medium", 1);

    RectTransform& list = Panel(sheet, {32, 807, 700, 164}, "Row, selected row", 28);
    // Returns the row, so that the selected one can be given its mark. Rows are 68 high with 8
    // between them: 10 and 86.
    const auto row = [&](float y, const char* text, float alpha) -> RectTransform& {
        RectTransform& made = Image(list, {10, y, 680, 68}, Sprite::Box(16), white.WithAlpha(alpha));
        Text(made, {28, 0, 600, 68}, text, 35, paper, Align::Left);
        return made;
    };
    row(10, "High pass", 0.06f);
    Image(row(86, "Before Moon burn", 0.15f), {0, 14, 6, 40}, Sprite::Disc(), amber);
}

void Bars(RectTransform& sheet) {
    RectTransform& fuel = Panel(sheet, {778, 54, 260, 176}, "Fuel and heat");
    // Share is the filled part of the width, from 0 to 1: 0.4 of a bar of 133 fills 53.2.
    const auto bar = [](RectTransform& panel, Rect place, float share, Colour fill) {
        RectTransform& track = Image(panel, place, Sprite::Disc(), well);
        Image(track, {0, 0, place.width, place.height}, Sprite::Ring(1000, 1), line);
        Image(track, {0, 0, place.width * share, place.height}, Sprite::Disc(), fill);
    };
    Icon(fuel, {34, 33}, 32, "fuel");
    Icon(fuel, {34, 95}, 32, "rcs");
    Icon(fuel, {34, 143}, 32, "part-booster");
    bar(fuel, {65, 25, 178, 14}, 0.93f, paper);
    bar(fuel, {65, 50, 133, 14}, 0.4f, paper);
    bar(fuel, {65, 88, 178, 14}, 0.7f, paper);
    bar(fuel, {65, 137, 133, 14}, 0.55f, paper);
    // The shorter bars end at 198 and leave the space up to 240 for this number, which is aligned
    // to the right. Its box has its middle at the height of the bar: 126 + 18 and 137 + 7 are both
    // 144 for the lower one.
    Text(fuel, {190, 38, 50, 36}, "3x", 26, mist, Align::Right, "B612");
    Text(fuel, {190, 126, 50, 36}, "2x", 26, mist, Align::Right, "B612");

    RectTransform& heat = Panel(sheet, {778, 242, 280, 112});
    // The width is that of the name alone. The degrees end at 263, where the bar of 246 ends too.
    const auto part = [&](float y, const char* name, const char* degrees, float width, float share) {
        TextElement& text = Text(heat, {17, y, width, 36}, name, 24, paper, Align::Left);
        text.endInDots = true;
        Text(heat, {163, y, 100, 36}, degrees, 24, coral, Align::Right, "B612");
        bar(heat, {17, y + 34, 246, 8}, share, coral);
    };
    part(8, "Heat shield", "1840°C", 150, 0.78f);
    part(57, "Vacuum engine", "412°C", 166, 0.32f);
}

void Fields(RectTransform& sheet) {
    RectTransform& panel = Panel(sheet, {778, 410, 370, 109}, "Text field");
    RectTransform& field = Image(panel, {10, 10, 350, 89}, Sprite::Box(16), well);
    Image(field, {0, 0, 350, 89}, Sprite::Ring(16), paper);
    const TextElement& name = Text(field, {24, 0, 300, 89}, "Moon", 40, paper, Align::Left);
    // The caret stands 4 units behind the text, whose width can be measured only once its string,
    // size and font are set. It is measured once, so the caret would not follow a later change.
    Image(field, {24 + name.PreferredWidth() + 4, 21, 3, 46}, Sprite::Box(), amber);

    RectTransform& hint = Panel(sheet, {778, 576, 370, 108}, "One-time hint");
    Icon(hint, {43, 54}, 44, "info", sky);
    Text(hint, {84, 0, 270, 108}, "Press to fire the next stage", 30, paper, Align::Left).wrap = true;

    RectTransform& notes = Panel(sheet, {778, 740, 370, 135}, "Information, warning");
    // One colour serves the ring, the icon and the text, so a warning differs from information by
    // icon and colour only.
    const auto note = [&](float y, const char* icon, const char* text, Colour colour) {
        RectTransform& row = Image(notes, {10, y, 350, 54}, Sprite::Ring(12), colour);
        Icon(row, {29, 27}, 30, icon, colour);
        Text(row, {57, 0, 280, 54}, text, 30, colour, Align::Left);
    };
    note(10, "info", "Opens at 2500m", sky);
    note(71, "warning", "No crew airlock!", coral);
}

void Popups(RectTransform& sheet) {
    RectTransform& popup =
        Panel(sheet, {1184, 54, 584, 348}, "Stabilization popup: a column per axis, a row per sense");
    // In reading order, four to a row. In the last two rows an entry and the one four places on
    // are opposites, so they share a column; moving one entry breaks the pairs.
    const struct {
        const char *icon, *name;
        bool isOff;
    } modes[] = {{"stabilize", "Auto", false},        {"stabilize-off", "None", false},
                 {"maneuver", "Maneuver", true},      {"target-relative", "Relative", false},
                 {"prograde", "Prograde", false},     {"normal", "Normal", false},
                 {"radial-in", "Radial In", false},   {"target", "Target", true},
                 {"retrograde", "Retrograde", false}, {"anti-normal", "Anti-Normal", false},
                 {"radial-out", "Radial Out", false}, {"anti-target", "Anti-Target", true}};
    for (int i = 0; i < 12; ++i) {
        const auto& [icon, name, isOff] = modes[i];
        // The remainder gives the column and the whole division the row: entry 6 is in column 2 of
        // row 1, at {297, 122.5}. A step of 143.5 is a key of 133 and a gap of 10.5.
        RectTransform& key = Add(popup, {10 + (i % 4) * 143.5f, 10 + (i / 4) * 112.5f, 133, 103});
        if (i == 4) Image(key, {0, 0, 133, 103}, Sprite::Box(12), white.WithAlpha(0.11f));
        Icon(key, {66.5f, 30}, 42, icon, white.WithAlpha(isOff ? faded : 1));
        // The box reaches 20 beyond the key on both sides, still centred on 66.5, so that a long
        // name has room.
        Text(key, {-20, 50, 173, 44}, name, 24, paper.WithAlpha(isOff ? faded : 1));
        Lamp(key, i == 4 ? amber : white.WithAlpha(0.16f), 4);
    }

    RectTransform& modesRow = Panel(sheet, {1184, 454, 584, 96}, "Control mode popup");
    const char* icons[] = {"mode-direct", "mode-docking", "mode-aircraft", "mode-rover"};
    for (int i = 0; i < 4; ++i) {
        RectTransform& key = Add(modesRow, {10 + i * 143.5f, 5, 133, 86});
        if (i == 0) Image(key, {0, 0, 133, 86}, Sprite::Box(12), white.WithAlpha(0.11f));
        // The line stands in the gap to the left of its key. The second key has none, as the
        // selected tile ends there.
        if (i > 1) Image(key, {-6, 17, 1.5f, 52}, Sprite::Box(), line);
        Icon(key, {66.5f, 38}, 44, icons[i], white.WithAlpha(i == 2 ? faded : 1));
        Lamp(key, i == 0 ? amber : white.WithAlpha(0.16f), 4);
    }

    RectTransform& symmetry = Panel(sheet, {1184, 602, 384, 192}, "Symmetry menu");
    const char* symmetries[] = {"symmetry-1", "symmetry-2", "symmetry-3",     "symmetry-4",
                                "symmetry-6", "symmetry-8", "symmetry-mirror"};
    // The factor is written as a float because a sum of running ints in braces would be a
    // narrowing to float, which doesn't compile.
    for (int i = 0; i < 7; ++i) Icon(symmetry, {48 + (i % 4) * 96.0f, 48 + (i / 4) * 96.0f}, 48, symmetries[i]);
}

void Swatches(RectTransform& sheet) {
    // The last two have eight digits: ink and an opacity. C7 is 199 of 255, or 0.78, the same as
    // Panel gives its box.
    const std::pair<const char*, const char*> colours[] = {
        {"paper", "#F4EFE4"},     {"mist", "#AEB7C0"},   {"amber", "#FFB545"},   {"coral", "#FF7A66"},
        {"sky", "#8CCBFF"},       {"violet", "#C9ADFF"}, {"mint", "#86E3C3"},    {"slate", "#5D6A76"},
        {"porcelain", "#E9E6DF"}, {"ink", "#0B1118"},    {"glass", "#0B1118C7"}, {"sheet", "#0B1118DB"}};
    for (int i = 0; i < 12; ++i) {
        const Rect place{1184 + (i % 6) * 98.8f, 812 + float(i / 6) * 80.5f, 90, 40};
        Image(sheet, place, Sprite::Box(12), Colour::FromHex(colours[i].second));
        Image(sheet, place, Sprite::Ring(12, 1.5f), line);
        Text(sheet, {place.x, place.y + 40, 110, 36}, colours[i].first, 20, paper, Align::Left);
    }
}

// Three columns abreast; on an upright screen two of them below the first. All of it is shown, however small.
void Build(Scene& scene) {
    Canvas& canvas = Canvas::New(scene);
    canvas.object().Add<ImageElement>().colour = Colour::FromHex("#36414B");
    const bool isUpright = Screen::IsPortrait();
    const Vector2 all = isUpright ? Vector2(1060, 1930) : Vector2(1800, 1012.5f),
                  screen(Screen::width(), Screen::height());
    // The larger ratio is the units per pixel that the tighter direction needs; times the longer
    // side it gives the resolution. At 2000 by 1000 the ratios are 0.9 and 1.0125, so the canvas
    // counts 2025 units across and 1012.5 down, and the 1800 fit with room to spare.
    canvas.referenceResolution = std::max(screen.x, screen.y) * std::max(all.x / screen.x, all.y / screen.y);

    // The columns are only origins of size 1; their contents are placed from the corner and reach
    // far beyond it.
    RectTransform& left = Add(canvas.rect(), {0, 0, 1, 1});
    Buttons(left);
    Keys(left);
    Toggles(left);
    Choices(left);
    // Upright, the panels from 778 move to 32 and those of the right column from 1184 to 434. Both
    // go down by 960, below the left column, which ends at 971: their first panels then begin at
    // 1014, with the captions in between.
    RectTransform& middle = Add(canvas.rect(), isUpright ? Rect{-746, 960, 1, 1} : Rect{0, 0, 1, 1});
    Bars(middle);
    Fields(middle);
    RectTransform& right = Add(canvas.rect(), isUpright ? Rect{-750, 960, 1, 1} : Rect{0, 0, 1, 1});
    Popups(right);
    Swatches(right);
}

// Nothing here calls Build; the initialiser of this constant hands it over under the scene's name.
// The comma drops the result of Register and stores true, which nobody reads.
[[maybe_unused]] const bool registered = (Scenes::Register("Components", Build), true);
}
