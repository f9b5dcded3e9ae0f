// Turns the parts of one element into triangles for the screen.
// Places are canvas units from the element's pivot. What stands upright is fitted to whole pixels, so that it is sharp.
#pragma once

#include <string>
#include <vector>

#include "engine/graphics/Colour.h"
#include "engine/graphics/effects/Overlay.h"
#include "engine/math/Rect.h"

class FontFace;
class RectTransform;

struct RoundShape {
    Rect place;
    float radius = 0, line = 0;  // with a line, only a ring of that width
    enum class Surface { Plain, Blurred, Textured } surface = Surface::Plain;
};

struct ShownPart {
    Vector2 from{0}, to{1};  // fractions of the width and height
};

class Painter {
public:
    using Corners = std::vector<OverlayVertex>;  // four for each part, counter-clockwise
    Painter(const RectTransform& element, float opacity, float canvasScale, Corners& corners);

    void DrawShape(const RoundShape& shape, const Colour& colour, const ShownPart& part = {});
    void DrawIcon(const std::string& name, const Rect& place, const Colour& colour, const ShownPart& part = {});
    void DrawArc(const RoundShape& shape, const Colour& colour, float start,
                 float range);  // clockwise degrees from the top
    void DrawGlyph(const FontFace& face, unsigned glyph, float size, Vector2 place, const Colour& colour);

private:
    // Where a part lies on the screen: its centre and half its size along two axes of one pixel.
    struct Frame {
        Vector2 centre, half, x, y;
    };
    Frame FrameOf(const Rect& place, bool isRound) const;
    Vector2 ToPixels(Vector2 place) const { return origin + right * place.x + up * place.y; }
    float RasterSize(float size) const;
    // `offsets` lead from the centre in pixels; `coordinates` belong to the same corners.
    void Add(const Frame& frame, const Rect& offsets, const Rect& coordinates, const Colour& colour, glm::vec4 extra);

    Corners& corners;
    const float opacity, canvasScale;
    Vector2 origin, right, up;  // a canvas unit in pixels
    float unit;                 // the length of the longer one
    bool isUpright, isEven;     // neither turned nor mirrored; as wide as high
};
