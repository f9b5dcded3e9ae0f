/*
 * Turns the safe area into anchors between 0 and 1, anew each frame, so that the panel follows a
 * turned or resized screen. An axis that is switched off spans the whole parent.
 */
#include "game/tools/ui/screens/SafeAreaFitter.h"

#include <algorithm>

#include "engine/canvas/RectTransform.h"
#include "engine/input/Input.h"
#include "game/tools/core/Platform.h"

DEFINE_FIELDS(SafeAreaFitter, horizontal, vertical)
COMPONENT(SafeAreaFitter)

void SafeAreaFitter::Fit() {
    const float width = float(Screen::width()), height = float(Screen::height());
    // On a PC with 2000 x 1000 pixels this is 8: without insets the anchors run from 0.004 to
    // 0.996 across.
    const float margin = std::max(width, height) / (Platform::IsPC() ? 250 : 180);
    const Rect safe = Screen::safeArea();
    const Vector2 from(std::max(safe.x, margin) / width, std::max(safe.y, margin) / height);
    const Vector2 to(1 - std::max(width - safe.right(), margin) / width,
                     1 - std::max(height - safe.top(), margin) / height);
    object().Get<RectTransform>()->SetAnchors({horizontal ? from.x : 0, vertical ? from.y : 0},
                                              {horizontal ? to.x : 1, vertical ? to.y : 1});
}
