// First form: it draws nothing.
#include "game/map/marks/MapTextDrawer.h"

#include "engine/canvas/RectTransform.h"

COMPONENT(MapTextDrawer)

MapTextDrawer& MapTextDrawer::AddTo(RectTransform& parent) { return parent.object().Add<MapTextDrawer>(); }
// Drops the request, as do the two text calls below, so ranks are never compared and nothing
// fades.
void MapTextDrawer::DrawPoint(float, const Colour&, const Double3&, Rank, const Planet*) {}
void MapTextDrawer::DrawPointWithText(float, const std::string&, Rank, const Colour&, const Double3&, const Double3&,
                                      const Planet*) {}
void MapTextDrawer::DrawText(const std::string&, Rank, const Colour&, const Double3&, const Double3&) {}
// Nothing is gathered during a frame, so there is nothing to clear before the next.
void MapTextDrawer::Reset() {}
