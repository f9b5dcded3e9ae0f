/*
 * Keeps a map of the ground that yard and hall cover, seen from above, as a grid of cells one site
 * unit wide. It is built at the first Get by drawing all triangles of both shapes into it; after
 * that Covers is a mere lookup.
 */
#include "game/space/environment/site/SiteOutline.h"

#include <algorithm>
#include <cmath>

#include "engine/shapes/Shape.h"
#include "game/space/environment/site/LaunchSite.h"

namespace {
constexpr int reach = 1500;  // from the site's middle, in its units; a cell is as wide as one
}

const SiteOutline& SiteOutline::Get() {
    static const SiteOutline outline;
    return outline;
}

// Twice the reach each way: 3000 by 3000 cells.
SiteOutline::SiteOutline() : cells(std::size_t(4) * reach * reach) {
    Add(Shapes::Get("Yard"), {});
    Add(Shapes::Get("Hall"), LaunchSite::hallPlace);
}

void SiteOutline::Add(const ShapePiece& piece, const Double3& at) {
    for (const auto& triangles : piece.mesh.subMeshes)
        for (std::size_t i = 0; i < triangles.size(); i += 3) {
            const auto corner = [&](std::size_t k) {
                const Double3 place = at + Double3(piece.mesh.positions[triangles[i + k]]);
                // The second coordinate holds z. Adding the reach makes indices start at 0: the
                // hall's middle, at (-230, 0), falls on (1270, 1500).
                return Double2(place.x + reach, place.z + reach);
            };
            AddTriangle(corner(0), corner(1), corner(2));
        }
}

// With a border around it, so that narrow ones leave no gaps.
void SiteOutline::AddTriangle(const Double2& a, const Double2& b, const Double2& c) {
    constexpr double border = 0.8;
    const auto aside = [](const Double2& from, const Double2& to, double x, double z) {
        const Double2 way(to.x - from.x, to.y - from.y);
        // Signed distance of a point from the edge's line, positive to its left.
        return (way.x * (z - from.y) - way.y * (x - from.x)) / std::hypot(way.x, way.y);
    };
    const double turn = (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x);
    // `turn` is twice the area seen from above. Leaving here also spares `aside` an edge of length
    // zero.
    if (std::abs(turn) < 1e-3) return;  // a wall
    // Triangles may run either way round; this sign makes inside positive for both.
    const double side = turn > 0 ? 1 : -1;
    // First and last cell are held within the grid, so what reaches beyond it is cut off.
    const auto first = [](double p, double q, double r) { return std::max(0, int(std::min({p, q, r}) - border)); };
    const auto last = [](double p, double q, double r) {
        return std::min(2 * reach - 1, int(std::max({p, q, r}) + border));
    };
    for (int z = first(a.y, b.y, c.y); z <= last(a.y, b.y, c.y); ++z)
        for (int x = first(a.x, b.x, c.x); x <= last(a.x, b.x, c.x); ++x) {
            const auto isWithin = [&](const Double2& from, const Double2& to) {
                return side * aside(from, to, x + 0.5, z + 0.5) > -border;
            };
            if (isWithin(a, b) && isWithin(b, c) && isWithin(c, a))
                cells[std::size_t(z) * 2 * reach + std::size_t(x)] = true;
        }
}

bool SiteOutline::Covers(const Double3& place) const {
    // Takes metres, with north in y. Floor matters below zero: -0.4 m is -0.47 units and belongs
    // to cell 1499, where plain truncation would give 1500.
    const int x = int(std::floor(place.x / LaunchSite::unit)) + reach,
              z = int(std::floor(place.y / LaunchSite::unit)) + reach;
    // The range checks come first and guard the lookup; places off the grid count as not covered.
    return std::min(x, z) >= 0 && std::max(x, z) < 2 * reach && cells[std::size_t(z) * 2 * reach + std::size_t(x)];
}
