/*
 * Lists the satellites of the root planet, and theirs in turn, as rows of buttons, and hands the
 * tapped body to a callback. Open empties the list, keeps the callback and starts CreateButtons,
 * which calls itself through CreateGroup for each level of moons, one inset further in. Close
 * empties the list again.
 */
#include "game/screens/map/PlanetSelectMenu.h"

#include "game/space/planets/Planetarium.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/Make.h"

COMPONENT(PlanetSelectMenu)

namespace {
constexpr float inset = 48;  // of moons
constexpr Colour asteroidColour{0.7f, 0.7f, 0.7f, 0.3f};
}

PlanetSelectMenu& PlanetSelectMenu::AddTo(RectTransform& canvas) {
    MenuScreen& screen = Make::Screen(canvas, "Planets");
    PlanetSelectMenu& made = screen.object().Add<PlanetSelectMenu>();
    main = made;
    made.menuScreen = screen;
    RectTransform& sheet = Make::Dialog(screen);
    made.elementsHolder = Make::List(sheet);
    Make::Button(Make::Answers(sheet), Loc::Cancel).onClick.Add(&made, &PlanetSelectMenu::Close);
    return made;
}

void PlanetSelectMenu::Open(Choice choose) {
    menuScreen->Open();
    ClearElements();
    setSelectedPlanet = std::move(choose);
    CreateButtons(Planetarium::main->rootPlanet->satellites, *elementsHolder, false);
}

void PlanetSelectMenu::Close() {
    ClearElements();
    menuScreen->Close();
}

void PlanetSelectMenu::ClearElements() {
    for (SceneObject* element : elementsHolder->object().children()) element->DestroyNow();
}

void PlanetSelectMenu::CreateButtons(const std::vector<Planet*>& bodies, RectTransform& holder, bool forAsteroids) {
    std::vector<Planet*> minorBodies;
    // Ends a run of asteroids with one heading and a group below it. The bodies P, a, b, Q, with a
    // and b as asteroids, become P, a heading over a and b, then Q.
    const auto flush = [&] {
        if (minorBodies.empty()) return;
        CreateButton(holder, Loc::Asteroids(), asteroidColour);
        CreateGroup(std::exchange(minorBodies, {}), holder, true);
    };
    for (Planet* body : bodies) {
        // Within a group of asteroids the flag is true, so they get rows of their own. Without it
        // they would be gathered into yet another group, without end.
        if (body->isAsteroid && !forAsteroids) {
            minorBodies.push_back(body);
            continue;
        }
        // The waiting asteroids have to be written before this body's row, or they would land
        // below it and lose their place in the order.
        flush();
        const Colour& label = body->mapData.textColor;
        CreateButton(holder, body->DisplayName(), {label.r * 1.15f, label.g * 1.15f, label.b * 1.15f, label.a * 1.15f})
            .onClick.Add(this, [this, body] {
                // The call runs on a copy, so the callback stays alive even if the choice sets
                // another one. Close comes last because it destroys the row whose handler this is.
                const Choice choose = setSelectedPlanet;
                choose(*body);
                Close();
            });
        CreateGroup(body->satellites, holder, false);
    }
    // A run at the end of the list has no body after it to set it off.
    flush();
}

void PlanetSelectMenu::CreateGroup(const std::vector<Planet*>& bodies, RectTransform& holder, bool forAsteroids) {
    if (bodies.empty()) return;
    RectTransform& group = Make::Area(holder);
    Make::InColumn(group).padding.left = inset;
    CreateButtons(bodies, group, forAsteroids);
}

UIButton& PlanetSelectMenu::CreateButton(RectTransform& holder, const std::string& text, const Colour& colour) {
    UIButton& button = Make::ListRow(holder, Look::touch);
    Make::Text(button.rect(), "● " + text, Look::body, ButtonColour(colour)).rect().Fill(28, 0, 12, 0);
    return button;
}

// Dark colours are made lighter, so that they can be read.
Colour PlanetSelectMenu::ButtonColour(const Colour& label) {
    // All three channels rise by 0.35 of what the brightness lacks to 1. Black becomes a grey of
    // 0.35, a grey of 0.5 becomes 0.675, and white stays as it is.
    const float lighter = 0.35f * (1 - (0.299f * label.r + 0.587f * label.g + 0.114f * label.b));
    return {label.r + lighter, label.g + lighter, label.b + lighter, label.a};
}
