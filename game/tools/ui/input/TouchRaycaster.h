// Which element lies under a point of the screen.
#pragma once

#include <vector>

#include "engine/math/Double3.h"

class IScreenInputElement;
class UIButton;

class TouchRaycaster {
public:
    static IScreenInputElement* GetElementAt(Vector2 position);
    static UIButton* GetScrollButtonAt(Vector2 position);  // the first one that listens to the mouse wheel
    static IScreenInputElement* Lowest();                  // the background of the screen

    // All that are enabled, topmost first. Put in order when someone looks, so many may come and go at once.
    static const std::vector<IScreenInputElement*>& Elements();
    static void Register(IScreenInputElement& element);
    static void Unregister(IScreenInputElement& element);
};
