/*
 * Finds the ships whose speed and air call for shock or plasma, gets their outlines and their
 * places in a depth atlas, and passes them to the effects. RunReentry only leaves a request, which
 * OnLateFrame carries out and clears. Drawing the atlas also starts a search for the parts that
 * the air meets; its answer sets flags on their colliders, which HeatExposedParts reads in physics
 * steps. Audio takes its own path and needs only the active player.
 */
#include "game/ships/aero/reentry/ReentryManager.h"

#include <algorithm>

#include "engine/frame/Clock.h"
#include "engine/graphics/Quality.h"
#include "game/ships/aero/reentry/AeroData.h"
#include "game/ships/aero/reentry/ReentryColliders.h"
#include "game/ships/astronauts/Astronaut_EVA.h"
#include "game/ships/parts/heat/HeatManager.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/players/WorldSimulation.h"
#include "game/ships/rockets/Rocket.h"
#include "game/tools/audio/SoundPlayer.h"
#include "game/tools/settings/DevToggles.h"

COMPONENT(ReentryManager)

namespace {
constexpr float slowest = 0.1f;                     // m/s: what stands still in the air has no outline
constexpr int fineAtlas = 1024, coarseAtlas = 256;  // pixels
constexpr double patience = 0.1;                    // seconds between two coarse ones

// Whom the wind may light up: rockets, then astronauts. The limp ones have lost their outline.
std::vector<Player*> FlyingInPhysics() {
    std::vector<Player*> players;
    for (Rocket* rocket : WorldSimulation::main->rockets())
        if (rocket->PhysicsMode()) players.push_back(rocket);
    for (Astronaut_EVA* astronaut : WorldSimulation::main->astronauts())
        if (astronaut->PhysicsMode() && astronaut->State().ragdollState != RagdollState::Ragdoll)
            players.push_back(astronaut);
    return players;
}

const Transform& ShipOf(const ObjectData& object) { return object.player->Rigidbody()->transform(); }

bool IsHot(const ObjectData& object) { return object.reentryOpacity > 0; }

// Takes pointers into the colliders' own lists, which are good only while those lists stay
// unchanged; OnLateFrame collects them afresh. Shapes of an astronaut carry no part, so they shape
// the outline but cannot be marked as exposed.
void CollectShape(const Player& player, ObjectData& object) {
    if (const auto* astronaut = dynamic_cast<const Astronaut_EVA*>(&player))
        for (const ReentryCollider& shape : astronaut->reentryCollider.meshes) object.colliders.push_back({{}, &shape});
    const auto* rocket = dynamic_cast<const Rocket*>(&player);
    if (!rocket) return;
    for (Part* part : rocket->jointGroup.parts)
        if (part->reentryCollider)
            for (const ReentryCollider& shape : part->reentryCollider->meshes)
                if (shape.IsShown()) object.colliders.push_back({part, &shape});
}
}

// The frame

void ReentryManager::RunReentry(bool mapMode) {
    // The toggle only stops the manager from being made. One that exists still gets its request,
    // so that it can put out glow, lamps and exposed flags after the toggle goes off.
    if (!main && !DevToggles::reentry) return;
    if (!main) main = WorldSimulation::main->object().AddChild("Re-entry").Add<ReentryManager>();
    main->mapMode = mapMode;
}

void ReentryManager::OnLateFrame() {
    // Asks whether there is a request at all, not for its value: false means the normal view and
    // still runs.
    if (!mapMode) return;
    objects.clear();
    if (DevToggles::reentry) CollectObjects();
    if (!objects.empty()) {
        if (NeedsNewAtlas()) DrawAtlas();
        else RecallAtlas();
    }
    // Without this, parts marked during a fire would go on being heated after it, as no new answer
    // is accepted while nothing is hot.
    if (std::ranges::none_of(objects, IsHot)) SetExposedParts({}, {});
    effects.Show(objects, aeroTextureRenderer ? aeroTextureRenderer->picture() : nullptr, *mapMode, object());
    mapMode.reset();
}

// All that are fast enough for their air
void ReentryManager::CollectObjects() {
    const AeroData& data = AeroData::Main();
    for (Player* player : FlyingInPhysics()) {
        const Location location = player->location->Value();
        const AirflowData airflow = AirflowData::At(location);
        if (airflow.density <= 0 || airflow.speed < slowest) continue;
        const auto [shock, reentry] = data.GetForVisuals(location);
        if (shock <= 0 && reentry <= 0) continue;

        ObjectData& object = objects.emplace_back();
        object.player = player;
        object.airstreamDirection = airflow.direction;
        // The doubling makes plasma reach full opacity at half the value from AeroData. It does
        // not change which ships are hot, since only zero stays zero.
        object.shockOpacity = shock, object.reentryOpacity = 2 * reentry;
        CollectShape(*player, object);
        const float threshold = IsHot(object) ? data.angleThreshold_Reentry : data.angleThreshold_Shock;
        for (const auto& [part, shape] : object.colliders) object.CollectPoints(*shape, threshold, IsHot(object));
    }
}

// The processor takes a while for a picture: it draws one now and then, and another one for newcomers.
bool ReentryManager::NeedsNewAtlas() const {
    // With a graphics card, every frame gets a new atlas. Without one, an atlas drawn at 5.00 s is
    // recalled at 5.08 s and replaced at 5.11 s, or sooner if a ship has no place in it.
    return Quality::hasCard || Clock::unscaledTime > atlasTime + patience ||
           std::ranges::any_of(objects, [&](const ObjectData& one) { return !places.contains(one.player->id()); });
}

void ReentryManager::DrawAtlas() {
    if (!aeroTextureRenderer)
        aeroTextureRenderer = std::make_unique<AeroTextureRenderer>(Quality::hasCard ? fineAtlas : coarseAtlas);
    const auto& lee = AeroData::Main().occlusionSkirt;
    const AeroAtlas atlas = AeroManager::RunPacker(objects, lee[0]);
    atlasTime = Clock::unscaledTime;
    places.clear();
    // Stored relative to the ship: the matrix first takes a point from the ship's space to the
    // world, then to the atlas. RecallAtlas appends the newest way from world to ship, so the two
    // cancel out for a ship that has not moved, and otherwise the picture moves and turns with it.
    for (const ObjectData& object : objects)
        places[object.player->id()] = {object.uvMatrix * ShipOf(object).localToWorld(), object.depthUvRect};
    if (objects.empty()) return;

    auto numbers = aeroTextureRenderer->Capture(objects, atlas, lee);
    // Number 0 stands for no part, so a list of fewer than two has nothing to look for.
    if (numbers.size() < 2) return;
    // Read before the call below, which moves `numbers` away: arguments have no fixed order, so
    // the size could otherwise be taken from an emptied list.
    const std::size_t count = numbers.size();
    aeroTextureRenderer->FindExposedParts(count, *this,
                                          [this, numbers = std::move(numbers)](const std::vector<int>& seen) {
                                              // Asks about the ships present when the answer
                                              // arrives; if none is hot by then, it is dropped.
                                              if (std::ranges::any_of(objects, IsHot)) SetExposedParts(numbers, seen);
                                          });
}

// Ships have moved on since, but they still look the same from upstream.
void ReentryManager::RecallAtlas() {
    for (ObjectData& object : objects) {
        // The entry exists, because NeedsNewAtlas demands a new atlas as soon as one ship is
        // missing here.
        const AtlasPlace& place = places[object.player->id()];
        object.uvMatrix = place.uvFromShip * ShipOf(object).worldToLocal();
        object.depthUvRect = place.depthUvRect;
    }
}

// Heat

void ReentryManager::SetExposedParts(const std::vector<Ref<Part>>& numbers, const std::vector<int>& seen) {
    // Old flags are cleared before new ones are set, so flags and list agree; two empty lists
    // therefore just clear. `seen` needs an entry for each number: with parts 1 and 2 and `seen`
    // {0, 1, 0}, only part 1 is marked. Parts destroyed since the search are empty references and
    // are skipped.
    for (const Ref<Part>& part : exposedParts)
        if (part) part->reentryCollider->isExposed = false;
    exposedParts.clear();
    for (std::size_t number = 1; number < numbers.size(); ++number) {
        if (!seen[number] || !numbers[number]) continue;
        numbers[number]->reentryCollider->isExposed = true;
        exposedParts.push_back(numbers[number]);
    }
}

void ReentryManager::HeatExposedParts(Rocket& rocket) {
    if (!main || main->exposedParts.empty() || !rocket.PhysicsMode()) return;
    const float temperature = AeroData::Main().GetTemperature(rocket.location->Value());
    if (temperature <= 0) return;
    const std::vector<Part*> parts = rocket.jointGroup.parts;  // some may give way
    // `destroyed` is read at each turn, as heat applied earlier in this loop may have broken the
    // part.
    for (Part* part : parts)
        if (part->reentryCollider && part->reentryCollider->isExposed && !part->destroyed)
            rocket.heatManager->ApplyHeat(*part, temperature, WorldSimulation::PhysicsFrame);
}

int ReentryManager::CountExposedParts(const Rocket& rocket) {
    return int(std::ranges::count_if(rocket.jointGroup.parts, [](const Part* part) {
        return part->reentryCollider && part->reentryCollider->isExposed;
    }));
}

// Sound

void ReentryManager::RunReentryAudio() {
    const Player* player = PlayerController::ActivePlayer();
    if (!player) return SoundPlayer::SetAero(0, 1, 0, nullptr);
    const auto [q, v, reentryOpacity] = AeroData::Main().GetForAudio(player->location->Value());
    const RigidBody* body = player->Rigidbody();
    // Both curves flatten out instead of hitting a limit: q = 40 gives 0.5 and q = 120 gives 0.75,
    // while v = 0 gives 0.4 and v = 1000 gives 0.7. Neither reaches 1.
    SoundPlayer::SetAero(q / (q + 40), 0.4f + 0.6f * v / (v + 1000), reentryOpacity,
                         body ? &body->transform() : nullptr);
}
