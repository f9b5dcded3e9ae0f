// Keeps a full-screen panel clear of round corners, cameras and system bars, and a little from the edges.
#pragma once

#include "engine/math/Rect.h"
#include "engine/scene/Component.h"

class SafeAreaFitter : public Component {
public:
    static const FieldList& Fields();
    bool horizontal = true, vertical = true;

    void OnCreated() override { Fit(); }
    void OnFrame() override { Fit(); }

private:
    void Fit();
};
