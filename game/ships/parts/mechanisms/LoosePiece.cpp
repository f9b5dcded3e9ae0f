#include "game/ships/parts/mechanisms/LoosePiece.h"

#include "engine/frame/Clock.h"
#include "engine/physics/Collider.h"
#include "game/ships/parts/Part.h"

void LoosePiece::LetPass(const Part& piece) {
    constexpr double clear = 1;  // seconds
    for (Collider* collider : piece.object().GetAllBelow<Collider>(true))
        collider->filter = [until = Clock::time + clear](ContactCandidates& pair) {
            if (Clock::time > until) return;
            for (ContactCandidates::Point& point : pair.points) point.dropped = true;
        };
}
