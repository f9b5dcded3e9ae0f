// Points and texts of the map. They are asked for anew in each frame; what lies behind a planet or the camera isn't
// drawn, and where texts come together, the less important ones fade.
// Positions are places of the map, sizes canvas units.
#pragma once

#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "engine/graphics/Colour.h"
#include "engine/math/Rect.h"
#include "engine/scene/ComponentType.h"
#include "game/tools/ui/Look.h"

class Graphic;
class ImageElement;
class Planet;
class RectTransform;
class TextElement;

class MapTextDrawer : public Component {
public:
    static inline Ref<MapTextDrawer> main;  // of the map; without one, nothing is drawn
    MapTextDrawer() { main = this; }

    static constexpr float smallPoint = 12, largePoint = 20, textSize = Look::small;

    struct Rank {
        int priority;            // the higher one stays
        bool clearBelow = true;  // lower ones near it fade
    };
    // `except`: this planet hides nothing.
    static void DrawPoint(float size, const Colour& colour, const Double3& position, Rank rank,
                          const Planet* except = nullptr);
    // The text stands beside the place, in the direction given; a zero direction puts it on the place. `around`: how
    // wide something is that already stands there.
    static void DrawPointWithText(float pointSize, const std::string& text, Rank rank, const Colour& colour,
                                  const Double3& position, const Double3& direction, const Planet* except = nullptr,
                                  float around = 0);
    static void DrawText(const std::string& text, Rank rank, const Colour& colour, const Double3& position,
                         const Double3& direction);

    // Something else stands there, so wide: texts make room, and those that would still lie on it may fade.
    static void KeepClear(const Double3& position, float size, bool fades = true);

    // What a finger means: on a text, the point that it stands beside. Pixels.
    static Vector2 PointUnder(Vector2 pixel);

    // Every frame of the map
    void Reset();          // first; texts keep out of the panels
    void CompleteDrawn();  // last: what was drawn shows

    int drawnCount() const { return int(elements.size()); }

private:
    // Something drawn in this frame
    struct Element {
        Graphic* graphic;  // none for a place that is kept clear
        Colour colour;
        Rank rank;
        bool canBeCleared;
        Rect rect;  // canvas units
        float alpha = 1;
        Vector2 point{0};  // that a text stands beside
        bool ClearsBelow() const { return rank.clearBelow && alpha > 0; }
        bool IsText() const { return canBeCleared && alpha > 0; }
        float Shown() const { return std::min(colour.a, alpha); }
        float Margin() const;  // for texts beside it
    };
    void PlacePoint(float size, const Colour& colour, Vector2 place, Rank rank);
    void PlaceText(const std::string& text, const Colour& colour, Vector2 place, Rank rank, const Double3& direction,
                   float around);
    void RegisterElement(Element added);
    bool IsWritten(const std::string& text, Vector2 point) const;
    float WidthAround(Vector2 point) const;  // of what may fade its text
    float RoomFor(const Rect& text) const;   // 0: on another one or what is kept clear, 1: well away from them
    std::optional<Vector2> PlaceOnCanvas(const Double3& position) const;

    std::vector<Element> elements;
    std::vector<Rect> handles;              // those among them that texts fade below, canvas units
    std::vector<Ref<ImageElement>> points;  // those that are left over don't show
    std::vector<Ref<TextElement>> texts;
    std::size_t usedPoints = 0, usedTexts = 0;
};
