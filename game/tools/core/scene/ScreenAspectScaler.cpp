/*
 * Each late frame scales one element by how far another lies from the middle of the screen along
 * one axis.
 */
#include "game/tools/core/scene/ScreenAspectScaler.h"

#include <algorithm>

#include "engine/input/Input.h"
#include "engine/scene/SceneObject.h"

DEFINE_FIELDS(ScreenAspectScaler, type, scaler, center)
COMPONENT(ScreenAspectScaler)

float ScreenAspectScaler::FactorAt(float fromMiddle) {
    const float t = std::clamp(fromMiddle, 0.1f, 1.0f);
    // A smooth step without a kink at either end: 0.5 gives 0.9, 1 gives 0.8.
    return 1 - 0.2f * (3 * t * t - 2 * t * t * t);
}

void ScreenAspectScaler::OnLateFrame() {
    if (!scaler || !center) return;
    const Double3 place = center->transform.position();
    // The vertical middle lies at 0.55 of the height.
    const double away = type == Type::Vertical ? place.y / Screen::height() - 0.55 : place.x / Screen::width() - 0.5;
    scaler->transform.SetLocalScale(Double3::one * FactorAt(float(std::abs(away) * 2)));
}
