/*
 * Checks the shadow distance chosen from the cascade count, the camera's distance and a near
 * surface. The inputs and results live in static Quality fields, so the old cascade count is
 * restored and applied again at the end.
 */
#include "game/settings/ShadowSettings.h"

#include <gtest/gtest.h>

#include "engine/graphics/Quality.h"

TEST(ShadowSettings, ReachFurtherTheMorePartsTheyHaveAndTheFurtherOneLooks) {
    const int cascades = Quality::shadowCascades;
    const struct {
        int cascades;
        double cameraDistance;
        bool nearSurface;
        double reach;
    } cases[] = {
        {4, 100, true, 500}, {4, 10000, false, 10000}, {2, 50, true, 300}, {2, 50, false, 80}, {0, 1, false, 25}};
    // With four cascades, the reach is 500 for a camera at 100 m.
    for (const auto& one : cases) {
        Quality::shadowCascades = one.cascades;
        ShadowSettings::SetGameShadows(one.cameraDistance, one.nearSurface);
        EXPECT_EQ(Quality::shadowDistance, one.reach) << one.cascades << " parts, " << one.cameraDistance << " m";
    }
    Quality::shadowCascades = cascades;
    ShadowSettings::ApplyNewSettings();
}
