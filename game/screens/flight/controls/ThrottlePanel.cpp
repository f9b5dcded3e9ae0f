// How the throttle looks: a bar under the left thumb, or on desktops a dial.
#include "game/screens/flight/FlightUI.h"
#include "game/screens/flight/controls/KeyGroup.h"
#include "game/screens/flight/controls/ThrottleDrawer.h"
#include "game/ships/rockets/NoControlMsg.h"

namespace {
// The track, its marks and the lit area over it all use this length. They match only as long as
// they share it.
constexpr float barLength = 484;

// Everything in it fades with the button it belongs to.
RectTransform& FadingArea(RectTransform& parent) {
    RectTransform& area = Make::Area(parent);
    area.object().name = "Icon";
    return area;
}

void AddMarks(RectTransform& track) {
    for (int tenth = 1; tenth < 10; ++tenth) {
        ImageElement& mark = Make::Image(track, Sprite::Box(), Look::White(0.3f));
        mark.rect().Pin(Corner::bottomRight, {0, barLength * float(tenth) / 10 - 1}, {tenth == 5 ? 34.f : 20.f, 2});
    }
}

// Pinned to the centre because UpdateDisplay gives its place as a distance from the middle.
RectTransform& AddHandle(RectTransform& track) {
    RectTransform& handle = Make::Image(track, Sprite::Box(Look::tileRadius), Look::paper).rect();
    handle.Pin(Corner::centre, {0, 0}, {88, 28});
    Make::Image(handle, Sprite::Disc(), Look::amber).rect().Pin(Corner::centre, {0, 0}, {36, 6});
    return handle;
}
}

// Makes no RCS key, so the one AddTo took from the mode selector stays in use.
void ThrottleDrawer::BuildBar(RectTransform& hud) {
    RectTransform& panel = Make::Panel(hud, HudPlaces::throttle.landscape);
    panel.object().name = "Throttle";
    throttleBarButton = *panel.object().Get<UIButton>();
    TextElement& percent = Make::Figures(panel, "", 28);
    percent.align = TextElement::Align::Centre;
    percent.rect().Pin(Corner::top, {0, 4}, {96, 48});
    throttlePercent = percent;

    RectTransform& track = Make::Image(panel, Sprite::Box(Look::tileRadius), Look::well).rect();
    track.Pin(Corner::bottom, {0, 14}, {76, barLength});
    AddMarks(track);
    // Covers the track exactly but is its sibling, so the bar and the handle fade while the track
    // and its marks don't. As the bar's parent it is also what UpdateDisplay and Drag measure.
    RectTransform& lit = FadingArea(panel);
    lit.Pin(Corner::bottom, {0, 14}, {76, barLength});
    RectTransform& bar = Make::Image(lit, Sprite::Box(), Look::amber).rect();
    // Held by its lower corner, so a change of height moves only its top end.
    bar.Pin(Corner::bottomLeft, {12, 0}, {18, barLength});
    throttleBar = bar;
    throttleHandle = AddHandle(lit);

    KeyGroup& engines = KeyGroup::AddTo(hud, HudPlaces::ignition);
    throttleToggleButton = engines.AddWithLamp("ignition");
    stageListButton = engines.Add("staging");
    // The flight's UI is looked up when the key is pressed, not when it is built.
    stageListButton->onClick.Add([] { FlightUI::main->ToggleStageEditor(); });
    NoControlMsg::AddTo({stageListButton.get()});
}

// The percents don't go on the dial but into the place the mode selector offers for them.
void ThrottleDrawer::BuildDial(RectTransform& hud, RectTransform& percentPlace) {
    RectTransform& dial = Make::Image(hud, Sprite::Disc(), Look::glass).rect();
    dial.object().Get<ImageElement>()->showsBlur = true;
    HudPlaces::Put(dial, HudPlaces::dial);
    Make::Image(dial, Sprite::Ring(1000, Look::edge), Look::line);
    // Both rings come from here with the same width and margin, so the lit one covers the dark one
    // exactly.
    const auto ring = [&](const Colour& colour) -> ImageElement& {
        ImageElement& image = Make::Image(dial, Sprite::Ring(1000, 16), colour);
        image.rect().Fill(6);
        return image;
    };
    ring(Look::well);
    ImageElement& lit = ring(Look::amber);
    // The fill starts half a turn round, where the notch stands at no throttle, so its end and the
    // notch travel together.
    lit.fillDirection = ImageElement::Fill::Clockwise;
    lit.fillStart = 180;
    throttleDial = lit;
    // The area is as large as the dial and the mark sits at its top. Turning the area about its
    // centre therefore carries the mark along the rim.
    RectTransform& notch = Make::Area(dial);
    Make::Image(notch, Sprite::Disc(), Look::paper).rect().Pin(Corner::top, {0, 3}, {12, 22});
    throttleNotch = notch;

    KeyGroup& engines = KeyGroup::AddTo(hud, HudPlaces::engines);
    throttleToggleButton = engines.AddWithLamp("ignition");
    // Replaces the key AddTo took from the mode selector, which is why that has to be set before
    // this runs.
    rcsToggleButton = engines.AddWithLamp("rcs");
    TextElement& percent = Make::Figures(percentPlace, "", Look::second);
    percent.align = TextElement::Align::Centre;
    throttlePercent = percent;
}
