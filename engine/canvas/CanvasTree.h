// Everything active on any canvas, from the bottom to the top: one order for layout, drawing and hit tests.
// Parents stand before their children, later siblings after earlier ones.
#pragma once

#include <vector>

#include "engine/canvas/RectTransform.h"

class CanvasGroup;
class FitToContent;
class Graphic;
class LayoutGroup;
class LayoutItem;
class Mask;

class CanvasTree {
public:
    struct Element {
        RectTransform* rect;
        int parent;  // its number; -1 for a canvas
        int end;     // one past the last element below it
        Graphic* graphic;
        LayoutGroup* group;
        FitToContent* fit;
        LayoutItem* item;
        Mask* mask;
        CanvasGroup* opacity;
        bool operator==(const Element&) const = default;
    };

    // Brought up to date first if anything has come, gone or moved.
    static const std::vector<Element>& All();
    static unsigned version();                       // rises whenever the list is made anew
    static int NumberOf(const SceneObject& object);  // -1: not there

private:
    static void Rebuild();
    static void Add(SceneObject& object, int parent);
};
