// Points and texts of the map. They are asked for anew in each frame; what lies behind a planet or the camera isn't
// drawn, and where texts come together, the less important ones fade.
// Positions are places of the map, sizes canvas units.
#pragma once

#include <string>

#include "engine/graphics/Colour.h"
#include "engine/scene/ComponentType.h"
#include "game/ui/Look.h"

class Planet;
class RectTransform;

class MapTextDrawer : public Component {
public:
    static inline Ref<MapTextDrawer> main;  // of the map; without one, nothing is drawn
    MapTextDrawer() { main = this; }
    static MapTextDrawer& AddTo(RectTransform& parent);

    static constexpr float smallPoint = 12, largePoint = 20, textSize = Look::small;

    struct Rank {
        int priority;            // the higher one stays
        bool clearBelow = true;  // lower ones near it fade
    };
    // `except`: this planet hides nothing.
    static void DrawPoint(float size, const Colour& colour, const Double3& position, Rank rank,
                          const Planet* except = nullptr);
    // The text stands beside the place, in the direction given; a zero direction puts it on the place.
    static void DrawPointWithText(float pointSize, const std::string& text, Rank rank, const Colour& colour,
                                  const Double3& position, const Double3& direction, const Planet* except = nullptr);
    static void DrawText(const std::string& text, Rank rank, const Colour& colour, const Double3& position,
                         const Double3& direction);

    void Reset();  // every frame of the map, first
};
