// A thin round line through points of its object's own space: strings, cables, ropes.
#pragma once

#include "engine/graphics/Renderer.h"

class LineStrip : public Renderer {
public:
    static const FieldList& Fields();

    std::vector<Vector3> points;
    double width = 0.02;

protected:
    void BeforeDrawing() override;

private:
    std::vector<Vector3> drawnPoints;
    double drawnWidth = 0;
};
