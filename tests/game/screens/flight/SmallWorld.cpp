/*
 * Does deeds in shuffled order in the running game and compares the books after each. Live takes
 * the first books and goes through both lists; Do carries out one deed, has the deed it depends on
 * done first when there is nobody for it, and hands the touched names to BooksAgree, whose new
 * books are the measure for the next deed. The other methods are the moves that deeds are made of,
 * and they work on whichever player is active at the time. The counter `places` runs through all
 * of them, so that no two ships get the same spot.
 */
#include "tests/game/screens/flight/SmallWorld.h"

#include <algorithm>
#include <ranges>

#include <gtest/gtest.h>

#include "engine/animation/Animator.h"
#include "engine/canvas/TextElement.h"
#include "engine/physics/Collider.h"
#include "game/screens/flight/GameManager.h"
#include "game/screens/map/FlightTrackerMenu.h"
#include "game/ships/astronauts/AstronautManager.h"
#include "game/ships/players/WorldSimulation.h"
#include "game/ships/rockets/Rocket.h"
#include "game/ships/rockets/RocketStaging.h"
#include "game/ships/saves/GameSave.h"
#include "game/space/environment/WorldEnvironment.h"
#include "game/space/planets/Planetarium.h"
#include "game/space/planning/TeleportTarget.h"
#include "game/space/time/TimewarpManager.h"
#include "game/space/world/ObjectPhysics.h"
#include "game/tools/core/files/StorageRoots.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/screens/MenuScreen.h"
#include "game/tools/ui/screens/ScreenManager.h"
#include "game/tools/ui/widgets/UIButton.h"

namespace {
constexpr int recruits = 40;

// Even ground for a row of ships: where it begins, and the degrees of longitude from one to the next
struct Base {
    std::string planet;
    double latitude, longitude, step;
};
const Base bases[] = {{"Earth", 9.47, 36.1, 0.0108}, {"Moon", -1.42, 34.7, 0.0393}, {"Mars", -4.72, 32.6, 0.0203}};

// From the middle of a ship to its feet
double ReachBelow(const Rocket& ship, const Double3& up) {
    // Seen from 1000 below, the closest point of a collider is about its lowest one. The farthest
    // of these along `up` counts; without a running collider the reach is 0.
    const Double3 middle = ship.rb->centreOfMass();
    double reach = 0;
    for (const Collider* collider : ship.GetModules<Collider>())
        if (collider->IsRunning())
            reach = std::max(reach, Double3::Dot(middle - collider->ClosestPoint(middle - up * 1000), up));
    return reach;
}
}

// The member `game` has loaded the flight scene before this body runs, so AstronautManager::main
// can take the recruits.
SmallWorld::SmallWorld(unsigned seed) : random(seed) {
    Animator::Start();
    Frame::services.readInput = Input::Read;
    for (int i = 0; i < recruits; ++i)
        AstronautManager::main->CreateAstronaut({.astronautName = "Recruit " + std::to_string(i), .alive = true});
}

SmallWorld::~SmallWorld() { StorageRoots::GetSavingFolder().DeleteFolder(); }

// First there has to be something to play with.
void SmallWorld::Live() {
    books = std::make_unique<Books>(GameSave::Create());
    // The lists are copied because shuffling changes them. A deed already done for the sake of
    // another is passed over.
    for (std::vector<Deed> waiting : {opening, deeds}) {
        std::ranges::shuffle(waiting, random);
        for (const Deed& deed : waiting)
            if (!done.contains(deed.name) && !Do(deed)) return;
    }
}

// False means only that the books disagree or that nobody could be found. With a walk on Mars and
// nobody there, the landing on Mars is done and the walk tried again; after five such rounds, six
// tries in all, it gives up.
bool SmallWorld::Do(const Deed& deed) {
    Touched touched = deed.act(*this);
    for (int tries = 0; !touched; touched = deed.act(*this)) {
        if (!deed.before || ++tries > 5)
            return ADD_FAILURE() << "nobody can do " << deed.name << " after: " << story, false;
        for (const std::vector<Deed>& some : {opening, deeds})
            for (const Deed& one : some)
                if (one.name == std::string_view(deed.before) && !Do(one)) return false;
    }
    done.insert(deed.name);
    story += (story.empty() ? "" : ", ") + std::string(deed.name);
    Fly(1);
    return BooksAgree(*touched);
}

bool SmallWorld::BooksAgree(const std::set<std::string>& touched) {
    auto now = std::make_unique<Books>(GameSave::Create());
    const std::vector<std::string> changes = now->ChangesSince(*books, touched);
    EXPECT_EQ(changes, std::vector<std::string>()) << "after: " << story;
    // The new books take over even when they differ, so one disagreement isn't reported again
    // after the next deed.
    books = std::move(now);
    return changes.empty();
}

void SmallWorld::Fly(double seconds) {
    FlyUntil([] { return false; }, seconds);
}

// `done` is asked before each frame and once more at the end, so success in the very last frame
// still counts.
bool SmallWorld::FlyUntil(const std::function<bool()>& done, double seconds) {
    for (double flown = 0; flown < seconds && !done(); flown += 1 / 60.0) Frame::Run(1 / 60.0), Tasks::FinishWork();
    return done();
}

void SmallWorld::WaitForTheGround() {
    // A load needs a few frames to begin; asked at once, IsLoading might still say no.
    Fly(0.1);
    FlyUntil([] { return !WorldEnvironment::IsLoading(); }, 60);
    Fly(0.5);  // who comes into view becomes a body
}

// Also what is scrolled out of view. From within: what lies around a button takes presses, too.
void SmallWorld::Press(SceneObject& menu, const std::string& what) {
    for (UIButton* button : menu.GetAllBelow<UIButton>() | std::views::reverse) {
        const TextElement* text = button->object().GetBelow<TextElement>();
        // A button is known by its exact object name or by the end of its text, so a label may
        // have something in front.
        if (button->object().name != what && !(text && text->text.ends_with(what))) continue;
        button->OnSubmit();
        return Frame::Run(1 / 60.0);
    }
    throw std::runtime_error("there is no button \"" + what + "\"");
}

void SmallWorld::WaitFor(SceneType scene) {
    EXPECT_TRUE(FlyUntil([&] { return SceneLoader::CurrentScene() == scene && !SceneLoader::main->isLoading; }, 60));
    WaitForTheGround();
}

void SmallWorld::Hold(int key, double seconds) {
    keys.SetKey(key, true);
    Fly(seconds);
    keys.SetKey(key, false);
    Fly(0.2);
}

void SmallWorld::SwitchTo(Player& player) {
    // The menu goes by name, so ships need names that differ; LeaveThePad sees to that.
    if (player.IsPlayer()) return;
    FlightTrackerMenu::main->Open();
    Press(FlightTrackerMenu::main->object(), "Switch to " + player.GetCustomOrDisplayName());
    WaitForTheGround();
}

void SmallWorld::ClearDebris() {
    FlightTrackerMenu::main->Open();
    Press(FlightTrackerMenu::main->object(), Loc::Clear_All_Debri());
    SceneObject& question = ScreenManager::main->currentScreen->object();
    // With no debris the tracker itself is still the current screen, and there is no question to
    // answer.
    if (&question != &FlightTrackerMenu::main->object()) Press(question, Loc::Remove());  // there is some
    FlightTrackerMenu::main->Close(CloseMode::Stack);
    Fly(0.1);
}

void SmallWorld::Teleport(const TeleportTarget& target) {
    // The target is captured by value, since this may run after Teleport's caller has gone on. The
    // reach is measured along the ship's present up, before it is turned upright.
    const auto arrive = [target] {
        Rocket& ship = *PlayerController::ActiveRocket();
        const Double3 top = ship.GetControlTransform()->transform.up(), up = target.SurfaceDirection();
        const Rotation upright = FromTo(top, up) * ship.rb->transform().rotation();
        ship.physics->stationaryData = StationaryData::New();
        ship.physics->SetLocationAndState(target.GetLocation(TimewarpManager::WorldTime(), ReachBelow(ship, top)),
                                          ToEuler(upright), {}, PhysicsLoadState::Unloaded);
    };
    const Location there = target.GetLocation(TimewarpManager::WorldTime(), 0);
    GameManager::main->worldEnvironment->InstantLoadTerrain(there.GetSolarSystemPosition(), arrive);
    WaitForTheGround();
}

void SmallWorld::GoToOrbit(const std::string& planet) {
    // The first place gives 50, the second 60: each ship has an orbit of its own.
    Teleport({.planet = &Planetarium::main->GetPlanet(planet), .isOrbit = true, .orbitHeight = 40 + 10.0 * ++places});
}

void SmallWorld::Land(const std::string& planet) {
    // Only planets listed in `bases` may be asked for. Place 3 on Earth lies at 36.1 + 3 × 0.0108
    // = 36.1324 degrees; places used elsewhere leave gaps in the row.
    const Base& base = *std::ranges::find(bases, planet, &Base::planet);
    Teleport({.planet = &Planetarium::main->GetPlanet(planet),
              .latitude = base.latitude,
              .longitude = base.longitude + base.step * ++places,
              .surfaceHeight = 0.2});
    const Rocket& ship = *PlayerController::ActiveRocket();
    // Set down 0.2 above the ground, the ship gets up to 10 s to come to rest.
    FlyUntil([&] { return ship.IsTouching() && ship.location->vel.IsShorterThan(0.01); }, 10);
}

// Nothing breaks: how stages part is a story of its own.
void SmallWorld::DropStages(bool (*isReady)(const Rocket&)) {
    // Asked anew each time, as the active rocket may change when stages part.
    const auto flown = [] { return PlayerController::ActiveRocket(); };
    flown()->throttle.throttlePercent = 0;
    while (!isReady(*flown()) && !flown()->staging->data.stages.empty()) flown()->staging->TriggerStage(), Fly(1);
    ClearDebris();
}

std::vector<Rocket*> SmallWorld::Ships(const std::function<bool(Rocket&)>& which) const {
    std::vector<Rocket*> found = WorldSimulation::main->rockets();
    std::erase_if(found, [&](Rocket* ship) { return ship->IsDebri() || !which(*ship); });
    return found;
}
