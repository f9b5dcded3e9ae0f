// The map over a small solar system, looked at and tapped without a window.
#include <gmock/gmock.h>

#include "engine/canvas/Canvas.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/textures/RenderTexture.h"
#include "engine/input/ScriptedInput.h"
#include "game/screens/map/MapEnvironment.h"
#include "game/screens/map/MapFocusManager.h"
#include "game/screens/map/MapFrame.h"
#include "game/screens/map/MapPick.h"
#include "game/screens/map/MapScene.h"
#include "game/screens/map/SelectionMenu.h"
#include "game/screens/map/burns/ManeuverEditor.h"
#include "game/screens/map/lines/OrbitDrawer.h"
#include "game/screens/map/marks/MapIcon.h"
#include "game/screens/map/marks/MapTextDrawer.h"
#include "game/ships/cameras/GameCamera.h"
#include "game/space/planning/Maneuvers.h"
#include "game/space/planning/Navigation.h"
#include "game/space/world/ObjectPhysics.h"
#include "game/tools/ui/Make.h"
#include "game/tools/ui/screens/ScreenInputs.h"
#include "tests/game/ships/TestWorld.h"

namespace {
constexpr double low = 60000;  // metres up

// Sets up a world with one launched rocket and a map over it. Tests place vessels, aim the camera,
// put input straight into the map's ScreenInputs and run MapFrame updates; what a tap meant is
// then read from the selection and the focus.
class MapTest : public testing::Test {
protected:
    MapTest() {
        script.Resize(1600, 900);
        MapScene::AddTo(world.scene, Make::Area(Canvas::New(world.scene).rect()));
        // The target has the size given to the script above, so that the positions the camera
        // yields are pixels of the same 1600 by 900 screen.
        camera().cam->target = std::make_shared<RenderTexture>(1600, 900);
        MapScene::Begin();
        // The selection is static, so one made by an earlier test would still be there.
        SelectionMenu::selected_Map = Ref<ISelectable>();
    }
    GameCamera& camera() { return *GameManager::main->mapCamera; }
    ScreenInputs& inputs() { return *GameManager::main->screenInputs_Map; }
    MapFocusManager& focus() { return *MapFocusManager::main; }
    ISelectable* Selected() { return SelectionMenu::selected_Map.Value().get(); }

    // A circle over the poles, as the camera sees it: it looks along z.
    void PutInOrbit(const Double3& side) { PutInOrbit(rocket, side); }
    // Side must have length 1 and lie in the plane of y and z. The cross product with right is
    // then a unit vector along the circle, and the speed is that of a circular orbit. From {0, 0,
    // -1}, the side towards the camera, the ship sets off along -y, downwards on the screen.
    void PutInOrbit(Rocket& one, const Double3& side) {
        const double radius = world.earth().radius + low, speed = std::sqrt(world.earth().mass / radius);
        one.physics->SetLocationAndState(
            {world.time.worldTime, &world.earth(), false, side * radius, Double3::Cross(side, Double3::right) * speed},
            {}, {}, PhysicsLoadState::Unloaded);
    }
    // Distance is in map units, not metres. It and the rotation are set after the focus, so they
    // hold whatever a change of focus does to the view. The updates then bring icons and lines to
    // the new view, which later taps rely on.
    void LookAt(ISelectable& what, double distance) {
        focus().SetFocusTarget(&what);
        camera().distance = distance;
        camera().cameraHolder->transform.SetLocalRotation(NoRotation());
        for (int i = 0; i < 2; ++i) MapFrame::RunUpdate();
    }
    // A long press is given as a stationary release instead of a click. The input is cleared after
    // one update, as another update could otherwise take it for a second tap, and a second tap on
    // a planet means something else than the first.
    void Tap(Vector2 pixel, bool isShort = true) {
        inputs().inputEnd = {{.position = pixel, .isClick = isShort, .isStationaryRelease = !isShort}};
        MapFrame::RunUpdate();
        inputs().ClearInputs();
    }

    // Members are built in this order: the rocket is launched in the world, so it has to come
    // after it. It is a reference to an object in that world and is gone with it.
    ScriptedInput script;
    TestWorld world;
    Navigation navigation;
    Rocket& rocket = world.Launch("First orbit");
};
}

TEST_F(MapTest, ATapMeansWhatThePlayerSeesThere) {
    const double earth = world.earth().radius * MapSpace::scale;
    enum Meant { Nothing, Vessel, Way };
    const struct {
        const char* name;
        Double3 vessel;  // which side of the Earth it is on
        // The way runs up and down through the middle of the screen. So {0, 25} stays on it but is
        // too far from the vessel to mean it, {8, 130} is 8 pixels or so beside it, and {700, 0}
        // is far out in the sky, still within the 800 pixels to the edge.
        Vector2 beside;  // pixels from the vessel
        Meant meant;
    } cases[] = {
        {"a vessel before the Earth", {0, 0, -1}, {0, 0}, Vessel},
        {"a vessel behind the Earth, its way this side of it", {0, 0, 1}, {0, 0}, Way},
        {"near its way", {0, 0, -1}, {8, 130}, Way},
        {"on its way, right beside it", {0, 0, -1}, {0, 25}, Way},
        {"empty sky", {0, 0, -1}, {700, 0}, Nothing},
    };
    for (const auto& [name, side, beside, meant] : cases) {
        SCOPED_TRACE(name);
        PutInOrbit(side);
        LookAt(world.earth(), 5 * earth);
        Tap(*MapSpace::ToScreen(MapIcon::Of(rocket).position()) + beside);
        // Both checks are needed: where nothing is meant, neither the vessel nor a point of its
        // way may be selected.
        EXPECT_EQ(Selected() == &rocket, meant == Vessel);
        EXPECT_EQ(dynamic_cast<MapOrbitPoint*>(Selected()) != nullptr, meant == Way);
    }
}

TEST_F(MapTest, WhoIsToBeMetLeavesTheWayToBurns) {
    Rocket& other = world.Launch("First orbit");
    PlayerController::SetPlayer(&rocket);
    PutInOrbit({0, 0, -1});
    // The other ship is on the same circle, 0.3 radians or about 17 degrees behind the player's.
    // The taps 25 pixels above and below it therefore hit the way of both, where a burn can be
    // set.
    PutInOrbit(other, Double3(0, std::sin(0.3), -std::cos(0.3)));
    LookAt(world.earth(), 5 * world.earth().radius * MapSpace::scale);
    const Vector2 ship = *MapSpace::ToScreen(MapIcon::Of(other).position());
    for (const float beside : {-25.f, 0.f, 25.f}) {
        SCOPED_TRACE(beside);
        Tap(ship + Vector2(0, beside));
        EXPECT_EQ(Selected() == &other, beside == 0);
        EXPECT_EQ(dynamic_cast<MapOrbitPoint*>(Selected()) != nullptr, beside != 0);
    }
}

TEST_F(MapTest, DebrisIsOnlyMeantWhereNoShipIs) {
    Rocket& other = *JointGroup::BreakJoint(rocket.jointGroup.joints.front(), rocket);
    // Either half may turn out to be the debris after the break, so both names are bound by
    // asking.
    Rocket &debris = rocket.IsDebri() ? rocket : other, &ship = rocket.IsDebri() ? other : rocket;
    ASSERT_TRUE(debris.IsDebri() && !ship.IsDebri());
    PutInOrbit(debris, {0, 0, -1});
    // At 0.002 radians both are nearly on the same spot and the tap has to choose the ship. At 1
    // radian, about 57 degrees, the debris is alone under the finger.
    for (const double apart : {0.002, 1.0}) {
        PutInOrbit(ship, {0, std::sin(apart), -std::cos(apart)});
        LookAt(world.earth(), 5 * world.earth().radius * MapSpace::scale);
        Tap(*MapSpace::ToScreen(MapIcon::Of(debris).position()));
        EXPECT_EQ(Selected(), apart < 1 ? &ship : &debris) << apart;
    }
}

TEST_F(MapTest, FromAfarAWayRoundAPlanetCanBeTappedBesideIt) {
    PutInOrbit({0, 0, -1});
    const double radius = world.earth().radius + low;
    // From this distance the radius of the orbit is seen under 0.8 of the tolerance. A tap on the
    // way is thus also within reach of the planet's middle, and the way must win all the same.
    LookAt(world.earth(), radius * MapSpace::scale / (0.8 * MapPick::tolerance));
    const auto tap = [&](double up) {
        Tap(*MapSpace::ToScreen(MapSpace::ToMapPosition_Pos(world.earth(), {0, up, 0})));
    };
    tap(radius);
    EXPECT_TRUE(dynamic_cast<MapOrbitPoint*>(Selected()));
    // The first tap on the middle drops the selected point and moves the focus; it takes a second
    // one to select the planet.
    tap(0);
    EXPECT_EQ(Selected(), nullptr);
    tap(0);
    EXPECT_EQ(Selected(), &world.earth());
}

TEST_F(MapTest, TheWindowToAnotherPlanetCanBeTapped) {
    PutInOrbit({0, 0, -1});
    const Orbit& orbit = world.earth().orbit;
    LookAt(*orbit.planet, 3 * orbit.sma * MapSpace::scale);
    // Tilts the camera by 80 degrees, so that it looks down on the planet's orbit instead of along
    // its plane.
    camera().cameraHolder->transform.SetLocalRotation(FromEuler({80, 0, 0}));
    MapFrame::RunUpdate();
    // The window opens 1.2 periods from now, so the same place is passed once before it, after 0.2
    // periods. It covers 0.2 radians from there: the taps at 0, 0.1 and 0.2 lie in it, its end
    // included, and the one at 1.0 outside.
    const double start = world.time.worldTime + 1.2 * orbit.period, from = orbit.GetTrueAnomaly(start), span = 0.2;
    for (const double ahead : {0.0, 0.1, 0.2, 1.0}) {
        SCOPED_TRACE(ahead);
        OrbitDrawer::main->DrawTransferWindow(orbit, start, span, "");
        const Double3 place = orbit.GetPositionAtTrueAnomaly(from + ahead);
        inputs().inputEnd = {
            {.position = *MapSpace::ToScreen(MapSpace::ToMapPosition_Pos(*orbit.planet, place)), .isClick = true}};
        // The test draws the window itself, so the click is handled right after that, with no
        // update in between.
        focus().ProcessClick();
        const auto* point = dynamic_cast<MapOrbitPoint*>(Selected());
        // A point elsewhere on the orbit counts as a miss too: the place must agree within a
        // hundredth of the semi-major axis exactly when the tap is in the window.
        ASSERT_EQ(point && Double3::Distance(point->location.pos, place) < 0.01 * orbit.sma, ahead <= span);
        EXPECT_TRUE(!point || point->location.time >= start) << "not a turn too early";
    }
}

TEST_F(MapTest, ATapOnWordsMeansTheirPoint) {
    PutInOrbit({0, 0, -1});
    LookAt(world.earth(), 200);
    const Double3 place{0, 45, -50};
    MapTextDrawer::DrawText("transfer window", {4}, Look::White(1), place, Double3::right);
    const Vector2 point = *MapSpace::ToScreen(place);
    // This is a copy, so it still tells where the words stood after the drawer is reset below.
    const Rect words = MapTextDrawer::main->object().GetAllBelow<TextElement>().back()->rect().WorldRect();
    EXPECT_GT(glm::distance(words.centre(), point), 50);
    EXPECT_LT(glm::distance(MapTextDrawer::PointUnder(words.centre()), point), 1);
    // Two heights from the middle is outside the words, and such a position comes back unchanged.
    const Vector2 beside = words.centre() + Vector2(0, 2 * words.height);
    EXPECT_EQ(MapTextDrawer::PointUnder(beside), beside);
    MapTextDrawer::main->Reset();
    MapTextDrawer::DrawText("transfer window", {4}, Look::White(0.3f), place, Double3::right);
    EXPECT_EQ(MapTextDrawer::PointUnder(words.centre()), words.centre()) << "hardly seen";
}

// The ship flies on while a finger pulls its burn along the orbit, back past the ship and ahead again.
TEST_F(MapTest, ABurnThatIsPulledIsNeverInThePast) {
    ManeuverEditor& editor = ManeuverEditor::AddTo(Make::Area(Canvas::New(world.scene).rect()));
    PutInOrbit({0, 0, -1});
    LookAt(world.earth(), 5 * world.earth().radius * MapSpace::scale);
    // A copy, so that pixels and times are reckoned from the same orbit however the burns change
    // the trajectory.
    const Orbit orbit = rocket.GetTrajectory().orbits.front();
    const auto pixelAt = [&](double time) {
        return *MapSpace::ToScreen(MapSpace::ToMapPosition(orbit.GetLocation(time)));
    };
    const double now = world.time.worldTime, turn = orbit.period;
    // With 2 turns the burn lies beyond two full rounds, and pulling it must leave it in that
    // round.
    for (const double turns : {0.0, 2.0})
        for (const double from : {0.002, 0.1, 0.99})
            for (const double by : {-0.05, -0.02, 0.02, 0.05}) {
                SCOPED_TRACE(testing::Message() << "from " << from << " by " << by << " turns");
                ManeuverNode& node = rocket.maneuvers.InsertNode(orbit, now + (from + turns) * turn, nullptr);
                editor.SetTarget(&node);
                MapFrame::RunUpdate();
                const double finger = from - 0.004;  // some pixels beside its middle
                // A pull takes two updates: the finger goes down in the first and is found
                // elsewhere in the second. Clearing in between keeps the second from looking like
                // a new touch.
                inputs().inputStart = {{pixelAt(now + finger * turn)}};
                MapFrame::RunUpdate();
                inputs().ClearInputs();
                inputs().inputStay = {{pixelAt(now + (finger + by) * turn)}};
                MapFrame::RunUpdate();
                inputs().ClearInputs();
                // Brings the goal into the round from the ship on. From 0.002 by -0.05 gives
                // -0.048, just behind the ship, and less its floor of -1 that is 0.952, near the
                // end of the round. From 0.99 by 0.05 gives 1.04 and so 0.04.
                const double there = from + by, next = there - std::floor(there);
                EXPECT_NEAR((node.Time() - now) / turn, next + turns, 0.01);
                MapFrame::RunUpdate();
                // The next case inserts a burn of its own and must not find this one.
                editor.RemoveNode(node);
            }
}

TEST_F(MapTest, FromEverySideAllHandlesOfABurnCanBeTaken) {
    ManeuverEditor& editor = ManeuverEditor::AddTo(Make::Area(Canvas::New(world.scene).rect()));
    PutInOrbit({0, 0, -1});
    const Orbit orbit = rocket.GetTrajectory().orbits.front();
    ManeuverNode& node = rocket.maneuvers.InsertNode(orbit, world.time.worldTime + 0.1 * orbit.period, nullptr);
    editor.SetTarget(&node);
    LookAt(node, 5 * world.earth().radius * MapSpace::scale);
    // Nine heights and eighteen headings make 162 views. In each the panel is measured anew, and
    // the middle of no handle may lie under it.
    for (int height = -80; height <= 80; height += 20)
        for (int heading = 0; heading < 360; heading += 20) {
            SCOPED_TRACE(testing::Message() << heading << ", " << height << " degrees up");
            camera().cameraHolder->transform.SetLocalRotation(FromEuler({double(height), double(heading), 0}));
            for (int i = 0; i < 2; ++i) MapFrame::RunUpdate();
            const Rect panel = Canvas::Find("Maneuver")->element->Get<RectTransform>()->WorldRect();
            for (const char* handle : {"Pull Prograde", "Pull Retrograde", "Pull Normal", "Pull Anti-Normal",
                                       "Pull Radial In", "Pull Radial Out"})
                EXPECT_FALSE(panel.Contains(Canvas::Find(handle)->centre)) << handle;
        }
}

TEST_F(MapTest, ASecondFingerGivesTheBurnBackAndMovesTheMap) {
    Frame::services.readInput = Input::Read;
    Frame::services.layOut = Canvas::LayOut;
    world.Fly(0.02);
    ManeuverEditor& editor = ManeuverEditor::AddTo(Make::Area(Canvas::New(world.scene).rect()));
    PutInOrbit({0, 0, -1});
    const Orbit orbit = rocket.GetTrajectory().orbits.front();
    const double time = world.time.worldTime + 0.1 * orbit.period;
    ManeuverNode& node = rocket.maneuvers.InsertNode(orbit, time, nullptr);
    node.SetLocalDeltaV({.prograde = 12});
    editor.SetTarget(&node);
    // Plays one frame with the given fingers on the screen. With isNew the last of them has just
    // come down, so it is in inputStart as well as inputStay. An empty list means that all fingers
    // are lifted.
    const auto touch = [&](std::vector<Vector2> fingers, bool isNew) {
        inputs().ClearInputs();
        for (const Vector2& finger : fingers) inputs().inputStay.push_back({finger});
        if (isNew) inputs().inputStart = {{fingers.back()}};
        world.Fly(0.02);
        MapFrame::RunUpdate();
    };
    // The time may differ by rounding, but the burn must have the very number it was planned with.
    const auto isAsPlanned = [&] {
        return std::abs(node.Time() - time) < 0.01 && node.GetLocalDeltaV().prograde == 12;
    };
    for (const bool byHandle : {false, true}) {
        SCOPED_TRACE(byHandle ? "handle" : "burn");
        // The zoom of the pass before has changed the distance, so the view is set again.
        LookAt(world.earth(), 5 * world.earth().radius * MapSpace::scale);
        const Vector2 burn = *MapSpace::ToScreen(MapSpace::ToMapPosition(node.cachedLocation)),
                      held = byHandle ? Canvas::Find("Pull Prograde")->centre : burn;
        const Vector2 pulled = held + Vector2(40, 60);
        touch({held}, true);
        touch({pulled}, false);
        EXPECT_FALSE(isAsPlanned());
        const double distance = camera().distance;
        // The second finger comes down while the first still holds the pulled burn. From here on
        // both belong to the map, and the zoom has to bring the camera nearer.
        touch({pulled, {300, 300}}, true);
        inputs().OnZoom({0.5f, {500, 500}});
        MapFrame::RunUpdate();
        EXPECT_LT(camera().distance, distance);
        touch({pulled + Vector2(50, 0), {200, 300}}, false);
        // The second finger is lifted again and the first stays where the burn was pulled to. It
        // must not take hold of the burn once more.
        touch({pulled}, false);
        EXPECT_TRUE(isAsPlanned());
        touch({}, false);
    }
}

TEST_F(MapTest, OnTheLongWayToAPlanetABurnGoesWhereTheFingerIs) {
    const double far = 3e7;
    // The ship is 30,000 km out and falls almost straight towards the Earth at 600 m/s, which
    // makes its way long and narrow.
    rocket.physics->SetLocationAndState({world.time.worldTime, &world.earth(), false, {far, 1e6, 0}, {-600, 0, 0}}, {},
                                        {}, PhysicsLoadState::Unloaded);
    LookAt(world.earth(), 3 * far * MapSpace::scale);
    const Orbit& way = rocket.GetTrajectory().orbits.front();
    for (const double share : {0.15, 0.4, 0.7}) {
        SCOPED_TRACE(share);
        // The shares are parts of the time left until periapsis, so each place tapped is still
        // ahead of the ship.
        const double time = world.time.worldTime + share * (way.periapsisPassageTime - world.time.worldTime);
        const Vector2 finger = *MapSpace::ToScreen(MapSpace::ToMapPosition(way.GetLocation(time)));
        Tap(finger);
        const auto* point = dynamic_cast<MapOrbitPoint*>(Selected());
        ASSERT_TRUE(point);
        EXPECT_LT(glm::distance(*MapSpace::ToScreen(point->GetMapPosition()), finger), 1);
    }
}

TEST_F(MapTest, TheFirstTapGoesToAPlanetTheSecondOneSelectsIt) {
    PutInOrbit({0, 0, -1});
    // Another focus than the Earth is needed first, or the first tap would already count as the
    // second.
    LookAt(rocket, 3000);
    const auto tapEarth = [&] { Tap(*MapSpace::ToScreen(MapSpace::ToMapPosition_Pos(world.earth(), {}))); };
    tapEarth();
    EXPECT_EQ(focus().focusTarget.Value(), &world.earth());
    EXPECT_EQ(Selected(), nullptr);
    tapEarth();
    EXPECT_EQ(Selected(), &world.earth());
}

TEST_F(MapTest, ALongPressSelectsAndLooksOn) {
    PutInOrbit({0, 0, -1});
    LookAt(world.earth(), 150);
    // The vessel is selected, but unlike a short tap on a planet this leaves the focus where it
    // was.
    Tap(*MapSpace::ToScreen(MapIcon::Of(rocket).position()), false);
    EXPECT_EQ(Selected(), &rocket);
    EXPECT_EQ(focus().focusTarget.Value(), &world.earth());
}

TEST_F(MapTest, OpensOnTheOwnShipUnlessSomethingIsSelected) {
    PutInOrbit({0, 0, -1});
    LookAt(world.earth(), 4000);
    SelectionMenu::selected_Map = Ref<ISelectable>(world.earth());
    focus().LookForPlayer();
    EXPECT_EQ(focus().focusTarget.Value(), &world.earth());
    SelectionMenu::selected_Map = Ref<ISelectable>();
    focus().LookForPlayer();
    EXPECT_EQ(focus().focusTarget.Value(), &rocket);
}

TEST_F(MapTest, WhoFlewElsewhereWhileTheMapWasClosedIsLookedFor) {
    PutInOrbit({0, 0, -1});
    LookAt(rocket, 4000);
    focus().LookForPlayer();
    EXPECT_EQ(camera().distance, 4000) << "he is where he was";

    Planet& sun = *world.planetarium.rootPlanet;
    // A circle at two radii from the sun's middle: the distance of 4000 that suited the Earth no
    // longer has to.
    const double radius = 2 * sun.radius;
    rocket.physics->SetLocationAndState(
        {world.time.worldTime, &sun, false, {radius, 0, 0}, {0, 0, std::sqrt(sun.mass / radius)}}, {}, {},
        PhysicsLoadState::Unloaded);
    focus().LookForPlayer();
    MapFrame::RunUpdate();
    EXPECT_EQ(focus().focusTarget.Value(), &rocket);
    const Vector2 ship = *MapSpace::ToScreen(MapIcon::Of(rocket).position()),
                  star = *MapSpace::ToScreen(MapSpace::ToMapPosition_Pos(sun, {}));
    EXPECT_GT(glm::distance(ship, star), 50) << "pixels";
    // 450 pixels is half the height of the screen, so with the ship in the middle the star is
    // still in view.
    EXPECT_LT(glm::distance(ship, star), 450);
}

TEST_F(MapTest, TheViewStaysWhereAFocusedVesselWasLost) {
    PutInOrbit({0, 0, -1});
    LookAt(rocket, 10);
    // Taken while the vessel exists, as the focus target is null once it is destroyed.
    const Double3 before = focus().GetFocusPos_SolarSystem();
    rocket.object().DestroyNow();
    MapFrame::RunUpdate();
    EXPECT_EQ(focus().focusTarget.Value(), nullptr);
    EXPECT_LT(Double3::Distance(focus().GetFocusPos_SolarSystem(), before), 1);
}

TEST_F(MapTest, WhoLeavesTheSolarSystemIsSeenOnHisWay) {
    Planet& sun = *world.planetarium.rootPlanet;
    // Above escape speed the orbit is open and has no farthest point, so the line must end
    // somewhere by itself. The bounds below ask for more than 50 million kilometres and less than
    // ten billion.
    const double away = 7e9, speed = 1.2 * sun.GetEscapeVelocity(away);
    rocket.physics->SetLocationAndState({world.time.worldTime, &sun, false, {away, 0, 0}, {0, 0, speed}}, {}, {},
                                        PhysicsLoadState::Unloaded);
    LookAt(rocket, 1000);
    EXPECT_GT(MapIcon::Of(rocket).alpha(), 0);
    const Bounds& drawn = OrbitDrawer::main->solidLine.mesh->bounds();
    EXPECT_GT(drawn.size().magnitude(), 50e9 * MapSpace::scale);
    EXPECT_LT(drawn.size().magnitude(), 1e13 * MapSpace::scale);
}

TEST_F(MapTest, WhereTwoWaysCrossStandsHowFarTheyAreInclined) {
    const double radius = world.earth().radius + low, speed = std::sqrt(world.earth().mass / radius);
    // Turned holds the cosine and sine of the angle flown since the ways crossed. {1, 0} is at the
    // crossing on the x axis, {0, 1} a quarter further. The velocity is the derivative of the
    // place, so it stays at right angles to it.
    const auto put = [&](Rocket& one, double inclination, const Double2& turned) {
        const Double3 way{0, std::sin(inclination * degrees), std::cos(inclination * degrees)};
        const Double3 place = Double3::right * turned.x + way * turned.y,
                      ahead = way * turned.x - Double3::right * turned.y;
        one.physics->SetLocationAndState({world.time.worldTime, &world.earth(), false, place * radius, ahead * speed},
                                         {}, {}, PhysicsLoadState::Unloaded);
    };
    put(rocket, 0, {1, 0});
    put(world.Launch("First orbit"), 30, {0, 1});  // a quarter ahead: they don't meet where the ways cross
    navigation.SetTarget(&rocket);
    LookAt(world.earth(), 200);
    // The ways cross on both sides of the Earth, and the angle has the opposite sign at the second
    // crossing.
    EXPECT_THAT(Canvas::VisibleTexts(), testing::IsSupersetOf({"30.0°", "-30.0°"}));
}

TEST_F(MapTest, WhereTextsMeetTheLessImportantOneFades) {
    LookAt(world.earth(), 200);
    MapTextDrawer& texts = *MapTextDrawer::main;
    // The texts are 50 units this side of the focus, which is 200 away, so 150 from the camera.
    const double unit = 150 * 0.588 / 506;  // of the canvas, as long as it is on the map at that distance
    const struct {
        const char* name;
        double apart;     // canvas units between the middles of both
        float own, seen;  // how visible the lower one is by itself, and beside the other
    } cases[] = {{"one on the other", 5, 1, 0},
                 {"close", 45, 1, 0.5f},
                 {"close and faint", 45, 0.1f, 0.1f},
                 {"apart", 90, 1, 1}};
    for (const auto& [name, apart, own, seen] : cases)
        for (const bool isLowerFirst : {true, false}) {
            SCOPED_TRACE(name);
            const Double3 place{0, 45, -50};
            texts.Reset();
            const auto drawLower = [&] { MapTextDrawer::DrawText("lower", {2}, Look::White(own), place, {}); };
            if (isLowerFirst) drawLower();
            MapTextDrawer::DrawText("higher", {4}, Look::White(1), place + Double3::up * (apart * unit), {});
            if (!isLowerFirst) drawLower();
            // Fading is settled here, when all texts of the frame are known; colours are read
            // after it.
            texts.CompleteDrawn();
            // The tolerance of 0.3 still tells the cases apart: 0.5 allows 0.2 to 0.8, which
            // neither a hidden nor a full text meets.
            for (const TextElement* text : texts.object().GetAllBelow<TextElement>())
                EXPECT_NEAR(text->colour.a, text->text == "lower" ? seen : 1, 0.3) << text->text;
        }
}

TEST_F(MapTest, ATextStandsOnTheOtherSideOfItsPointWhereARingIsInItsWay) {
    LookAt(world.earth(), 200);
    const Double3 place{0, 45, -50};
    const auto sideOfText = [&](bool hasRing) {
        MapTextDrawer& texts = *MapTextDrawer::main;
        texts.Reset();
        // The ring lies to the right of the point, which is the side the text asks for.
        if (hasRing) MapTextDrawer::KeepClear(place + Double3::right * 10, 30, false);
        MapTextDrawer::DrawText("30km", {2}, Look::White(1), place, Double3::right);
        texts.CompleteDrawn();
        const TextElement& text = *texts.object().GetAllBelow<TextElement>().front();
        // The text must have moved over at full strength, not faded out in place.
        EXPECT_EQ(text.colour.a, 1);
        // Positive where the middle of the text is to the right of its point, negative to the
        // left.
        return text.rect().WorldRect().centre().x - MapSpace::ToScreen(place)->x;
    };
    EXPECT_GT(sideOfText(false), 0);
    EXPECT_LT(sideOfText(true), 0);
}

TEST_F(MapTest, ATextIsReadWholeWhereItsPointIsNearTheEdgeOfTheScreen) {
    LookAt(world.earth(), 200);
    MapTextDrawer& texts = *MapTextDrawer::main;
    const Rect screen = texts.object().Get<RectTransform>()->WorldRect();
    // Moves the point to the right, one map unit at a time, until it is less than 20 pixels from
    // the edge. Words on its right would then stick out of the screen.
    Double3 place{0, 45, -50};
    while (MapSpace::ToScreen(place)->x < screen.right() - 20) place += Double3::right;
    texts.Reset();
    MapTextDrawer::DrawText("30km", {2}, Look::White(1), place, Double3::right);
    texts.CompleteDrawn();
    EXPECT_TRUE(screen.Encloses(texts.object().GetAllBelow<TextElement>().front()->rect().WorldRect()));
}

TEST_F(MapTest, HowNearAWayComesToItsTargetIsReadBesideTheBurnThatIsPulled) {
    LookAt(world.earth(), 200);
    const Double3 place{0, 45, -50};
    MapTextDrawer& texts = *MapTextDrawer::main;
    // Both texts stand in the space kept clear round the burn: the one of priority 3 has to vanish
    // there, the one of priority 5 stays fully visible.
    for (const auto& [priority, seen] : {std::pair(3, 0), std::pair(5, 1)}) {
        texts.Reset();
        MapTextDrawer::KeepClear(place, 240);
        MapTextDrawer::DrawText("12m", {priority}, Look::White(1), place, Double3::right);
        texts.CompleteDrawn();
        EXPECT_EQ(texts.object().GetAllBelow<TextElement>().front()->colour.a, seen) << priority;
    }
}

// From 4 km to the whole solar system away
TEST_F(MapTest, OrbitsAreRoundFromAnyDistance) {
    PutInOrbit({0, 0, -1});
    const Orbit orbit = rocket.GetTrajectory().orbits.front();
    for (const double distance : {0.4, 30.0, 3000.0, 12e6}) {
        SCOPED_TRACE(distance);
        LookAt(rocket, distance);
        const Double3 eye = camera().cam->transform().position();
        const auto [points, angles] = OrbitDrawer::GetOrbitPoints(orbit, 0, 2 * pi);
        ASSERT_EQ(points.size(), angles.size());
        // Few points and a small error are asked for together, so that adding points everywhere is
        // no way to pass the check below.
        EXPECT_LT(points.size(), 500);
        for (std::size_t i = 1; i < points.size(); ++i) {
            // A straight piece strays furthest from the curve near its middle, so that is where
            // both are compared. The error allowed grows with the distance to the eye: 0.03 units
            // at 30 units away, 3 at 3000.
            const Double3 exact = MapSpace::ToMapPosition_Pos(
                *orbit.planet, orbit.GetPositionAtTrueAnomaly((angles[i - 1] + angles[i]) / 2));
            const Double3 drawn = (points[i - 1] + points[i]) / 2;
            EXPECT_LT(Double3::Distance(exact, drawn), 0.001 * Double3::Distance(exact, eye));  // a pixel
        }
    }
}
