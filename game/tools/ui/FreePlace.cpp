/*
 * Finds room for a rectangle among others that are taken. Panels gathers the taken ones from the
 * canvas, IsFree tests a place against them, and Near tries places next to each and keeps the
 * closest that fits.
 */
#include "game/tools/ui/FreePlace.h"

#include <algorithm>
#include <limits>

#include "engine/canvas/ImageElement.h"
#include "engine/canvas/RectTransform.h"

std::vector<Rect> FreePlace::Panels(const SceneObject& canvas, const SceneObject* besides) {
    std::vector<Rect> panels;
    canvas.ForEachBelow<ImageElement>([&](ImageElement& image) {
        if (image.showsBlur && &image.object() != besides) panels.push_back(image.rect().WorldRect());
    });
    return panels;
}

bool FreePlace::IsFree(const Rect& place, const std::vector<Rect>& taken) {
    // The comparisons are strict, so places that only share an edge don't overlap.
    return std::ranges::none_of(taken, [&](const Rect& one) {
        return place.x < one.right() && one.x < place.right() && place.y < one.top() && one.y < place.top();
    });
}

Rect FreePlace::Near(const Rect& wanted, const std::vector<Rect>& taken, const Rect& screen, float gap) {
    Rect best = wanted;
    float shortest = std::numeric_limits<float>::max();
    const auto attempt = [&](float x, float y) {
        const Rect place{x, y, wanted.width, wanted.height};
        const float way = std::abs(x - wanted.x) + std::abs(y - wanted.y);
        if (way < shortest && screen.Encloses(place) && IsFree(place, taken)) best = place, shortest = way;
    };
    attempt(wanted.x, wanted.y);
    // Each try moves along one axis. Wanted {100, 100, 50, 20}, taken {90, 90, 80, 40} and gap 10
    // give x 180 (way 80), x 30 (way 70) or y 60 (way 40): below wins.
    for (const Rect& one : taken) {
        attempt(one.right() + gap, wanted.y);
        attempt(one.x - gap - wanted.width, wanted.y);
        attempt(wanted.x, one.y - gap - wanted.height);
    }
    return best;
}
