/*
 * Reports a change when colour, mesh, material or maskable differ from those last noted; mesh and
 * material compare as pointers.
 */
#include "engine/canvas/UIMeshRenderer.h"

#include "engine/canvas/RectTransform.h"

DEFINE_FIELDS(UIMeshRenderer, colour, mesh, material, maskable)
COMPONENT(UIMeshRenderer)

bool UIMeshRenderer::TakeChanges() {
    const auto now = std::tie(colour, mesh, material, maskable);
    if (painted == now) return false;
    painted = now;
    return true;
}
