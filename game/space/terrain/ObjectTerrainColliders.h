// Keeps ground under one physics object: it holds the pieces that the box around it covers and lets go of those that it
// has left.
#pragma once

#include <array>

#include "engine/scene/ComponentType.h"
#include "game/space/terrain/grid/QuadID.h"

class TerrainColliderManager;

class ObjectTerrainColliders : public Component {
public:
    // A box on the planet, metres from its middle
    void UpdateCollider(TerrainColliderManager& ground, const Double3& min, const Double3& max);
    void Clear();

    void OnDestroyed() override { Clear(); }

private:
    // Cells of one face, both ends included. None when an end lies before its beginning.
    struct Cells {
        int left = 0, low = 0, right = -1, high = -1;
        bool IsEmpty() const { return right < left || high < low; }
        bool Holds(int x, int y) const { return x >= left && x <= right && y >= low && y <= high; }
        bool operator==(const Cells&) const = default;
    };
    static Cells CellsUnder(const PlaneBase& face, const std::array<Double3, 8>& corners, int quadCount);
    template <class F> static void ForEach(const PlaneBase& face, const Cells& cells, F use);
    void Hold(int face, const Cells& cells);
    void PrepareWay(const Double3& min, const Double3& max);

    Ref<TerrainColliderManager> ground;  // whose pieces it holds
    std::array<Cells, 6> held;           // in the order of PlaneBase::All
    int generation = 0;                  // of these pieces
    Double3 lastMiddle;
    int steps = 0;
};
