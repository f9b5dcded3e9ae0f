/*
 * Flies a rocket in a test world by scripted keys and taps, and checks what the HUD shows and what
 * the ship does. The fixture launches the rocket and lays the flight screen over it. Its helpers
 * change the script and then let the world run, since the interface notices a key only in a frame;
 * after that the tests read the visible texts or the state of the ship. Key bindings and the
 * stored stage hint outlive a test, so the former are put back after use and the latter is deleted
 * beforehand.
 */
#include "game/screens/flight/FlightUI.h"

#include <gmock/gmock.h>

#include "engine/canvas/Canvas.h"
#include "engine/canvas/ImageElement.h"
#include "engine/graphics/effects/Outline.h"
#include "engine/input/ScriptedInput.h"
#include "game/screens/flight/FlightInterface.h"
#include "game/screens/flight/cameras/UnderwaterEffect.h"
#include "game/screens/map/SelectionMenu.h"
#include "game/screens/map/burns/MapManeuvers.h"
#include "game/ships/cameras/InteriorView.h"
#include "game/ships/cameras/PostProcessPasses.h"
#include "game/ships/cameras/WorldCameras.h"
#include "game/ships/parts/crew/CrewModule.h"
#include "game/ships/parts/engines/EngineModule.h"
#include "game/ships/parts/fuel/ResourceModule.h"
#include "game/ships/parts/gear/ParachuteModule.h"
#include "game/ships/parts/menu/PartMenu.h"
#include "game/ships/parts/menu/PartPicker.h"
#include "game/ships/parts/menu/PartSelection.h"
#include "game/ships/players/DestroyReason.h"
#include "game/space/environment/WorldEnvironment.h"
#include "game/tools/core/files/StorageRoots.h"
#include "game/tools/settings/Settings.h"
#include "game/tools/ui/Make.h"
#include "game/tools/ui/MsgDrawer.h"
#include "game/tools/ui/screens/ScreenManager.h"
#include "tests/game/screens/flight/FlightScreen.h"
#include "tests/game/ships/HandBuilt.h"

namespace {
using testing::Contains;
using testing::HasSubstr;
using testing::Not;

// Takes capitals only and relies on key codes that follow the alphabet: 'C' gives Key::A + 2.
constexpr int Letter(char letter) { return Key::A + (letter - 'A'); }

// The orbit rocket on its pad, and the HUD over it.
class FlightUITest : public testing::Test {
protected:
    FlightUITest() {
        Frame::services.readInput = Input::Read;
        script.Resize(1800, 1000);
        // Whoever stages leaves this note in storage. If it stayed, the hint would count as known
        // in the next test.
        StorageRoots::DeleteNotification(stageHint, NotificationScope::Global);
        OpenFlightScreen(world, rocket);
    }

    // The 0.1 s after the release let the interface see the key go up, so that two presses in a
    // row count as two.
    void Hold(int key, double seconds) {
        script.SetKey(key, true);
        world.Fly(seconds);
        script.SetKey(key, false);
        world.Fly(0.1);
    }
    void Press(int key) { Hold(key, 0.05); }
    // The place is looked up at each tap, as widgets move. If nothing is found, ASSERT_TRUE leaves
    // only this helper, and the test that called it goes on.
    void Tap(const std::string& name) {
        const auto sight = Canvas::Find(name);
        ASSERT_TRUE(sight) << name;
        script.MoveMouse(sight->centre);
        Press(Key::MouseLeft);
    }
    // The back button's handler is called by hand while the key is still down, so that closing a
    // menu and the key's own action meet in one press.
    void PressToClose(int key) {
        script.SetKey(key, true);
        Frame::Run(0.02);
        GameManager::main->ui->OpenPauseMenuOnBackButton();
        script.SetKey(key, false);
        world.Fly(0.1);
    }
    void PutInOrbit() { PutInOrbit(world.earth(), 60000); }
    // Place and speed are at right angles, and sqrt(mass / radius) is the speed of a circular
    // orbit, so the height holds. The throttle goes off first, or the engines would change the
    // orbit.
    void PutInOrbit(Planet& planet, double height) {
        const double radius = planet.radius + height;
        rocket.throttle.throttleOn = false;
        rocket.physics->SwitchState(PhysicsLoadState::Unloaded);
        rocket.physics->SetLocationAndState(
            {0, &planet, false, {radius, 0, 0}, {0, 0, std::sqrt(planet.mass / radius)}}, {}, {},
            PhysicsLoadState::Loaded_Rails);
        world.Fly(0.5);
    }
    static constexpr const char* stageHint = "Game_Hint_Trigger_Stage";
    int stagesLeft() const { return int(rocket.staging->data.stages.size()); }

    // The order counts: members are made from top to bottom, and the rocket is launched from this
    // world. Both exist before the constructor lays the HUD over them.
    TestWorld world;
    ScriptedInput script;
    Rocket& rocket = world.Launch("First orbit");
};

TEST_F(FlightUITest, ReturnCountsFiveSecondsDownAndLaunches) {
    const int stages = stagesLeft();
    Press(Key::Return);
    EXPECT_THAT(Canvas::VisibleTexts(), Contains("Launch T - 5"));
    // The press itself took 0.15 s, so 4.85 s have gone by after this and the count of five is
    // still running. Three seconds more are well beyond its end.
    world.Fly(4.7);
    EXPECT_EQ(stagesLeft(), stages);
    world.Fly(3);
    EXPECT_EQ(stagesLeft(), stages - 1);
    EXPECT_GT(rocket.location->VerticalVelocity(), 5);
    // After the launch there is no more counting: the key fires the next stage at once.
    Press(Key::Return);
    EXPECT_EQ(stagesLeft(), stages - 2);
}

TEST_F(FlightUITest, ADesktopFliesEachRocketDirectlyUnlessItWasDocking) {
    using enum Control_Mode;
    for (const auto& [saved, flown] : {std::pair(Aircraft, Direct), {Docking, Docking}, {Rover, Direct}}) {
        // The mode is settled when somebody takes the ship. So it is left first, given the saved
        // mode and then taken again.
        PlayerController::SetPlayer(nullptr);
        rocket.inputs->control_Mode = saved;
        PlayerController::SetPlayer(&rocket);
        world.Fly(0.1);
        EXPECT_EQ(rocket.inputs->control_Mode, flown) << int(saved);
    }
}

TEST_F(FlightUITest, ASecondPressCutsTheCountdownShort) {
    const int stages = stagesLeft();
    Press(Key::Return);
    Press(Key::Return);
    EXPECT_EQ(stagesLeft(), stages - 1);
    // Six seconds outlast a count of five, so a countdown still running would fire another stage
    // here.
    world.Fly(6);
    EXPECT_EQ(stagesLeft(), stages - 1);
}

TEST_F(FlightUITest, WhoeverLeavesTheRocketCancelsItsCountdown) {
    const int stages = stagesLeft();
    Press(Key::Return);
    // No frame runs between leaving and coming back, so comparing the player from one frame to the
    // next would not notice it.
    PlayerController::SetPlayer(nullptr);
    PlayerController::SetPlayer(&rocket);
    world.Fly(6);
    EXPECT_EQ(stagesLeft(), stages);
}

// The key that began the flight would leave a capsule on the Moon without its way home.
TEST_F(FlightUITest, OnAnotherWorldTheStageKeyAsksBeforeAllEnginesStayBehind) {
    Planet& here = world.earth();
    const struct {
        const char* name;
        bool isHome, flies;
        std::size_t stages;
        bool asks;
    } cases[] = {{"only a capsule goes", false, false, 1, true},
                 {"another engine goes along", false, false, 2, false},
                 {"in flight", false, true, 1, false},
                 {"at home", true, false, 1, false}};
    for (const auto& [name, isHome, flies, stages, asks] : cases) {
        SCOPED_TRACE(name);
        // The case before may have made another planet the home, so this is put right before the
        // next launch.
        world.planetarium.originPlanet = &here;
        // The first round destroys the fixture's own ship too, so `rocket` must not be used from
        // here on. That is why `left` asks for the active rocket.
        for (Rocket* old : WorldSimulation::main->rockets())
            RocketAssembly::DestroyRocket(*old, DestroyReason::Intentional, Crew::GoesHome);
        Rocket& ship = world.Launch("First orbit");
        world.Fly(1);
        ship.throttle.throttleOn = false;
        // Only the first one or two stages are kept. As the ship counts as launched, the key
        // stages without a countdown.
        ship.staging->data.stages.resize(stages);
        ship.staging->hasLaunched = true;
        // Moves the ship 200 m straight away from the planet's centre, so that it no longer stands
        // on the ground.
        if (flies) ship.SetPosition(ship.Position() + WorldView::main->viewLocation.pos.normalized() * 200);
        world.Fly(0.1);
        // With the root planet as home, the ground under the ship is a foreign world, though
        // nothing has moved.
        if (!isHome) world.planetarium.originPlanet = world.planetarium.rootPlanet;
        const auto left = [] { return PlayerController::ActiveRocket()->staging->data.stages.size(); };
        if (asks) {
            // The first question is forgotten after 6 s, so the second press asks again. The third
            // follows at once and counts as a double tap. Only the press after the last pause, 1 s
            // long, is taken as an answer, and that one fires the stage below.
            for (const double pause : {6., 0., 1.}) {  // forgotten, a double tap, read
                Press(Key::Return);
                EXPECT_EQ(left(), stages);
                EXPECT_THAT(Canvas::VisibleTexts(), Contains(HasSubstr("leaves your engines behind")));
                world.Fly(pause);
            }
        }
        Press(Key::Return);
        EXPECT_EQ(left(), stages - 1);
    }
    world.planetarium.originPlanet = &here;
}

TEST_F(FlightUITest, TheStageButtonIsExplainedUntilItWasUsed) {
    const auto explained = Contains("Press to fire the next stage");
    // The hint waits for somebody who hesitates: it is absent after about 4 s and there after
    // about 6.
    world.Fly(4);
    EXPECT_THAT(Canvas::VisibleTexts(), Not(explained));
    world.Fly(2);
    EXPECT_THAT(Canvas::VisibleTexts(), explained);
    rocket.hasControl = false;
    world.Fly(0.1);
    EXPECT_THAT(Canvas::VisibleTexts(), Not(explained)) << "nobody can press it";
    rocket.hasControl = true;
    world.Fly(0.1);
    Press(Key::Return);
    EXPECT_THAT(Canvas::VisibleTexts(), Not(explained));
    // The use is noted under the same name that the fixture deletes.
    EXPECT_TRUE(StorageRoots::NotificationExists(stageHint, NotificationScope::Global));
}

TEST_F(FlightUITest, WhatIsPressedWhileTheGroundLoadsIsObeyedAfterwards) {
    const auto countsDown = Contains("Launch T - 5");
    WorldEnvironment& environment = world.scene.Add("Environment").Add<WorldEnvironment>();
    GameManager::main->worldEnvironment = environment;
    environment.isInstantLoading = true;
    Press(Key::Return);  // in the frame in which the loading begins: it was meant for what led here
    for (const char letter : {'X', 'Z', 'X'}) Press(Letter(letter));
    // None of the keys has acted yet, or the X would have cut the throttle.
    EXPECT_GT(rocket.throttle.throttlePercent, 0);
    environment.isInstantLoading = false;
    world.Fly(0.1);
    EXPECT_EQ(rocket.throttle.throttlePercent, 0) << "the last word counts";
    EXPECT_THAT(Canvas::VisibleTexts(), Not(countsDown));

    // This time a frame of loading passes before the first press, so unlike the one above it is
    // meant for the flight.
    environment.isInstantLoading = true;
    world.Fly(0.1);
    // If both presses were obeyed, the second would cut the countdown short and no text would be
    // left to see.
    Press(Key::Return);
    Press(Key::Return);
    environment.isInstantLoading = false;
    world.Fly(0.1);
    EXPECT_THAT(Canvas::VisibleTexts(), countsDown) << "pressed again in impatience: once is meant";
}

TEST_F(FlightUITest, KeysSetTheThrottle) {
    // Each step goes on from the last: X gives 0, half a second of Shift 0.5, a quarter of a
    // second of Control 0.25, and Z full throttle. A held key thus moves it through its whole
    // range in about a second.
    const struct {
        int key;
        double seconds;
        float throttle;
    } steps[] = {
        {Letter('X'), 0.05, 0}, {Key::LeftShift, 0.5, 0.5f}, {Key::LeftControl, 0.25, 0.25f}, {Letter('Z'), 0.05, 1}};
    for (const auto& [key, seconds, throttle] : steps) {
        Hold(key, seconds);
        EXPECT_NEAR(rocket.throttle.throttlePercent, throttle, 0.04f) << Key::Name(key);
    }
    EXPECT_THAT(Canvas::VisibleTexts(), Contains("100%"));
}

TEST_F(FlightUITest, WhoeverAsksForThrustIsToldThatTheIgnitionIsOff) {
    // All steps share one ship. The first Space turns the ignition off, so both the throttle key
    // and the staging after it must tell of that, until the last Space turns it on again.
    const struct {
        std::vector<int> keys;
        const char* told;
    } steps[] = {{{Key::Space}, "Ignition: Off"},
                 {{Letter('Z')}, "Ignition: Off"},
                 {{Key::Return, Key::Return}, "Ignition: Off"},
                 {{Key::Space}, "Ignition: On"}};
    for (const auto& [keys, told] : steps) {
        SCOPED_TRACE(Key::Name(keys.front()));
        // Otherwise the message of the step before could pass for the new one.
        MsgDrawer::Hide();
        for (const int key : keys) Press(key);
        EXPECT_THAT(Canvas::VisibleTexts(), Contains(told));
        world.Fly(1);
    }
}

TEST_F(FlightUITest, ReboundKeysLetGoOfTheOldOnes) {
    const KeybindingSettings before = Settings::keyboardBindings();
    KeybindingSettings keys = before;
    // The first of the two bindings cuts the throttle. X did so until now, and must have no effect
    // once K has taken its place.
    keys.minMaxThrottle[0] = KeyBinding::FromKey(Letter('K'));
    Settings::Use(keys, Settings::controllerBindings());
    Press(Letter('X'));
    EXPECT_GT(rocket.throttle.throttlePercent, 0);
    Press(Letter('K'));
    EXPECT_EQ(rocket.throttle.throttlePercent, 0);
    // The settings are shared by all tests of the run.
    Settings::Use(before, Settings::controllerBindings());
}

TEST_F(FlightUITest, AKeyThatAnswersAMenuDoesNothingElse) {
    const int stages = stagesLeft();
    Tap("pause");
    // Two screens are the flight and the menu above it. Back at one, Return has answered the menu.
    ASSERT_EQ(ScreenManager::main->StackCount(), 2);
    Press(Key::Right);  // chooses "Resume"
    Press(Key::Return);
    EXPECT_EQ(ScreenManager::main->StackCount(), 1);
    // Had the same Return begun a countdown as well, it would be over by now and a stage gone.
    world.Fly(6);
    EXPECT_EQ(stagesLeft(), stages);
    EXPECT_FALSE(rocket.staging->hasLaunched);
}

TEST_F(FlightUITest, KeysSteer) {
    const struct {
        char key;
        Vector3 stickAndRoll;
    } cases[] = {{'W', {0, 1, 0}}, {'S', {0, -1, 0}}, {'A', {-1, 0, 0}},
                 {'D', {1, 0, 0}}, {'Q', {0, 0, -1}}, {'E', {0, 0, 1}}};
    // Stick and roll are compared as one vector, so a key that also moves a wrong axis fails too.
    const auto asked = [&] {
        const PlayerInputs::Direct& axis = rocket.inputs->inputAxis_Direct;
        return Vector3(axis.stick, axis.roll);
    };
    for (const auto& [key, stickAndRoll] : cases) {
        script.SetKey(Letter(key), true);
        world.Fly(0.05);
        EXPECT_EQ(asked(), stickAndRoll) << key;
        script.SetKey(Letter(key), false);
        world.Fly(0.05);
        EXPECT_EQ(asked(), Vector3(0)) << key;
    }
}

TEST_F(FlightUITest, TriggersThatZoomDontSteer) {
    // The axis asks for full roll throughout; only the button held in the second round may silence
    // it. When docking, the same axis lifts the ship instead of rolling it.
    script.SetAxis("Roll", 1);
    for (const bool zooms : {false, true}) {
        script.SetKey(Key::Gamepad0 + 6, zooms);
        world.Fly(0.05);
        EXPECT_EQ(rocket.inputs->inputAxis_Direct.roll, zooms ? 0 : 1);
        EXPECT_EQ(rocket.inputs->inputAxis_Docking.shift.y, zooms ? 0 : 1);
        EXPECT_EQ(rocket.inputs->inputAxis_Docking.roll, 0) << "a ship that rolls doesn't rise";
    }
}

TEST_F(FlightUITest, KeysThatDockDoNothingElse) {
    rocket.inputs->control_Mode = Control_Mode::Docking;
    // Stages, ignition and throttle are compared together, so that a key can't slip through by
    // changing another of them than expected.
    const auto state = [&] {
        return std::tuple(stagesLeft(), bool(rocket.throttle.throttleOn), float(rocket.throttle.throttlePercent));
    };
    const auto before = state();
    const int third = Key::Gamepad0 + 3;
    for (const int key : {int(Key::Space), int(Key::LeftShift), int(Key::LeftControl), third, third}) {
        Hold(key, 0.2);
        EXPECT_EQ(state(), before) << Key::Name(key);
    }
}

// As on the Moon, where its reaction wheels could throw it over.
TEST_F(FlightUITest, ARoverOnItsWheelsIsNotTurnedByItsStick) {
    HandBuilt save("Plate");
    save.Add("Capsule", {0, 0.125f, 0}, {});
    for (const int side : {-1, 1})
        for (const int end : {-1, 1})
            save.Add("Wheel", {0.9f * end, 0.06f, 1.25f * side}, {}, {0, -90.f * side, 0}).d = {
                {"motorOn", "True"},
                {"steerOn", "True"},
                {"inverseMotor", side > 0 ? "True" : "False"},
                {"inverseSteer", end > 0 ? "False" : "True"}};
    RocketAssembly::DestroyRocket(rocket, DestroyReason::Intentional, Crew::Dies);
    // With the radius unchanged, gravity on the ground shrinks with the mass, here to about a
    // sixth.
    world.earth().mass *= 1.62 / 9.8;
    Rocket& rover = world.Launch(save);
    world.Fly(3);
    double fastest = 0, steepest = 0;
    for (const char key : {'W', 'D', 'W', 'A', 'S'}) {
        script.SetKey(Letter(key), true);
        // The condition is never met, so this flies the full 4 s. It serves to look at speed and
        // tilt on the way, as a short leap would be missed at the end.
        world.FlyUntil(
            [&] {
                fastest = std::max(fastest, rover.location->vel.magnitude());
                steepest = std::max(steepest, AngleBetween(rover.rb->transform().up(), rover.location->pos));
                return false;
            },
            4);
        script.SetKey(Letter(key), false);
    }
    // The speed matters as much as the tilt: a rover that never moved would stay upright as well.
    EXPECT_GT(fastest, 3);
    EXPECT_LT(steepest, 10);
}

TEST_F(FlightUITest, ThePauseMenuStopsTimeAndKeys) {
    Tap("pause");
    const double before = TimewarpManager::main->worldTime;
    // X would cut the throttle if the key got through the menu.
    Hold(Letter('X'), 1);
    EXPECT_EQ(TimewarpManager::main->worldTime, before);
    EXPECT_GT(rocket.throttle.throttlePercent, 0);
    Tap("Resume");
    world.Fly(1);
    EXPECT_GT(TimewarpManager::main->worldTime, before + 0.9);
}

TEST_F(FlightUITest, EscapeClosesWhatIsOpenBeforeItPauses) {
    const auto paused = Contains("Resume");
    // A part's menu and a selected planet are open at once. One press must close both without
    // pausing; only the next, which finds nothing open, brings the menu.
    PartSelection& selection = *PartSelection::main;
    selection.Toggle(rocket.jointGroup.parts.front(), false);
    SelectionMenu::selected_World = Ref<ISelectable>(world.earth());
    PressToClose(Key::Escape);
    EXPECT_FALSE(selection.selectedPart);
    EXPECT_FALSE(SelectionMenu::selected_World.Value());
    EXPECT_THAT(Canvas::VisibleTexts(), Not(paused));
    PressToClose(Key::Escape);
    EXPECT_THAT(Canvas::VisibleTexts(), paused);
}

TEST_F(FlightUITest, AGamepadsButtonClosesAMenuBeforeItLightsTheEngine) {
    rocket.throttle.throttleOn = false;
    PartSelection::main->Toggle(rocket.jointGroup.parts.front(), false);
    // The first press finds a part's menu and merely closes it. The second finds none and turns
    // the ignition on. Neither may open another screen.
    for (const bool lights : {false, true}) {
        PressToClose(Key::Gamepad0 + 1);
        EXPECT_FALSE(PartSelection::main->selectedPart);
        EXPECT_EQ(rocket.throttle.throttleOn, lights);
        EXPECT_EQ(ScreenManager::main->StackCount(), 1);
    }
}

TEST_F(FlightUITest, WhatCannotBeDoneNowSaysWhy) {
    Tap("prograde");
    EXPECT_THAT(Canvas::VisibleTexts(), Contains("Cannot lock SAS direction while stationary"));
    // The first press begins the countdown and the second cuts it short, so the ship is on its way
    // when time is to run faster.
    Press(Key::Return);
    Press(Key::Return);
    for (int i = 0; i < 3; ++i) Tap("warp-faster");
    EXPECT_THAT(Canvas::VisibleTexts(), Contains(HasSubstr("Cannot timewarp faster than 3x")));
    EXPECT_THAT(Canvas::VisibleTexts(), Contains("3x"));
}

TEST_F(FlightUITest, ThrustersThatCannotPushSayWhy) {
    RocketAssembly::DestroyRocket(rocket, DestroyReason::Intentional, Crew::Dies);  // two on one pad push each other
    Rocket& ship = world.Launch("Station visitor");
    // A trace of fuel is left, so that the first refusal is about the switch and not the tank. The
    // second of thrust further down uses it up.
    for (ResourceModule* tank : ship.GetModules<ResourceModule>())
        if (tank->resourceType == ResourceType::RCS_Fuel) tank->SetResourcePercent(1e-3f);
    ship.inputs->control_Mode = Control_Mode::Docking;
    Press(Letter('D'));
    EXPECT_THAT(Canvas::VisibleTexts(), Contains("RCS off"));
    Press(Letter('R'));
    EXPECT_THAT(Canvas::VisibleTexts(), Not(Contains(HasSubstr("RCS fuel"))));
    Hold(Letter('D'), 1);
    EXPECT_THAT(Canvas::VisibleTexts(), Contains("RCS fuel: 0%"));
}

TEST_F(FlightUITest, TheStagesTellWhereAParachuteFindsNoAir) {
    // The warning is recognised by number: an icon with more images below it than in air carries
    // the mark.
    const auto marks = [] { return Canvas::Find("Stage Parachute")->element->GetAllBelow<ImageElement>().size(); };
    world.earth().hasAtmosphere = true;
    rocket.staging->data.stages.resize(1);
    world.Fly(0.1);
    const std::size_t inAir = marks();
    PutInOrbit(*world.planetarium.rootPlanet, 1e9);
    EXPECT_GT(marks(), inAir);
    PutInOrbit();
    EXPECT_EQ(marks(), inAir);
}

TEST_F(FlightUITest, APartIsLetGoOfWhenItIsLost) {
    PartSelection& selection = *PartSelection::main;
    Part &first = *rocket.jointGroup.parts.front(), &last = *rocket.jointGroup.parts.back();
    selection.Toggle(&last, false);
    EXPECT_TRUE(selection.partMenu->IsOpen());
    // The selection must end in two ways: here with the part itself, and below with the player,
    // when the part lives on and has to lose its highlight too.
    last.DestroyPart(DestroyReason::Intentional, {.playEffect = false});
    EXPECT_FALSE(selection.partMenu->IsOpen());
    selection.Toggle(&first, false);
    PlayerController::SetPlayer(nullptr);
    EXPECT_FALSE(selection.partMenu->IsOpen());
    EXPECT_EQ(first.SelectionLevel(), 0);
}

TEST_F(FlightUITest, WhoseCrewDiedIsToldSoAlsoWhenAWreckIsLeft) {
    Part& cabin = *rocket.jointGroup.parts.front();
    cabin.object().Get<CrewModule>()->seats.front().SetAstronaut("Amara", 1);
    // Only the cabin goes. The rest of the rocket remains the player's, so the death can't be told
    // by the loss of the ship.
    cabin.DestroyPart(DestroyReason::TerrainCollision, {.playEffect = false});
    world.Fly(3.5);
    EXPECT_TRUE(PlayerController::ActivePlayer());
    EXPECT_THAT(Canvas::VisibleTexts(), Contains("An astronaut has died."));
}

TEST_F(FlightUITest, CabinsAreCutOpenOnlyWhileSomebodyMoves) {
    CrewModule& cabin = *rocket.jointGroup.parts.front()->object().Get<CrewModule>();
    cabin.seats.front().SetAstronaut("Amara", 1);
    cabin.OpenMoveCrewMenu();
    EXPECT_TRUE(InteriorView::interiorView);
    // The cabins close with the pick, although nobody was moved.
    PartPicker::Close();
    EXPECT_FALSE(InteriorView::interiorView);
}

TEST_F(FlightUITest, APickEndsOnceWhateverEndsIt) {
    Part& seat = *rocket.jointGroup.parts.front();
    int ends = 0;
    std::vector<Part*> picked;
    // The callbacks refer to locals of this test, so no pick may outlive it. Leaving the ship ends
    // the last one.
    const auto start = [&] {
        PartPicker::StartPicking({.title = "Choose a seat",
                                  .candidates = {&seat},
                                  .onPick = [&](Part* part) { picked.push_back(part); },
                                  .onEnd = [&] { ++ends; }});
        world.Fly(0.05);
    };
    start();
    EXPECT_THAT(Canvas::VisibleTexts(), Contains("Choose a seat"));
    // While a pick is running, choosing a candidate reports it and doesn't end the pick: "Cancel"
    // is still there to be tapped.
    PartSelection::main->Toggle(&seat, false);
    EXPECT_EQ(picked, std::vector{&seat});
    Tap("Cancel");
    EXPECT_EQ(ends, 1);
    // The count goes from 1 after the cancel to 2 when the second start replaces the first, and to
    // 3 when the player leaves. An end told twice would show up in it.
    start();
    start();
    EXPECT_EQ(ends, 2) << "the second pick ends the first";
    PlayerController::SetPlayer(nullptr);
    EXPECT_EQ(ends, 3);
    EXPECT_FALSE(PartSelection::main->partMenu->IsOpen());
    EXPECT_FALSE(seat.EnsureOutlineExists().IsEnabled());
}

TEST_F(FlightUITest, TheDirectionThatIsHeldIsInTheMiddleOfTheNavball) {
    PutInOrbit();
    const std::pair<StabilizationMode, const char*> cases[] = {{StabilizationMode::Prograde, "Mark prograde"},
                                                               {StabilizationMode::Normal, "Mark normal"},
                                                               {StabilizationMode::AntiRadial, "Mark radial-out"}};
    for (const auto& [mode, name] : cases) {
        const SceneObject& mark = *world.scene.Find(name);
        // The interface is updated first, so that the mark stands where the present attitude puts
        // it. A hidden mark doesn't count, wherever it is.
        const auto isInTheMiddle = [&] {
            GameManager::main->ui->RunUpdate();
            return mark.activeSelf() && glm::length(mark.Get<RectTransform>()->anchoredPosition()) < 3;
        };
        // If the mark were there already, turning to it would prove nothing.
        EXPECT_FALSE(isInTheMiddle()) << name;
        rocket.inputs->sas_Mode = mode;
        EXPECT_TRUE(world.FlyUntil(isInTheMiddle, 90)) << name;
        // Five seconds more tell a direction that is held from one the ship merely swings through.
        world.Fly(5);
        EXPECT_TRUE(isInTheMiddle()) << name;
    }
}

TEST_F(FlightUITest, APlannedBurnIsFlownAndFinished) {
    PutInOrbit();
    const double time = TimewarpManager::WorldTime() + 90;
    // The reference is good only until the burn is confirmed, which removes the node. `left` and
    // `isAimed` must not be called after that.
    const ManeuverNode& node = rocket.maneuvers.InsertNode(*rocket.GetTrajectory().GetOrbit(time), time, nullptr);
    rocket.maneuvers.maneuvers.front()->SetLocalDeltaV({.prograde = 20});
    rocket.inputs->sas_Mode = StabilizationMode::Maneuver;
    const auto left = [&] { return double(glm::length(node.cachedBurn.remainingDeltaV)); };
    const auto isAimed = [&] {
        return AngleBetween(rocket.GetControlTransform()->transform.up(), Double3(node.cachedBurn.remainingDeltaV)) < 1;
    };
    EXPECT_TRUE(world.FlyUntil(isAimed, 90));
    // A second before the burn nothing has been spent, so the whole 20 m/s must still be shown.
    world.FlyUntil([&] { return TimewarpManager::WorldTime() > time - 1; }, 60);
    EXPECT_THAT(Canvas::VisibleTexts(), Contains("20.0m/s DeltaV"));
    // A second burn, 900 s after the first, shows that confirming removes the one just flown and
    // not simply the front of the list.
    ManeuverNode& later = rocket.maneuvers.InsertNode(*rocket.GetTrajectory().GetOrbit(time), time + 900, nullptr);

    EngineModule& engine = *rocket.GetModules<EngineModule>().front();
    engine.SetEngineOn(true);
    rocket.throttle.throttlePercent = 0.5f;
    rocket.throttle.throttleOn = true;
    EXPECT_TRUE(world.FlyUntil([&] { return left() < 0.5; }, 20)) << left();
    rocket.throttle.throttleOn = false;
    world.Fly(0.1);
    Tap("confirm");
    MapManeuvers::RunUpdate();
    ASSERT_EQ(rocket.maneuvers.maneuvers.size(), 1u);
    EXPECT_EQ(rocket.maneuvers.maneuvers.front().get(), &later) << "though it comes first in the list";
    // Without any burn there is nothing left to aim at, so the SAS must fall back from following
    // it to holding still.
    rocket.maneuvers.RemoveNode(later);
    world.Fly(0.1);
    EXPECT_EQ(rocket.inputs->sas_Mode, StabilizationMode::Stabilize);
    EXPECT_THAT(Canvas::VisibleTexts(), Not(Contains(HasSubstr("DeltaV"))));
}

TEST_F(FlightUITest, TheCameraStepsBackOnceForEachCanopy) {
    WorldCameras& cameras = WorldCameras::AddTo(world.scene);
    GameCamera& camera = *cameras.worldCamera;
    FlightInterface& readouts = *GameManager::main->ui->object().GetAllBelow<FlightInterface>().front();
    // Runs only the late frames of the readouts, one for each frameStep, so the camera moves while
    // the ship stays as it is. The cameras are lent to the manager just for that time.
    const auto look = [&](double seconds) {  // without the rest of a picture
        GameManager::main->cameras = cameras;
        for (double spent = 0; spent < seconds; spent += Clock::frameStep) readouts.OnLateFrame();
        GameManager::main->cameras = nullptr;
    };
    rocket.location->vel = {0, 0, 30};
    camera.distance = 20;
    look(1);
    EXPECT_EQ(camera.distance, 20);
    // Each round opens the parachute one step further. The camera must go from 20 to beyond 50,
    // and then from the 30 set below to beyond 80.
    for (const double least : {50, 80}) {
        rocket.GetModules<ParachuteModule>().front()->DeployNext();
        look(4);
        EXPECT_GT(camera.distance, least);
        EXPECT_LT(camera.targetFramingCenter.y, 0.45);
        camera.distance = 30;  // whoever comes nearer stays there
        look(1);
        EXPECT_EQ(camera.distance, 30);
    }
}

TEST(Underwater, ThePictureIsColouredBelowTheDrawnSeaAndRightAboveIt) {
    TestWorld world;
    world.earth().hasOceans = true;
    SceneObject& eye = world.scene.Add("Eye");
    PostProcessPasses& passes = eye.Add<PostProcessPasses>();
    eye.Add<UnderwaterEffect>().postProcess = passes;
    // The drawn sea reaches above the planet's radius: at 1.2 m the eye is still under it, at 2 m
    // no longer. The 1.5 below merely parts these two.
    for (const double height : {0.5, -3.0, 1.2, 2.0}) {
        eye.transform.SetPosition(WorldView::FromPlanet_Pos({0, 0, -world.earth().radius - height}));
        world.Fly(0.05);
        // The comparison gives 1 or 0, which is also the number of passes expected.
        EXPECT_EQ(passes.passes().size(), height < 1.5) << height << " m";
        EXPECT_EQ(passes.IsEnabled(), height < 1.5);
    }
}
}
