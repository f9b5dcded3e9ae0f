/*
 * Keeps a pool of marker balls that grows on demand and is reused from frame to frame. The counter
 * tells how many are taken in this frame; the rest are put to sleep.
 */
#include "game/screens/build/tools/MagnetDrawer.h"

#include "game/screens/build/tools/Handle.h"
#include "game/ships/parts/MagnetPlace.h"
#include "game/tools/ui/Look.h"

COMPONENT(MagnetDrawer)

void MagnetDrawer::DrawMagnet(const Part& part, const Magnet& magnet) {
    DrawMagnet(PlaceOf(part, magnet), part.transform().rotation(), magnet.GetMarkerSize());
}

void MagnetDrawer::DrawMagnet(const Double3& position, const Rotation& rotation, float size) {
    if (used == markers.size()) markers.push_back(Handle::Add(object(), "Magnet_Ball", Look::amber.WithAlpha(0.5f)));
    SceneObject& marker = *markers[used++];
    marker.transform.SetPose(position, rotation);
    // Even a point of size 0 stays visible at 0.15; size 1 gives 0.55.
    marker.transform.SetLocalScale(Double3::one * (size * 0.4 + 0.15));
    marker.SetActive(true);
}

void MagnetDrawer::HideOthers() {
    for (std::size_t i = used; i < markers.size(); ++i) markers[i]->SetActive(false);
}
