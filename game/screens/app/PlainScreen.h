// The dark screen with the emblem, for scenes that show little more than a line of text.
#pragma once

#include <string>

#include "engine/canvas/ImageElement.h"
#include "engine/canvas/RectTransform.h"
#include "engine/canvas/TextElement.h"

class Scene;

class PlainScreen {
public:
    explicit PlainScreen(Scene& scene);

    ImageElement& AddImage(Sprite sprite, float opacity = 1);
    TextElement& AddText(std::string text, float size);

private:
    template <class T> T& Add();
    Ref<RectTransform> screen;
};
