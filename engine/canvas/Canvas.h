// The root of a scene's interface: one object named "Canvas" in each scene that has an interface.
// It covers the screen and carries the scale: below it, world coordinates are screen pixels from the lower left.
#pragma once

#include <optional>
#include <string_view>

#include "engine/canvas/RectTransform.h"

class Canvas : public Component {
public:
    static const FieldList& Fields();
    static Canvas& New(Scene& scene);

    float referenceResolution = 1800;  // units along the longer side of the screen
    Vector2 leastSize{1, 1};           // so many across and up at least, whatever the screen's shape
    float leastScale = 0;              // but no unit is smaller: pixels
    float scale() const;               // pixels per unit
    RectTransform& rect() const;

    // Layout runs once a frame. Code that must know sizes and places on its next line runs it on the spot.
    static void LayOut();
    static void Draw();

    // Rises from the bottom to the top: what is drawn later has the higher number. -1: not on a canvas, or inactive.
    static int DrawOrder(const SceneObject& element);

    // For scripts that play: the topmost visible element that shows this text or has this name.
    struct Sight {
        Ref<SceneObject> element;
        Vector2 centre{};  // pixels
    };
    static std::optional<Sight> Find(std::string_view textOrName);
    static std::vector<std::string> VisibleTexts();  // from the bottom to the top, without tags

    void OnCreated() override { FitToScreen(); }

private:
    void FitToScreen();
};
