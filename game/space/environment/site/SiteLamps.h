// The lamps of a launch site: they shine while the sun is low. Windows and glowing faces light up with them.
#pragma once

#include "engine/scene/Component.h"

struct Shape;

class SiteLamps : public Component {
public:
    static const FieldList& Fields();
    // Lights for each pad of the yard, at the heads of its masts, in its trench and beside its tower.
    static void AddTo(SceneObject& yard, const Shape& shape);

    void OnFrame() override;
    void OnDisabled() override;  // who leaves at night doesn't take it along

    static constexpr double lowSun = 5;  // degrees above the horizon
    Ref<SceneObject> lamps;
};
