/*
 * Turns a line of a recipe into a body. The line's word picks a function from a table, which reads
 * the numbers through Groups, fills in what was left out and hands the result to a builder such as
 * Extrude or Turn. Finish brings the detail and the usual bevel. For colliders, boxes, slabs,
 * plates and sweeps go without bevels.
 */
#include "engine/shapes/BodyWords.h"

#include <algorithm>
#include <map>

namespace {
constexpr int colliderSides = 16;

// The numbers of a line, checked: "w,h,d,b r,y,s" is two groups.
class Groups {
public:
    Groups(const RecipeLine& line, const char* form) : line(line), form(form) {}

    // For numbers that must be there, both indices from 0: in "w,h,d,b r,y,s" the r is (1, 0). A
    // missing one fails the line and shows the right form.
    double operator()(std::size_t group, std::size_t index) const {
        if (group >= line.numbers.size() || index >= line.numbers[group].size()) Complain();
        return line.numbers[group][index];
    }
    double Or(double otherwise, std::size_t group, std::size_t index) const {
        return group < line.numbers.size() && index < line.numbers[group].size() ? line.numbers[group][index]
                                                                                 : otherwise;
    }
    std::size_t count() const { return line.numbers.size(); }
    // Of points from a group on; fails when there are fewer than `least`.
    std::size_t Points(std::size_t first, std::size_t least) const {
        if (count() < first + least) Complain();
        return count() - first;
    }

private:
    [[noreturn]] void Complain() const { line.Fail(line.word + " is written: " + line.word + " material " + form); }
    const RecipeLine& line;
    const char* form;
};

// An edge that doesn't say its bevel gets the usual one, but leaves most of a small thing alone.
double Bevel(const Finish& finish, double shortest) { return std::min(finish.bevel, shortest / 3); }

std::vector<CornerPath::Corner> Corners(const Groups& numbers, std::size_t first, std::size_t least,
                                        const Finish& finish) {
    std::vector<CornerPath::Corner> corners;
    const std::size_t count = numbers.Points(first, least);
    const auto at = [&](std::size_t i) { return Double2(numbers(first + i, 0), numbers(first + i, 1)); };
    for (std::size_t i = 0; i < count; ++i) {
        double shortest = 1e9;
        // The next and the previous corner, wrapping round; count is added because an unsigned
        // index can't go below 0. Neighbours on the same spot are passed over, or a repeated point
        // would make the bevel 0. In an outline of 1 by 0.3 the usual bevel is at most 0.1.
        for (const std::size_t beside : {i + 1, i + count - 1})
            if (const double side = (at(beside % count) - at(i)).magnitude(); side > 1e-6)
                shortest = std::min(shortest, side);
        corners.push_back({at(i), finish.forCollider ? 0 : numbers.Or(Bevel(finish, shortest), first + i, 2)});
    }
    return corners;
}

Double3 Point(const Groups& numbers, std::size_t group) {
    return {numbers(group, 0), numbers(group, 1), numbers(group, 2)};
}

Body TurnWord(const RecipeLine& line, const Finish& finish) {
    const Groups numbers(line, "r,y,b r,y,b …");
    TurnedBody body{Corners(numbers, 0, 2, finish), finish.detail};
    const std::size_t last = body.profile.size() - 1;
    // A profile that ends within a millionth of its start is a ring, so its ends are corners like
    // the others and keep their bevels.
    const bool returns = (body.profile[0].at - body.profile[last].at).sqrMagnitude() < 1e-12;
    for (const std::size_t end : {std::size_t(0), last})  // mostly hidden in another body: not worth an arc
        if (!returns) body.profile[end].radius = numbers.Or(0, end, 2);
    if (line.arc.size() == 2) body.from = line.arc[0], body.to = line.arc[1];
    if (!line.sides.empty()) body.sides = int(line.sides[0]);
    if (line.sides.size() > 1) body.roundness = line.sides[1];
    // Sides given in the line win, so this comes after them. Roundness 0 puts the flats on the
    // circle, so the collider encloses the round body: at radius 1 its corners reach 1.02.
    if (finish.forCollider && !body.sides) body.sides = colliderSides, body.roundness = 0;
    body.flat = line.Has("flat");
    return Turn(body);
}

Body BallWord(const RecipeLine& line, const Finish& finish) {
    const Groups numbers(line, "radius,half height");
    const double radius = numbers(0, 0);
    return Ball(radius, numbers.Or(radius, 0, 1), line.sides.empty() ? 0 : int(line.sides[0]), finish.detail);
}

Body BoxWord(const RecipeLine& line, const Finish& finish) {
    const Groups numbers(line, "w,h,d,b");
    const double w = numbers(0, 0) / 2, h = numbers(0, 1) / 2, d = numbers(0, 2) / 2;
    const double bevel = finish.forCollider ? 0 : numbers.Or(Bevel(finish, 2 * std::min({w, h, d})), 0, 3);
    // A written bevel can't pass half the shortest side, where opposite edges would meet:
    // 1,0.2,1,0.5 gets 0.1.
    const double edge = std::min({bevel, w, h, d});
    return Extrude({{{{-w, -h}, edge}, {{w, -h}, edge}, {{w, h}, edge}, {{-w, h}, edge}}, -d, d, edge, finish.detail});
}

Body PanelWord(const RecipeLine& line, const Finish& finish) {
    const Groups numbers(line, "w,h,t,b r,y,s");
    const double width = numbers(0, 0), height = numbers(0, 1);
    // The usual bevel goes by width and height, not thickness, and without a lean the panel stands
    // upright.
    return Bend({width, height, numbers(0, 2), numbers.Or(Bevel(finish, std::min(width, height)), 0, 3), numbers(1, 0),
                 numbers(1, 1), numbers.Or(0, 1, 2), finish.detail});
}

Body SlabWord(const RecipeLine& line, const Finish& finish) {
    const Groups numbers(line, "t,b x,y,b x,y,b x,y,b …");
    const double half = numbers(0, 0) / 2;
    // This bevel is for the rims of the two faces and goes by the thickness; the outline's corners
    // have their own.
    const double edge = finish.forCollider ? 0 : numbers.Or(Bevel(finish, 2 * half), 0, 1);
    return Extrude({Corners(numbers, 1, 3, finish), -half, half, edge, finish.detail});
}

// Outlines along any axis: `toAxis` takes the drawn x, y and z to their places.
Body Along(const RecipeLine& line, const Finish& finish, const char* form, const glm::dmat3& toAxis) {
    const Groups numbers(line, form);
    const double from = numbers(0, 0), to = numbers(0, 1);
    const double edge = finish.forCollider ? 0 : numbers.Or(Bevel(finish, to - from), 0, 2);
    Body body = Extrude({Corners(numbers, 1, 3, finish), from, to, edge, finish.detail});
    // Done last, as Extrude draws along z only. Plates and x sweeps swap two axes, which mirrors
    // the body, and Transform keeps it solid.
    body.Transform(Matrix4(toAxis));
    return body;
}
// Each three numbers of the matrix say where a drawn axis goes: y to z and z to y. The outline
// point 2,3 at height 0.1 ends up at (2, 0.1, 3).
Body PlateWord(const RecipeLine& line, const Finish& finish) {
    return Along(line, finish, "bottom,top,b x,z,b x,z,b x,z,b …", {1, 0, 0, 0, 0, 1, 0, 1, 0});
}
// Drawn x becomes z, which is why the outline is written z,y.
Body SweepXWord(const RecipeLine& line, const Finish& finish) {
    return Along(line, finish, "from,to,b z,y,b z,y,b z,y,b …", {0, 0, 1, 0, 1, 0, 1, 0, 0});
}
Body SweepZWord(const RecipeLine& line, const Finish& finish) {
    return Along(line, finish, "from,to,b x,y,b x,y,b x,y,b …", glm::dmat3(1));
}

Body TubeWord(const RecipeLine& line, const Finish& finish) {
    const Groups numbers(line, "r x,y,z,b x,y,z,b …");
    const double radius = numbers(0, 0);
    std::vector<PathCorner> path;
    // Called only for its check: a path needs two points, and the loop itself would accept fewer.
    numbers.Points(1, 2);
    // A bend without a radius of its own gets twice that of the pipe: 0.1 for a pipe of 0.05.
    for (std::size_t i = 1; i < numbers.count(); ++i) path.push_back({Point(numbers, i), numbers.Or(2 * radius, i, 3)});
    return Pipe(radius, path, finish.detail);
}
Body BeamWord(const RecipeLine& line, const Finish&) {
    const Groups numbers(line, "half x,y,z x,y,z …");
    std::vector<Double3> path;
    numbers.Points(1, 2);
    for (std::size_t i = 1; i < numbers.count(); ++i) path.push_back(Point(numbers, i));
    return Beam(numbers(0, 0), path);
}
Body StripWord(const RecipeLine& line, const Finish&) {
    const Groups numbers(line, "height,width x,z x,z …");
    std::vector<Double2> path;
    numbers.Points(1, 2);
    for (std::size_t i = 1; i < numbers.count(); ++i) path.push_back({numbers(i, 0), numbers(i, 1)});
    return Strip(numbers(0, 0), numbers(0, 1), path);
}

Body VaultWord(const RecipeLine& line, const Finish&) {
    const Groups numbers(line, "from,to radius,spring,foot");
    const Arch arch{numbers(0, 0), numbers(0, 1), numbers(1, 0), numbers(1, 1), numbers.Or(0, 1, 2)};
    return line.Has("inside") ? VaultWithin(arch) : Vault(arch);
}
Body HoopWord(const RecipeLine& line, const Finish&) {
    const Groups numbers(line, "from,to inner,outer,spring,foot");
    // The line has the inner radius first, but Arch holds the outer one, so the two change places
    // here.
    return Hoop({numbers(0, 0), numbers(0, 1), numbers(1, 1), numbers(1, 2), numbers.Or(0, 1, 3)}, numbers(1, 0));
}

// Both functions below look here, so a new word needs only its function and an entry.
const std::map<std::string, Body (*)(const RecipeLine&, const Finish&), std::less<>> words = {
    {"turn", TurnWord},   {"ball", BallWord},     {"box", BoxWord},       {"panel", PanelWord}, {"slab", SlabWord},
    {"plate", PlateWord}, {"sweepx", SweepXWord}, {"sweepz", SweepZWord}, {"tube", TubeWord},   {"beam", BeamWord},
    {"strip", StripWord}, {"vault", VaultWord},   {"hoop", HoopWord},
};
}

bool IsBodyWord(const std::string& word) { return words.contains(word); }
// Throws std::out_of_range for a word that isn't in the table; IsBodyWord tells beforehand.
Body MakeBody(const RecipeLine& line, const Finish& finish) { return words.at(line.word)(line, finish); }
