/*
 * Sets the shadows for several camera distances and numbers of cascades, and compares how far they
 * reach and where the near part ends. SetGameShadows reads the cascade count from Quality and
 * leaves its results there.
 */
#include "game/tools/settings/ShadowSettings.h"

#include <gtest/gtest.h>

#include "engine/graphics/Quality.h"

TEST(ShadowSettings, ReachFurtherTheMorePartsTheyHaveAndTheFurtherOneLooks) {
    const int cascades = Quality::shadowCascades;
    const struct {
        int cascades;
        double cameraDistance;
        bool nearSurface;
        double reach, nearPart;  // metres; the near part is the first of two
    } cases[] = {{4, 100, true, 500, 160}, {4, 10000, false, 10000, 5000}, {2, 50, true, 300, 80},
                 {2, 6, true, 300, 15},    {2, 50, false, 80, 40},         {0, 1, false, 25, 1.6}};
    for (const auto& one : cases) {
        Quality::shadowCascades = one.cascades;
        ShadowSettings::SetGameShadows(one.cameraDistance, one.nearSurface);
        SCOPED_TRACE(std::to_string(one.cascades) + " parts, " + std::to_string(one.cameraDistance) + " m");
        EXPECT_EQ(Quality::shadowDistance, one.reach);
        // The split is a share of the whole reach: with 500 metres and a near part of 160 it must
        // be 0.32.
        EXPECT_NEAR(Quality::shadowDistance * Quality::cascadeSplit2, one.nearPart, 0.01);
    }
    // Quality is static, so the old count returns first and the shadows are then worked out from
    // it again.
    Quality::shadowCascades = cascades;
    ShadowSettings::ApplyNewSettings();
}
