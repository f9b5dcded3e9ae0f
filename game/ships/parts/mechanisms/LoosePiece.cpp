#include "game/ships/parts/mechanisms/LoosePiece.h"

#include <memory>

#include "engine/frame/Clock.h"
#include "engine/physics/Collider.h"
#include "game/ships/rockets/Rocket.h"

namespace {
constexpr double clear = 1;  // seconds

// What a collider lets through anyway, it still does: feet and wheels stand on springs.
template <class Passes> void AddFilter(const Part& piece, Passes passes) {
    for (Collider* collider : piece.object().GetAllBelow<Collider>(true))
        collider->filter = [own = collider->filter, passes](ContactCandidates& pair) {
            if (own) own(pair);
            if (!passes(pair.other)) return;
            for (ContactCandidates::Point& point : pair.points) point.dropped = true;
        };
}
}

void LoosePiece::LetPass(const Part& piece) {
    AddFilter(piece, [until = Clock::time + clear](const Collider&) { return Clock::time <= until; });
}

void LoosePiece::LetPass(const std::vector<Part*>& pieces, const Rocket& ship) {
    const auto lastTouch = std::make_shared<double>(Clock::time);  // of any of them
    const auto passes = [lastTouch, ship = Ref<const Rocket>(&ship)](const Collider& other) {
        if (Clock::time > *lastTouch + clear || !ship || other.object().GetAbove<Rocket>(true) != ship.get())
            return false;
        *lastTouch = Clock::time;
        return true;
    };
    for (const Part* piece : pieces) AddFilter(*piece, passes);
}
