// First form: it draws nothing.
#include "game/map/lines/LineDrawer.h"

LineDrawer::LineDrawer() : mesh(std::make_shared<Mesh>()) {}
void LineDrawer::DrawPoints(std::span<const Double3>, bool, const Colour&, const Colour&, double) {}
void LineDrawer::CompleteDrawn() {}
