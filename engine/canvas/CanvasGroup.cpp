/*
 * Lists opacity as the group's field and registers the component.
 */
#include "engine/canvas/CanvasGroup.h"

#include "engine/scene/ComponentType.h"

DEFINE_FIELDS(CanvasGroup, opacity)
COMPONENT(CanvasGroup)
