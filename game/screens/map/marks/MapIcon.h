// The mark of a rocket, an astronaut or a flag on the map: it points where his nose does.
#pragma once

#include "engine/graphics/Colour.h"
#include "engine/math/Double3.h"
#include "engine/scene/ComponentType.h"

class ImageElement;
class Planet;
class Player;

class MapIcon : public Component {
public:
    static MapIcon& Of(Player& player);  // each has one
    static const char* MarkOf(const Player& player);
    Double3 position() const;  // on the map

    // Every frame of the map. Size in canvas units; clear: it doesn't show.
    void Show(const Colour& colour, float size);
    double alpha() const { return shown; }  // 0: it can't be seen, nor picked
    double Radius() const;                  // of what shows, on the map
    void OnDestroyed() override;

private:
    Player& player() const;
    Double3 NoseDirection() const;
    const Planet* TinyPlanet() const;
    ImageElement& Image();
    Ref<ImageElement> image;
    double shown = 0;
};
