#include "game/tools/settings/ShadowSettings.h"

#include <algorithm>
#include <iterator>

#include "engine/graphics/Quality.h"
#include "game/tools/core/scene/SceneState.h"

namespace {
constexpr double buildDistance = 100, furthest = 10000;  // metres
constexpr float finest[3] = {0.07f, 0.2f, 0.47f};        // ends of the first three of four parts
}

void ShadowSettings::ApplyNewSettings() {
    constexpr double acrossTheSite = 300;
    if (SceneState::IsBuildScene()) SetBuildShadows();
    else SetGameShadows(acrossTheSite, true);
}

void ShadowSettings::SetBuildShadows() {
    Quality::shadowDistance = Quality::shadowCascades < 2 ? buildDistance / 2 : buildDistance;
    Quality::cascadeSplit2 = 1 / 3.0f;
    std::copy(std::begin(finest), std::end(finest), Quality::cascadeSplits4);
}

void ShadowSettings::SetGameShadows(double cameraDistance, bool nearSurface) {
    const double least = Quality::shadowCascades >= 4   ? 500
                         : Quality::shadowCascades >= 2 ? (nearSurface ? 300 : 75)
                                                        : (nearSurface ? 100 : 25);
    Quality::shadowDistance = std::min(std::max(cameraDistance * 1.6, least), furthest);
    // The near map ends right behind what the player looks at: fine enough for a shadow at the soles.
    Quality::cascadeSplit2 = float(std::clamp(cameraDistance * 1.6 / Quality::shadowDistance, 0.05, 0.5));
    std::copy(std::begin(finest), std::end(finest), Quality::cascadeSplits4);
}
