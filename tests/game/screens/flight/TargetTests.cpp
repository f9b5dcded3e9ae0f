// What the panels work out of target, plan and attitude.
#include "game/screens/flight/FlightInterface.h"
#include "game/screens/flight/readouts/Navball.h"
#include "game/screens/flight/readouts/ResourceBars.h"
#include "game/screens/flight/targets/BurnDrawer.h"
#include "game/screens/flight/targets/DockingInterface.h"
#include "game/screens/flight/targets/TargetReticle.h"
#include "tests/game/ships/parts/TestRocket.h"

namespace {
using TargetTest = SceneTest;
}

// The table gives a control mode and three flags, then the views they must bring up. The whole
// mask is compared, so a view too many fails just as a missing one does. The first two rows differ
// only in the first flag, which adds TargetMenu and leaves Maneuver alone.
TEST(FlightInterface, ShowsWhatTheSituationAsksFor) {
    using Views = FlightInterface::TargetViews;
    const struct {
        FlightInterface::Situation now;
        int views;
    } cases[] = {
        {{Control_Mode::Direct, false, false, true}, Views::Maneuver},
        {{Control_Mode::Direct, true, false, true}, Views::Maneuver | Views::TargetMenu},
        {{Control_Mode::Direct, true, true, false}, Views::TargetMenu},
        {{Control_Mode::Rover, true, false, false}, Views::TargetMenu | Views::TargetReticle},
        {{Control_Mode::Direct, false, false, false}, Views::TrajectoryMinimap},
        {{Control_Mode::Docking, true, false, true}, Views::DockingCam | Views::TargetReticle | Views::TargetArrows},
        {{Control_Mode::Docking, true, true, false}, Views::DockingCam},
        {{Control_Mode::Aircraft, true, false, true}, Views::None},
    };
    for (const auto& [now, views] : cases) EXPECT_EQ(FlightInterface::ChooseTargetViews(now), views);
}

TEST_F(TargetTest, TheNoseIsTheMiddleOfTheNavball) {
    SceneObject& control = scene.Add("Control");
    for (const Double3 nose : {Double3::up, Double3::right, Double3(0.3, -0.8, 0.5).normalized(), -Double3::up}) {
        // The rightmost turn acts first: a roll of 70 degrees about up, then the tilt that carries
        // up onto the nose. The roll leaves the nose where it is but moves right and forward, so
        // the checks below also catch a ball that ignores roll.
        control.transform.SetRotation(FromTo(Double3::up, nose) * AngleAxis(70, Double3::up));
        const auto seen = [&](const Double3& direction) { return Navball::OnBall(control.transform, direction); };
        // On the ball the nose is -z, right is +x and forward is +y. A bound of 0.9999 on a unit
        // vector allows an error of about 0.8 degrees.
        EXPECT_LT(seen(nose).z, -0.9999);
        EXPECT_GT(seen(control.transform.right()).x, 0.9999);
        EXPECT_GT(seen(control.transform.forward()).y, 0.9999);
        EXPECT_EQ(Navball::FacingOf(seen(-nose)), 0) << "what lies behind is not shown";
    }
}

TEST_F(TargetTest, TheNavballShowsAnAircraftTheSkyAboveTheGround) {
    SceneObject& control = scene.Add("Control");
    const Transform& seat = control.transform;
    for (const Double3 up : {-Double3::forward, Double3::up, -Double3::up, Double3(0.3, -0.8, 0.5).normalized()}) {
        control.transform.SetRotation(FromTo(Double3::up, up) * FromEuler({90, 0, 90}));  // lying, as it was built
        // The paint matrix turns a place on the ball into a place on its painting, where y = 1 is
        // the middle of the sky and y = 0 the horizon. So the top of the ball must land at 1, and
        // its middle, (0, 0, -1), at 0.
        const glm::mat3 paint(Navball::ToPaint(seat, up * 300e3, true));
        EXPECT_GT((paint * glm::vec3(0, 1, 0)).y, 0.999f) << "sky on top";
        EXPECT_NEAR((paint * glm::vec3(0, 0, -1)).y, 0, 1e-3f) << "the nose on the horizon";
        EXPECT_GT(Navball::OnBall(seat, up, true).y, 0.999);
        // The order of the cross product matters: swapped, it would point to port and x would come
        // out near -1. It has unit length only because the nose lies at right angles to up here.
        EXPECT_GT(Navball::OnBall(seat, Double3::Cross(up, seat.up()), true).x, 0.999) << "starboard";

        control.transform.SetRotation(FromTo(Double3::up, up));
        EXPECT_GT((glm::mat3(Navball::ToPaint(seat, up * 300e3)) * glm::vec3(0, 0, -1)).y, 0.999f) << "nose up";
    }
}

TEST(DockingInterface, ShowsHowThePlayerDrifts) {
    // He looks along +z; the target seems to move, so he drifts the other way.
    const struct {
        // Sideways motion changes sign but depth does not: from 40 ahead, a target moving by -3
        // comes closer, and the reading stays -3.
        Double3 targetMoves, drift;
    } cases[] = {{{1, 0, 0}, {-1, 0, 0}}, {{0, 2, 0}, {0, -2, 0}}, {{0, 0, -3}, {0, 0, -3}}};
    for (const auto& [moves, drift] : cases) {
        const Double3 shown = DockingInterface::GetDockingVelocity({0, 0, 40}, Double3::up, moves);
        EXPECT_LT((shown - drift).magnitude(), 1e-9);
    }
    // At zero distance there is no line of sight to build axes from, so the answer must be exactly
    // zero and not NaN.
    EXPECT_EQ(DockingInterface::GetDockingVelocity({}, Double3::up, {1, 2, 3}), Double3::zero);
    EXPECT_EQ(TargetReticle::GetArrowLength(0.059), 0);
    // The length does not grow from nothing: just under 0.06 there is no arrow, and at 0.06 it
    // starts at 53.
    EXPECT_NEAR(TargetReticle::GetArrowLength(0.06), 53, 1e-6);
    EXPECT_NEAR(TargetReticle::GetArrowLength(8), 250, 1e-6);
}

TEST(BurnDrawer, KnowsWhenABurnIsDone) {
    const struct {
        double remaining, planned;
        bool isDone;
        // The same 4 left counts as done out of 500 but not out of 100, so the size of the plan
        // matters too. The bar is remaining over planned, held at 1 for 120 of 100, and 0 of 0
        // must give 0 instead of a failed division.
        float bar;
    } cases[] = {{0.9, 100, true, 0.009f},
                 {4, 500, true, 0.008f},
                 {4, 100, false, 0.04f},
                 {120, 100, false, 1},
                 {0, 0, true, 0}};
    for (const auto& [remaining, planned, isDone, bar] : cases) {
        Burn burn;
        burn.localDeltaV.prograde = float(planned);
        burn.remainingDeltaV = {float(remaining), 0, 0};
        EXPECT_EQ(burn.IsDone(), isDone) << remaining << " of " << planned;
        EXPECT_NEAR(BurnDrawer::BarFill(remaining, planned), bar, 1e-6);
    }
}

TEST(ResourceBars, EqualTanksShareABar) {
    using Bars = std::vector<std::pair<float, int>>;
    // Bars come out from fullest to emptiest. The pairs are compared exactly, so the shared bar
    // must carry 0.5 itself, neither 0.500001 nor the mean of the two.
    EXPECT_EQ(ResourceBars::GroupEqualValues({0.5f, 1, 0.500001f, 0.2f}), (Bars{{1, 1}, {0.5f, 2}, {0.2f, 1}}));
}
