/*
 * Sets properties of an object and those below it to their values at a given time. For each track,
 * Sample finds the object by its path, ValueAt blends the two keys around the time, and a small
 * setter puts the result on the transform or component. Tracks without keys, and those whose
 * object or component isn't found, are skipped.
 */
#include "engine/animation/Clip.h"

#include <algorithm>

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Graphic.h"
#include "engine/canvas/RectTransform.h"

namespace {
template <class T> T Between(const T& a, const T& b, double part) { return a + (b - a) * float(part); }
Double3 Between(const Double3& a, const Double3& b, double part) { return a + (b - a) * part; }
Colour Between(const Colour& a, const Colour& b, double part) {
    const float p = float(part);
    return {a.r + (b.r - a.r) * p, a.g + (b.g - a.g) * p, a.b + (b.b - a.b) * p, a.a + (b.a - a.a) * p};
}

// Needs at least one key, which Set sees to. Outside the keys the first or last value holds. With
// keys at 0 and 2, time 0.5 gives a part of 0.25. The key before is at or before the time and the
// next one after it, so the divisor is above zero.
template <class T> T ValueAt(const std::vector<ClipKey<T>>& keys, double time) {
    const auto next = std::find_if(keys.begin(), keys.end(), [&](const auto& key) { return key.time > time; });
    if (next == keys.begin()) return next->value;
    const auto& last = *std::prev(next);
    if (next == keys.end()) return last.value;
    return Between(last.value, next->value, (time - last.time) / (next->time - last.time));
}

template <class T, class F>
void Set(const std::vector<ClipTrack<T>>& tracks, const SceneObject& root, double time, F set) {
    for (const auto& [path, keys] : tracks)
        if (SceneObject* object = keys.empty() ? nullptr : root.FindPath(path)) set(*object, ValueAt(keys, time));
}

// Takes the last key for the latest, so keys must be in order of time. Without keys the end is 0.
template <class T> double EndOf(const std::vector<ClipTrack<T>>& tracks) {
    double end = 0;
    for (const auto& track : tracks)
        if (!track.keys.empty()) end = std::max(end, track.keys.back().time);
    return end;
}
}

double Clip::length() const {
    return std::max(
        {EndOf(positions), EndOf(scales), EndOf(rotations), EndOf(places), EndOf(colours), EndOf(opacities)});
}

void Clip::Sample(SceneObject& root, double time) const {
    using Object = SceneObject;
    Set(positions, root, time, [](Object& object, const Double3& at) { object.transform.SetLocalPosition(at); });
    Set(scales, root, time, [](Object& object, const Double3& scale) { object.transform.SetLocalScale(scale); });
    // The angles are blended axis by axis in degrees before they become a rotation, so they don't
    // take the short way: halfway from 350 to 10 is 180. This also allows turns of more than a
    // full circle.
    Set(rotations, root, time,
        [](Object& object, const Double3& turn) { object.transform.SetLocalRotation(FromEuler(turn)); });
    Set(places, root, time, [](Object& object, Vector2 place) {
        if (auto* rect = object.Get<RectTransform>()) rect->SetAnchoredPosition(place);
    });
    Set(colours, root, time, [](Object& object, const Colour& colour) {
        if (auto* graphic = object.Get<Graphic>()) graphic->colour = colour;
    });
    Set(opacities, root, time, [](Object& object, float opacity) {
        if (auto* group = object.Get<CanvasGroup>()) group->opacity = opacity;
    });
}
