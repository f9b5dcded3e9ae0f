// What changes when the screen is turned: pieces that stand in a row or in a column, and elements with two places.
#pragma once

#include <optional>
#include <vector>

#include "engine/math/Double3.h"
#include "engine/scene/Component.h"

class RectTransform;

// At a corner or edge of the parent; the distance leads inwards. See RectTransform::Pin.
struct Place {
    Vector2 corner, distance, size;
};

class ScreenModeLayout : public Component {
public:
    static const FieldList& Fields();
    Ref<SceneObject> horizontalLayoutGroup, verticalLayoutGroup;
    std::vector<Ref<SceneObject>> layouts;  // the pieces, in order

    void OnFrame() override;

private:
    void SetScreenMode(bool portrait);
    std::optional<bool> shown;
};

class ScreenModePlace : public Component {
public:
    static void AddTo(RectTransform& rect, const Place& landscape, const Place& portrait);  // or changes them
    Place landscape{}, portrait{};
    void OnCreated() override { Update(); }
    void OnFrame() override { Update(); }

private:
    void Update();
    std::optional<bool> shown;
};
