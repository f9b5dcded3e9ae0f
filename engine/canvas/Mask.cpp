/*
 * Tests points against masks, climbing from an element through its parents until a running mask
 * lacks the point. The plain rectangle decides; radius and sides play no part.
 */
#include "engine/canvas/Mask.h"

#include "engine/canvas/RectTransform.h"
#include "engine/scene/ComponentType.h"

DEFINE_FIELDS(Mask, radius, sides)
COMPONENT(Mask)

bool Mask::Contains(Vector2 screenPoint) const {
    const RectTransform* rect = object().Get<RectTransform>();
    // Without a RectTransform a mask contains no point, and so hides all below it.
    return rect && rect->Contains(screenPoint);
}

bool Mask::Hides(const SceneObject& element, Vector2 screenPoint) {
    for (const SceneObject* at = &element; at; at = at->parent())
        if (const Mask* mask = at->Get<Mask>(); mask && mask->IsRunning() && !mask->Contains(screenPoint)) return true;
    return false;
}
