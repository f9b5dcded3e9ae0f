// Points come in from left to right. Each joins what it sees of the hull; then edges are turned until every circle
// around a triangle is empty.
#include "engine/math/Triangulation.h"

#include <algorithm>

namespace {
// Sides of triangles are numbered 3 by 3. Each runs from its corner to the next, around the triangle against the clock.
int Next(int side) { return side % 3 == 2 ? side - 2 : side + 1; }

class Triangles {
public:
    explicit Triangles(const std::vector<Vector2>& points) : points(points), hull(points.size()) {}

    void Add(int point) {
        if (corners.empty()) return Begin(point);
        int from = newest, to = newest;
        while (Turn(to, hull[to].next, point) < 0) to = hull[to].next;
        while (Turn(hull[from].before, from, point) < 0) from = hull[from].before;
        std::vector<int> seen = {from};
        while (seen.back() != to) seen.push_back(hull[seen.back()].next);
        JoinTo(point, seen);
    }

    std::vector<std::uint32_t> Clockwise() const {
        std::vector<std::uint32_t> list;
        list.reserve(corners.size());
        for (std::size_t i = 0; i < corners.size(); i += 3)
            for (const int corner : {corners[i], corners[i + 2], corners[i + 1]}) list.push_back(std::uint32_t(corner));
        return list;
    }

private:
    struct OnHull {
        int next = -1, before = -1, side = -1;  // its side of a triangle leads to the next
    };

    // Above 0: c lies to the left of the way from a to b.
    double Turn(int a, int b, int c) const {
        const Double2 p(points[a].x, points[a].y), q(points[b].x, points[b].y), r(points[c].x, points[c].y);
        return (q.x - p.x) * (r.y - p.y) - (q.y - p.y) * (r.x - p.x);
    }

    bool IsInCircle(int a, int b, int c, int point) const {
        const auto away = [&](int corner) {
            return Double2(double(points[corner].x) - points[point].x, double(points[corner].y) - points[point].y);
        };
        const Double2 p = away(a), q = away(b), r = away(c);
        const double pp = p.sqrMagnitude(), qq = q.sqrMagnitude(), rr = r.sqrMagnitude();
        const double inside = p.x * (q.y * rr - qq * r.y) - p.y * (q.x * rr - qq * r.x) + pp * (q.x * r.y - q.y * r.x);
        return inside > 1e-12 * (pp * qq + qq * rr + rr * pp);  // else rounding could turn an edge for ever
    }

    // The first points may lie on one line.
    void Begin(int point) {
        if (line.size() < 2 || Turn(line[0], line[1], point) == 0) return line.push_back(point);
        if (Turn(line[0], line[1], point) > 0) std::reverse(line.begin(), line.end());
        JoinTo(point, line);
    }

    // A fan from the point to a part of the hull, or to the first line
    void JoinTo(int point, const std::vector<int>& seen) {
        const bool isFirst = corners.empty();
        for (std::size_t i = 0; i + 1 < seen.size(); ++i) {
            const int a = seen[i], b = seen[i + 1], side = int(corners.size());
            corners.insert(corners.end(), {b, a, point});
            twins.insert(twins.end(), {-1, -1, -1});
            if (isFirst) SetHull(b, a, side);
            else Pair(side, hull[a].side);
            if (i > 0) Pair(side + 1, side - 1);  // the fan's last triangle ended where this one begins
            open.push_back(side);
        }
        SetHull(seen.front(), point, open.front() + 1);
        SetHull(point, seen.back(), open.back() + 2);
        newest = point;
        TurnEdges();
    }

    void SetHull(int from, int to, int side) {
        hull[from].next = to;
        hull[from].side = side;
        hull[to].before = from;
    }

    void Pair(int side, int twin) {
        twins[side] = twin;
        if (twin >= 0) twins[twin] = side;
        else hull[corners[side]].side = side;
    }

    // Of triangles at the newest point, each with the side across from it first
    void TurnEdges() {
        while (!open.empty()) {
            const int side = open.back(), twin = twins[side];
            open.pop_back();
            if (twin < 0) continue;
            const int from = corners[side], to = corners[side + 1], across = corners[Next(Next(twin))];
            if (!IsInCircle(to, from, across, newest)) continue;
            const int other = twin / 3 * 3;
            const int twinFrom = twins[Next(twin)], twinTo = twins[Next(Next(twin))];
            const int twinOwnTo = twins[side + 1], twinOwnFrom = twins[side + 2];
            const int first[] = {from, across, newest}, second[] = {across, to, newest};
            std::copy_n(first, 3, &corners[side]);
            std::copy_n(second, 3, &corners[other]);
            Pair(side, twinFrom);
            Pair(side + 2, twinOwnFrom);
            Pair(other, twinTo);
            Pair(other + 1, twinOwnTo);
            Pair(side + 1, other + 2);
            open.insert(open.end(), {side, other});
        }
    }

    const std::vector<Vector2>& points;
    std::vector<int> corners, twins, line, open;
    std::vector<OnHull> hull;
    int newest = -1;
};
}

std::vector<std::uint32_t> Triangulate(const std::vector<Vector2>& points, const std::vector<bool>& ignored) {
    std::vector<int> order;
    for (std::size_t i = 0; i < points.size(); ++i)
        if (ignored.empty() || !ignored[i]) order.push_back(int(i));
    const auto key = [&](int i) { return std::pair(points[i].x, points[i].y); };
    std::sort(order.begin(), order.end(), [&](int a, int b) { return key(a) < key(b); });
    order.erase(std::unique(order.begin(), order.end(), [&](int a, int b) { return points[a] == points[b]; }),
                order.end());
    Triangles triangles(points);
    for (const int point : order) triangles.Add(point);
    return triangles.Clockwise();
}
