// Lines of one frame, as one mesh. Seen by a camera they are equally wide on the screen at any distance;
// flat ones lie in the xy plane, as wide as they are told. Along a line, texture coordinate x counts
// radians as the camera sees them; across it, y goes from 0 to 1.
#pragma once

#include <memory>
#include <span>

#include "engine/graphics/Colour.h"
#include "engine/graphics/Mesh.h"

class LineDrawer {
public:
    LineDrawer();
    double widthMultiplier = 1;

    // From the start colour to the end colour by length. `halfWidth` counts for flat lines alone.
    void DrawPoints(std::span<const Double3> points, bool flat, const Colour& start, const Colour& end,
                    double halfWidth = 0);
    void CompleteDrawn();  // what was drawn since the last time is in the mesh now

    // Its places are relative to the camera it was drawn for, which keeps them exact however large the map is.
    const std::shared_ptr<Mesh> mesh;
    Double3 eye;  // set before drawing; zero for flat lines

private:
    MeshData queued;
};
