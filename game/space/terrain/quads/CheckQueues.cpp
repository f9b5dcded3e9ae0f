/*
 * Sorts quads by the length of the view's way at which they must be looked at again. Each Update
 * adds the latest move to that length, then takes out due quads one by one, and their checks
 * usually schedule them anew.
 */
#include "game/space/terrain/quads/CheckQueues.h"

#include <algorithm>
#include <cmath>

#include "game/space/terrain/quads/TerrainQuad.h"

void CheckQueue::Remove(TerrainQuad& quad) {
    if (queue.Contains(&quad)) queue.Remove(&quad);
}

// After 100 m of travel, a distance of 20 makes the quad due once travel passes 120. An infinite
// distance only takes it out.
void CheckQueue::Schedule(TerrainQuad& quad, double distance) {
    Remove(quad);
    if (std::isfinite(distance)) queue.Add(&quad, travel + distance);
}

void CheckQueue::Travel(const Double3& viewPosition) {
    // The first call has no earlier position and adds nothing.
    travel += Double3::Distance(viewPosition, lastViewPosition.value_or(viewPosition));
    lastViewPosition = viewPosition;
}

TerrainQuad* CheckQueue::TakeDue() {
    // Being due needs strictly more travel: a quad rescheduled at distance 0 during its own check
    // waits for the next move instead of looping here.
    if (queue.Count() == 0 || queue.GetAt(0).second >= travel) return nullptr;
    TerrainQuad* const quad = queue.GetAt(0).first;
    queue.RemoveFirst();
    return quad;
}

void SplitCheckQueue::Schedule(TerrainQuad& quad) { CheckQueue::Schedule(quad, quad.DistanceToSplitThreshold()); }
void SplitCheckQueue::Update(const Double3& viewPosition) {
    Travel(viewPosition);
    while (TerrainQuad* quad = TakeDue()) quad->CheckSplit();
}

void HorizonCheckQueue::Schedule(TerrainQuad& quad) {
    // Whichever sign could flip first decides; the side it is on now doesn't matter.
    CheckQueue::Schedule(quad, std::min(std::abs(quad.HeightOverHorizon()), std::abs(quad.DistanceToCloudShadows())));
}
void HorizonCheckQueue::Update(const Double3& viewPosition) {
    Travel(viewPosition);
    while (TerrainQuad* quad = TakeDue()) quad->CheckHorizon();
}
