// A world that fills as those of players do: ready-made rockets go to orbit, Moon and Mars, dock and part, people step
// out and climb in, and in between their player saves, loads and looks after another ship. After each deed the books
// are compared: whatever nobody touched is as it was.
//
//   SmallWorld(7).Live();   // in the same order each time
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <random>

#include "engine/input/ScriptedInput.h"
#include "tests/game/screens/flight/Books.h"
#include "tests/game/screens/flight/FlownGame.h"

class DockingPort;
class Player;
class Rocket;
struct BuildSave;
struct TeleportTarget;

class SmallWorld {
public:
    explicit SmallWorld(unsigned seed);
    ~SmallWorld();
    void Live();  // each deed at least once; it ends early when the books don't agree

private:
    // Who had a share in a deed, by name; none: there is nobody to do it now
    using Touched = std::optional<std::set<std::string>>;
    struct Deed {
        const char* name;
        std::function<Touched(SmallWorld&)> act;
        const char* before = nullptr;  // the deed that somebody has to do first when there is nobody
    };
    static const std::vector<Deed> opening, deeds;  // SmallWorldDeeds.cpp tells them all
    Touched LaunchToOrbit();
    Touched LaunchTo(const std::string& planet);  // to the ground
    Touched Dock();
    Touched Undock();
    Touched WalkInSpace();
    Touched WalkOn(const std::string& planet);
    Touched ClimbIn();
    Touched LiftOff();
    Touched LeaveTheMoon();
    Touched LeaveInTheAir();
    Touched DropAStageLate();
    Touched GiveUpAClimb();
    Touched ComeHomeSideBySide();
    Touched LaunchAfterATeleport();
    Touched SwitchShips();
    Touched LetTimePass();
    Touched Quicksave();
    Touched LoadQuicksave();
    Touched RevertHalfAMinute();
    Touched VisitTheSpaceCentre();
    Touched RevertALaunch();

    bool Do(const Deed& deed);  // false: the books don't agree
    std::set<std::string> done;

    // What they are made of
    std::set<std::string> Launch(const std::vector<BuildSave>& builds, bool (*isReady)(const Rocket&));
    void LaunchFromTheBay(const BuildSave& build);
    std::set<std::string> LeaveThePad(bool (*isReady)(const Rocket&));
    bool Climb(const BuildSave& build, double height);  // false: it breaks
    void Fly(double seconds);
    bool FlyUntil(const std::function<bool()>& done, double seconds);
    void WaitForTheGround();
    void WaitFor(SceneType scene);
    void Hold(int key, double seconds);
    static void Press(SceneObject& menu, const std::string& what);
    void SwitchTo(Player& player);
    Rocket* StepOut(std::vector<Rocket*> ships);  // returns the one that somebody has left; none: nobody may
    bool Board(Rocket& ship);
    void Teleport(const TeleportTarget& target);
    void GoToOrbit(const std::string& planet);  // on a way of its own
    void Land(const std::string& planet);       // beside the others there
    void DropStages(bool (*isReady)(const Rocket&));
    void ClearDebris();
    std::vector<Rocket*> Ships(const std::function<bool(Rocket&)>& which) const;
    template <class T> T Any(const std::vector<T>& among) { return among[random() % among.size()]; }

    bool BooksAgree(const std::set<std::string>& touched);  // and begins new ones
    std::unique_ptr<const Books> books, quicksave;

    std::mt19937 random;
    std::string story;  // until now
    Game game;
    ScriptedInput keys;
    int places = 0;  // that ships have taken, on the ground and in orbit
};
