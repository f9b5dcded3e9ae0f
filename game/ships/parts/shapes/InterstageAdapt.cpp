// How an interstage measures what it hangs on in the building bay.
#include "game/ships/parts/Part.h"
#include "game/ships/parts/engines/EngineModule.h"
#include "game/ships/parts/shapes/InterstageModule.h"
#include "game/ships/parts/shapes/SegmentAnchor.h"

namespace {
// To a tenth of a millimetre, so that the same place always gives the same size.
float Rounded(double length) { return float(std::round(length * 1e4) / 1e4); }
}

// Up to the stage above the engine; else to what its neighbour offers, or to the point it hangs on.
void InterstageModule::Adapt(const Neighbour& above, const Neighbour& stage) {
    ResetSize();
    const SegmentAnchor* anchor = above.part->GetModule<SegmentAnchor>();
    if (above.part->GetModule<EngineModule>()) {
        if (!stage.part || !stage.magnet) return;
        const Size whole = SizeUpTo(stage);
        if (FlaresOut(anchor, whole) && TryAdaptToAnchor(*anchor)) return;
        if (whole.width > 0) return SetSize(whole);
    }
    if (anchor && TryAdaptToAnchor(*anchor)) return;
    if (above.magnet)
        if (const Size own = SizeUpTo(above); own.width > 0) SetSize(own);
}

// No width when the point has no size of its own.
InterstageModule::Size InterstageModule::SizeUpTo(const Neighbour& end) const {
    const Double3 place = transform().PointToLocal(end.part->transform().PointToWorld(Double3(end.magnet->position)));
    return {std::isnan(end.magnet->width_Radius) ? 0 : end.magnet->width_Radius, Rounded(place.y - baseHeight)};
}

float InterstageModule::HeightOf(const SegmentAnchor& anchor) const {
    const Double3 place = anchor.transform().PointToWorld(Double3(anchor.position));
    return Rounded(transform().PointToLocal(place).y - baseHeight);
}

// A cover that is wider than the straight way up to the stage would stick out of the wall.
bool InterstageModule::FlaresOut(const SegmentAnchor* anchor, const Size& stage) const {
    if (!anchor) return false;
    return (anchor->width - baseWidth) / HeightOf(*anchor) > (stage.width - baseWidth) / stage.height;
}

bool InterstageModule::TryAdaptToAnchor(const SegmentAnchor& anchor) {
    constexpr double downwards = 0.9;  // about 26 degrees
    const float height = HeightOf(anchor);
    const Double3 facing =
        transform().DirectionToLocal(anchor.transform().VectorToWorld(Double3(anchor.direction))).normalized();
    if (height <= 0 || anchor.width <= 0 || -facing.y <= downwards) return false;
    SetSize({anchor.width, height, baseWidth < anchor.width ? anchor.fullWidthSegmentVerticalSize : 0});
    return true;
}
