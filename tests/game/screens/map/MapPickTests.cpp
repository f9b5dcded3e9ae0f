/*
 * Hands made-up candidates to a MapPick and checks which one it takes. The finger's ray starts at
 * the origin and runs along z, so x is how far a candidate lies beside it and z how far away it
 * is.
 */
#include "game/screens/map/MapPick.h"

#include <gtest/gtest.h>

#include "game/screens/map/MapOrbitPoint.h"

namespace {
struct Thing final : Object, ISelectable {
    std::string DisplayName() const override { return ""; }
    Location GetLocation() const override { return {}; }
};

// Seen from the origin, looking ahead
struct MapPicking : testing::Test {
    Thing planet, moon, near, far;
    MapPick pick{{{}, Double3::forward}};
    static MapPick::Candidate Surface(ISelectable* target, double distance, double radius) {
        return {target, 1 + 3, {0, 0, distance}, radius, true};
    }
};
}

TEST_F(MapPicking, ABodyComesBeforeWhatCirclesIt) {
    // The moon lies right under the finger and the vessel is nearest, yet the planet wins from 4
    // beside it, as rank 1 goes before rank 2.
    pick.Check({&moon, 2, {0, 0, 100}});
    pick.Check({&planet, 1, {4, 0, 100}});
    pick.Check({&near, 2, {0, 0, 90}});
    EXPECT_EQ(pick.best(), &planet);
}

TEST_F(MapPicking, OfTwoVesselsTheOneNextToTheFingerIsMeant) {
    // The angle decides, not the distance: 3 / 90 is about 0.033, 1 / 100 only 0.01.
    pick.Check({&near, 2, {3, 0, 90}});
    pick.Check({&far, 2, {1, 0, 100}});
    EXPECT_EQ(pick.best(), &far);
}

TEST_F(MapPicking, APlanetThatFillsTheViewHidesWhatIsBehindIt) {
    const struct {
        const char* name;
        double vessel;  // how far away
        bool isSeen;
    } cases[] = {{"in front", 60, true}, {"behind", 200, false}};
    for (const auto& [name, vessel, isSeen] : cases) {
        SCOPED_TRACE(name);
        MapPick here({{}, Double3::forward});
        // The ground begins at 100 - 30 = 70, so a vessel at 60 is before it and one at 200
        // behind.
        here.Check(Surface(nullptr, 100, 30));  // so near that a tap on the ground means none
        here.Check({&far, 2, {0, 0, vessel}});
        EXPECT_EQ(here.best(), isSeen ? &far : nullptr);
    }
}

TEST_F(MapPicking, WhatLiesBehindTheCameraOrBesideTheFingerIsNotMeant) {
    pick.Check({&planet, 0, {0, 0, -100}});
    pick.Check(Surface(&planet, -100, 30));
    pick.Check({&near, 2, {10, 0, 100}});
    EXPECT_EQ(pick.best(), nullptr);
}
