/*
 * Keeps freshly separated pieces from colliding with what they were fitted against, by adding
 * contact filters to their colliders. CopyOf makes a duplicate in the same place that passes
 * through everything for a fixed time. LetPass instead renews its time with each contact, so it
 * lasts as long as the pieces still overlap.
 */
#include "game/ships/parts/mechanisms/LoosePiece.h"

#include <memory>

#include "engine/frame/Clock.h"
#include "engine/physics/Collider.h"
#include "game/ships/parts/PartsLoader.h"
#include "game/ships/parts/engines/EngineModule.h"
#include "game/ships/rockets/Rocket.h"

namespace {
constexpr double clear = 1;  // seconds

bool IsOfEngine(const Collider& collider) {
    const Part* part = collider.object().GetAbove<Part>(true);
    return part && part->GetModule<EngineModule>();
}

// What a collider lets through anyway, it still does: feet and wheels stand on springs.
template <class Passes> void AddFilter(const Part& piece, Passes passes) {
    for (Collider* collider : piece.object().GetAllBelow<Collider>(true))
        collider->filter = [own = collider->filter, passes](ContactCandidates& pair) {
            // The earlier filter runs first and stays in force once the new one has expired; the
            // new one can only drop further points.
            if (own) own(pair);
            if (!passes(pair)) return;
            for (ContactCandidates::Point& point : pair.points) point.dropped = true;
        };
}
}

Part& LoosePiece::CopyOf(Part& part) {
    Part& piece = *PartsLoader::DuplicateParts({&part}).front();
    const Transform& own = part.transform();
    piece.object().SetParent(part.object().parent(), Keep::LocalPose);
    piece.transform().SetLocalPose(own.localPosition(), own.localRotation());
    piece.transform().SetLocalScale(own.localScale());
    // A fixed deadline: a copy made at time 10 is solid after 11.
    AddFilter(piece, [until = Clock::time + clear](const ContactCandidates&) { return Clock::time <= until; });
    return piece;
}

void LoosePiece::LetPass(const std::vector<Part*>& pieces, const Rocket& ship, Way way) {
    // Shared, because each collider holds its own copy of the filter: a touch by one piece
    // prolongs the passage for all.
    const auto lastTouch = std::make_shared<double>(Clock::time);  // of any of them
    const auto passes = [lastTouch, way, ship = Ref<const Rocket>(&ship)](const ContactCandidates& pair) {
        // With a last touch at 10, a contact at 10.8 passes and extends the time to 11.8. A first
        // contact at 12 is solid, and so are later ones, since the time is no longer renewed.
        if (Clock::time > *lastTouch + clear || !ship || pair.other.object().GetAbove<Rocket>(true) != ship.get())
            return false;
        if (way == Way::PastEngines && !IsOfEngine(pair.own) && !IsOfEngine(pair.other)) return false;
        *lastTouch = Clock::time;
        return true;
    };
    for (const Part* piece : pieces) AddFilter(*piece, passes);
}
