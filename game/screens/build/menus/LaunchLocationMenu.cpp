/*
 * Builds a dialog with one row for each launch location and passes the chosen location to the
 * callback given to Open. A row is tied to its location by its index alone, from the table of
 * names through the selection group to the space centre's list.
 */
#include "game/screens/build/menus/LaunchLocationMenu.h"

#include "game/space/world/places/SpaceCenter.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/Make.h"
#include "game/tools/ui/widgets/SelectionGroup.h"

COMPONENT(LaunchLocationMenu)

namespace {
using enum LaunchLocationId;

// As captions they follow the language.
template <LaunchLocationId id> TranslationText NameOf() {
    return TranslationText::FromString("--- " + LaunchLocation::GetDisplayName(id) + " ---");
}
// The rows are made in this order and Launch uses the row's index in the space centre's list, so
// both orders must agree. Functions are stored instead of texts, so that a caption can be asked
// for again.
constexpr TranslationText (*names[])() = {NameOf<LaunchPad_1>, NameOf<LaunchPad_2>,   NameOf<Runway_1>,
                                          NameOf<Runway_2>,    NameOf<LandingZone_1>, NameOf<LandingZone_2>};
}

LaunchLocationMenu& LaunchLocationMenu::AddTo(RectTransform& canvas, SpaceCenter& spaceCenter) {
    MenuScreen& screen = Make::Screen(canvas, "Launch Location");
    LaunchLocationMenu& made = screen.object().Add<LaunchLocationMenu>();
    made.spaceCenter = spaceCenter;
    made.menu = screen;
    RectTransform& dialog = Make::Dialog(screen);
    made.AddPlaces(dialog);
    Make::Space(dialog, Look::gap);
    RectTransform& answers = Make::Answers(dialog);
    // Cancelling only closes the screen; the callback is not called.
    Make::Button(answers, Loc::Cancel).onClick.Add(&screen, [&screen] { screen.Close(); });
    UIButton& launch = Make::Button(answers, Loc::Launch, Make::Burns, "launch");
    launch.onClick.Add(&made, &LaunchLocationMenu::Launch);
    screen.SelectButton(launch.object());
    return made;
}

void LaunchLocationMenu::AddPlaces(RectTransform& dialog) {
    RectTransform& places = Make::Area(dialog);
    Grid& grid = places.object().Add<Grid>();
    grid.stretchWidth = true;
    grid.cellSize.y = Look::touch;
    grid.spacing = {Look::gap, Look::gap};
    locations = places.object().Add<SelectionGroup>();
    for (const auto name : names) {
        UIButton& row = Make::ListRow(places, Look::touch);
        TextElement& text = Make::Text(row.rect(), name, Look::second);
        text.align = TextElement::Align::Centre;
        text.rect().Fill(Look::margin, 0, Look::margin, 0);
        text.shrinks = true;
        locations->elements.push_back(row.rect());
    }
}

void LaunchLocationMenu::Open(std::function<void(const LaunchLocation&)> launch) {
    onLaunch = std::move(launch);
    menu->Open();
    // Each opening starts at the first row, whatever was chosen the last time.
    locations->Select(0);
}

void LaunchLocationMenu::Launch() {
    // A negative index means that no row is selected, and the first location is taken. Index 2 is
    // the third row, Runway_1. The screen is not closed here.
    onLaunch(spaceCenter->launchLocationsNew()[std::size_t(std::max(locations->selection().index, 0))]);
}
