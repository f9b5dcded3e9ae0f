// A craft in a small solar system, with a clock, and somebody who listens to the messages.
#pragma once

#include "game/space/planning/Craft.h"
#include "game/space/planning/Maneuvers.h"
#include "game/space/time/TimewarpManager.h"
#include "game/space/time/TimewarpTo.h"
#include "game/tools/ui/MsgDrawer.h"
#include "tests/game/space/planets/TestSystem.h"

// Stands in for a real craft: tests set its fields directly, and the overrides just hand them out.
struct TestCraft : Object, Craft {
    Trajectory way;
    Location now;
    Maneuvers plan{*this};
    bool burning = false, fliesItsPlan = false;
    double acceleration = 10;
    int targetsLost = 0;

    // Sets place and way together, since GetLocation and GetTrajectory answer from separate
    // fields. Until the first call both are as default construction left them.
    void Move(const Location& to) {
        now = to;
        way = Trajectory::CreateTrajectory(to);
    }
    std::string DisplayName() const override { return "Craft"; }
    Location GetLocation() const override { return now; }
    const Trajectory& GetTrajectory() override { return way; }
    const Maneuvers* GetManeuvers() const override { return &plan; }
    Maneuvers* GetManeuvers() override { return &plan; }
    bool HasBurningEngines() const override { return burning; }
    bool FliesItsPlan() const override { return fliesItsPlan; }
    std::optional<double> GetAcceleration() const override { return acceleration; }
    void OnTargetLost() override { ++targetsLost; }
};

// The solar system is a base, so it is built before the clock and the craft and outlives them.
struct TestFlight : TestSystem, Object {
    TimewarpManager clock;
    TimewarpTo warpTo;
    TestCraft craft;
    std::string message;

    TestFlight() {
        Craft::flown = craft;
        Planetarium::main = &planetarium;
        // Only the latest text is kept; a second message replaces the first.
        MsgDrawer::onShow.Add(this, [this](const std::string& text, bool) { message = text; });
    }
    // The pointer leads into this object and must not outlast it.
    ~TestFlight() override { Planetarium::main = nullptr; }
};
