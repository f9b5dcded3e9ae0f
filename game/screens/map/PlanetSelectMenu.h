// Asks for a body of the solar system: a list with the moons below their planets. Asteroids that follow each other
// share one heading.
#pragma once

#include <functional>
#include <vector>

#include "engine/graphics/Colour.h"
#include "engine/scene/ComponentType.h"

class MenuScreen;
class Planet;
class RectTransform;
class UIButton;

class PlanetSelectMenu : public Component {
public:
    static inline Ref<PlanetSelectMenu> main;  // lives in the base scene
    static PlanetSelectMenu& AddTo(RectTransform& canvas);

    using Choice = std::function<void(Planet&)>;
    void Open(Choice choose);
    void Close();

    static Colour ButtonColour(const Colour& label);  // of a text in the colour of a label on the map

private:
    void ClearElements();
    void CreateButtons(const std::vector<Planet*>& bodies, RectTransform& holder, bool forAsteroids);
    UIButton& CreateButton(RectTransform& holder, const std::string& text, const Colour& colour);
    void CreateGroup(const std::vector<Planet*>& bodies, RectTransform& holder, bool forAsteroids);

    Ref<MenuScreen> menuScreen;
    Ref<RectTransform> elementsHolder;
    Choice setSelectedPlanet;
};
