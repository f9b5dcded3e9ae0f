/*
 * Checks that texts are whole English ones, with planet names filled in, when no language was
 * loaded beforehand.
 */
#include "game/tools/localisation/Loc.h"

#include <gtest/gtest.h>

TEST(Loc, SpeaksEnglishBeforeALanguageIsChosen) {
    EXPECT_EQ(Loc::Cancel().ToString(), "Cancel");
    EXPECT_EQ(Loc::Parachute_Armed().ToString(), "Parachute armed\n\nSet to deploy automatically at");
    EXPECT_EQ(Loc::Landed_On_The_Surface().InjectPlanet(Loc::Moon()).ToString(), "Landed on the surface of the Moon");
}
