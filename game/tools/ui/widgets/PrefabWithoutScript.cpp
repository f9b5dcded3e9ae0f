/*
 * Finds the counterpart of an object or component in a copied tree by its position alone, so the
 * copy must still have the children and components in the original's order when this runs.
 */
#include "game/tools/ui/widgets/PrefabWithoutScript.h"

#include <algorithm>

namespace {
SceneObject& FindCounterpart(const SceneObject& part, const SceneObject& original, const SceneObject& copy) {
    if (&part == &original) return const_cast<SceneObject&>(copy);
    // Climbs to the root, then descends in the copy: child 2 of child 0 becomes
    // copy.child(0).child(2).
    return FindCounterpart(*part.parent(), original, copy).child(part.siblingIndex());
}
}

Object* PrefabWithoutScript::Counterpart(Object* part, const SceneObject& original, const SceneObject& copy) {
    if (auto* object = dynamic_cast<SceneObject*>(part))
        return object->IsBelow(original) ? &FindCounterpart(*object, original, copy) : object;
    auto* component = dynamic_cast<Component*>(part);
    // Null ends here as well and is returned unchanged.
    if (!component || !component->object().IsBelow(original)) return part;
    const auto& siblings = component->object().components();
    const auto own =
        std::find_if(siblings.begin(), siblings.end(), [&](const auto& one) { return one.get() == component; });
    const SceneObject& place = FindCounterpart(component->object(), original, copy);
    return place.components()[own - siblings.begin()].get();
}
