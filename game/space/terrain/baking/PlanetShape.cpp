/*
 * Builds a planet's heights in metres by running the recipe's steps in order over a cube grid,
 * each on top of what the steps before it left. Steps also fill named fields from 0 to 1 or so,
 * which later conditions can ask for by name. A When turns conditions into a part for each texel,
 * and most steps that take one scale their effect by it. Each step moves the seed on, so steps put
 * in or taken out change the noise of those after them. Finish has to come last, since it joins
 * the borders and works out the slopes.
 */
#include "game/space/terrain/baking/PlanetShape.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/math/Rotation.h"
#include "game/space/terrain/baking/Craters.h"
#include "game/space/terrain/baking/EarthData.h"

namespace {
// Lets an entry leave out its last numbers: those missing count as 0 or as the given default.
double Number(const Json& list, std::size_t index, double otherwise = 0) {
    return index < list.size() ? list.at(index).get<double>() : otherwise;
}

// Latitude in degrees of a unit direction. Rounding can push y just past 1, where asin has no
// answer, hence the clamp.
double HeightOf(const Double3& direction) { return std::asin(std::clamp(direction.y, -1.0, 1.0)) / degrees; }
}

// Conditions

PlanetShape::When::When(const PlanetShape& shape, const Json* list) : shape(shape) {
    // No conditions at all means met everywhere: the product in At then stays 1.
    if (!list) return;
    static const std::map<std::string, Condition::Kind> kinds = {
        {"height", Condition::Height}, {"slope", Condition::Slope},         {"latitude", Condition::Latitude},
        {"polar", Condition::Polar},   {"longitude", Condition::Longitude}, {"noise", Condition::Noise}};
    int seed = 500;
    for (const auto& [name, range] : list->items()) {
        // A built-in name wins over a field of the same name. A field has to exist by now, so the
        // step that makes it must come earlier in the recipe.
        const auto kind = kinds.find(name);
        const auto field = shape.fields.find(name);
        if (kind == kinds.end() && field == shape.fields.end())
            throw std::runtime_error("when." + name + ": there is no field of that name");
        // Only noise uses the third number, its cell width. The width also picks the seed, so two
        // conditions with the same width see the same patches, in the shape as in biomes and
        // colours: 30 km gives 500 + 300 = 800.
        const double km = Number(range, 2, 1);
        conditions.push_back({kind == kinds.end() ? Condition::Field : kind->second, range.at(0).get<double>(),
                              range.at(1).get<double>(), km, field == shape.fields.end() ? nullptr : &field->second,
                              seed + int(km * 10)});
    }
}

double PlanetShape::When::ValueOf(const Condition& condition, int texel) const {
    const Double3 direction = shape.grid.DirectionOf(texel);
    switch (condition.kind) {
        case Condition::Height: return shape.height[texel];
        // Slopes are known only after Finish. For a condition inside a shape step the ground
        // counts as level.
        case Condition::Slope: return shape.slope.empty() ? 0 : shape.slope[texel];
        case Condition::Latitude: return HeightOf(direction);
        case Condition::Polar: return std::abs(HeightOf(direction));
        // This is the game's longitude, from -180 to 180, while DirectionOf takes the recipe's and
        // subtracts the planet's offset.
        case Condition::Longitude: return std::atan2(direction.x, -direction.z) / degrees;
        case Condition::Noise: return shape.Noise(direction, condition.km, 4, condition.seed);
        case Condition::Field: break;
    }
    return (*condition.field)[texel];
}

// The parts multiply, so one condition that fails rules the texel out, and two that are half met
// leave 0.25. Stopping at 0 spares the noise of the conditions that follow.
double PlanetShape::When::At(int texel) const {
    double met = 1;
    for (const Condition& condition : conditions) {
        if (met <= 0) return 0;
        met *= SmoothStep(condition.from, condition.to, ValueOf(condition, texel));
    }
    return met;
}

// The shape

PlanetShape::PlanetShape(const CubeGrid& grid, double radius, double longitude)
    : grid(grid), radius(radius), longitude(longitude), height(grid.count()) {}

// Latitude 0 at the planet's own offset faces straight along -z. The atan2(x, -z) used elsewhere
// is the way back.
Double3 PlanetShape::DirectionOf(double latitude, double east) const {
    const double up = latitude * degrees, round = (east - longitude) * degrees;
    return {std::cos(up) * std::sin(round), std::sin(up), -std::cos(up) * std::cos(round)};
}

// SpaceFractal has one cell a unit, so the unit sphere is blown up until a cell is `km` wide on
// the ground: with a radius of 600 km and cells of 60 km it becomes a sphere of radius 10.
double PlanetShape::Noise(const Double3& direction, double km, int octaves, int seed) const {
    return SpaceFractal(direction * (radius / 1000 / km), octaves, seed);
}

// A new field starts at 0 everywhere; one that exists keeps its values, so several steps can add
// to it. The map never moves its entries, so the reference holds while other fields are made.
std::vector<float>& PlanetShape::FieldCalled(const std::string& name) {
    auto& field = fields[name];
    field.resize(grid.count());
    return field;
}

void PlanetShape::Run(const Json& steps) {
    for (std::size_t i = 0; i < steps.size(); ++i) try {
            Do(steps[i]);
        } catch (const std::exception& problem) {
            throw std::runtime_error("maps.shape[" + std::to_string(i) + "]: " + problem.what());
        }
}

void PlanetShape::Do(const Json& step) {
    static const std::map<std::string, void (PlanetShape::*)(const Json&)> kinds = {
        {"noise", &PlanetShape::AddNoise},      {"area", &PlanetShape::AddArea},
        {"height", &PlanetShape::ChangeHeight}, {"field", &PlanetShape::FillField},
        {"canyon", &PlanetShape::CutCanyon},    {"volcanoes", &PlanetShape::RaiseVolcanoes},
        {"smooth", &PlanetShape::Smooth},       {"ellipsoid", &PlanetShape::SetEllipsoid},
        {"craters", &PlanetShape::DigCraters}};
    const std::string name = step.at("do");
    // Each step gets a block of 100 seeds, the first from 1100 on. Steps with a list count up
    // inside their block, one seed an entry.
    nextSeed += 100;
    // Earth takes no settings from the step, so its method does not fit the table.
    if (name == "earth") return TakeEarth();
    const auto kind = kinds.find(name);
    if (kind == kinds.end()) throw std::runtime_error("do: there is no step called " + name);
    (this->*kind->second)(step);
}

void PlanetShape::Finish() {
    // Joined before the slopes, or the two sides of a border would measure different ground.
    grid.Join(height);
    slope.resize(height.size());
    grid.ForEach([&](int texel) {
        // Measured between the two neighbours on either side, over their true distance, because
        // texels of a cube are not equally wide on the sphere. Neighbours 200 m apart with 50 m
        // between their heights give 0.25; a slope of 1 is 45 degrees.
        const auto rise = [&](int across, int down) {
            const int after = grid.Beside(texel, across, down), before = grid.Beside(texel, -across, -down);
            const double run = Double3::Distance(grid.DirectionOf(after), grid.DirectionOf(before)) * radius;
            return (height[after] - height[before]) / run;
        };
        slope[texel] = float(std::hypot(rise(1, 0), rise(0, 1)));
    });
}

// Steps

void PlanetShape::AddNoise(const Json& step) {
    const When when(*this, json::Find(step, "when"));
    const double km = step.at("km"), start = step.at("height").at(0), end = step.at("height").at(1);
    const int octaves = step.at("octaves"), seed = nextSeed;
    const bool ridged = step.value("ridged", false);
    grid.ForEach([&](int texel) {
        const double part = when.At(texel);
        if (part <= 0) return;
        const Double3 direction = grid.DirectionOf(texel);
        // Ridges already run from 0 to 1, plain noise from -1 to 1 and is shifted to match. With
        // heights from -200 to 600, a plain noise of 0 becomes 0.5 and adds 200 m, or 100 m where
        // the condition is half met.
        const double noise = ridged ? SpaceRidges(direction * (radius / 1000 / km), octaves, seed)
                                    : 0.5 + 0.5 * Noise(direction, km, octaves, seed);
        height[texel] += float(part * Mix(start, end, noise));
    });
}

void PlanetShape::AddArea(const Json& step) {
    std::vector<float>& field = FieldCalled(step.at("name"));
    const double soft = step.at("soft"), ragged = step.at("ragged");
    int seed = nextSeed;
    for (const Json& entry : step.at("list")) {
        // An entry is latitude, longitude, radius in km, then if wanted the value (1), the stretch
        // (1) and the bearing in degrees (0).
        const Double3 middle = DirectionOf(Number(entry, 0), Number(entry, 1));
        const double size = Number(entry, 2) * 1000 / radius, value = Number(entry, 3, 1);
        const double stretch = Number(entry, 4, 1), bearing = Number(entry, 5) * degrees;
        // Near a pole the cross product with up would shrink to nothing and give no east, so
        // another axis steps in.
        const Double3 east =
            Double3::Cross(middle, std::abs(middle.y) < 0.9999 ? Double3::up : Double3::forward).normalized();
        const Double3 north = Double3::Cross(east, middle);
        const Double3 along = north * std::cos(bearing) + east * std::sin(bearing);
        // The soft edge ends at 1 + soft, and the noise can pull a texel inwards by at most
        // `ragged`. Past the sum of both the value is 0 anyway.
        const double km = Number(entry, 2) / 1.5, reach = 1 + soft + ragged;
        ++seed;
        grid.ForEachIn(
            {{middle, std::min(pi, size * std::max(stretch, 1.0) * reach)}}, [&](int, int texel, double chord) {
                // From the chord on the unit sphere back to the angle, which matters for areas as
                // wide as a continent; then counted in radii of the area.
                const double away = 2 * std::asin(std::min(1.0, chord / 2)) / size;
                const Double3 direction = grid.DirectionOf(texel);
                const Double3 aside = (direction - middle * Double3::Dot(direction, middle)).normalized();
                const double lengthwise = Double3::Dot(aside, along);
                // Makes the circle an ellipse. Along the bearing the root is 1 / stretch, so with
                // a stretch of 2 the edge lies twice as far out; across it the root is 1 and
                // nothing changes.
                double t = away * std::sqrt(1 - lengthwise * lengthwise * (1 - 1 / (stretch * stretch)));
                if (t > reach) return;
                if (ragged > 0) t += ragged * Noise(direction, km, 5, seed);
                // The greater value wins, so overlapping areas merge and do not add up.
                field[texel] = std::max(field[texel], float(value * (1 - SmoothStep(1 - soft, 1 + soft, t))));
            });
    }
}

void PlanetShape::ChangeHeight(const Json& step) {
    const When when(*this, json::Find(step, "when"));
    const double to = step.at("to");
    const bool add = step.value("add", false);
    grid.ForEach([&](int texel) {
        const double part = when.At(texel);
        // At 1000 m with `to` 200 and a part of 0.25, the ground is pulled down to 800 m; with
        // `add` it rises to 1050 m.
        height[texel] = float(add ? height[texel] + part * to : Mix(height[texel], to, part));
    });
}

void PlanetShape::FillField(const Json& step) {
    const When when(*this, json::Find(step, "when"));
    std::vector<float>& field = FieldCalled(step.at("name"));
    // Covers a part of what is still missing to 1, so repeated fills never go past it: 0.5 upon
    // 0.5 gives 0.75.
    grid.ForEach([&](int texel) { field[texel] = float(Mix(field[texel], 1, when.At(texel))); });
}

void PlanetShape::SetEllipsoid(const Json& step) {
    const Json& axes = step.at("axes");
    // Half axes in metres, all three needed and none of them 0. A ray from the centre leaves the
    // ellipsoid at 1 / |direction / axes|; with an axis of 300 km and a radius of 260 km that is a
    // height of 40 km. Earlier heights are overwritten, so this belongs before the steps that add
    // to them.
    const Double3 inverse(1 / Number(axes, 0), 1 / Number(axes, 1), 1 / Number(axes, 2));
    grid.ForEach(
        [&](int texel) { height[texel] = float(1 / Scale(grid.DirectionOf(texel), inverse).magnitude() - radius); });
}

void PlanetShape::Smooth(const Json& step) {
    for (int times = step.value("times", 1); times > 0; --times) height = grid.Blurred(height);
}

void PlanetShape::CutCanyon(const Json& step) {
    std::vector<float>& field = FieldCalled(step.value("name", "canyon"));
    const double depth = step.at("depth");
    struct Point {
        Double3 place;  // km
        double half;
    };
    std::vector<Point> path;
    double widest = 0;
    for (const Json& entry : step.at("path")) {
        // Points are kept in km on the sphere, so that distances compare directly with the half
        // widths. Two points in a row must differ, as the way between them is divided by its
        // length.
        path.push_back({DirectionOf(Number(entry, 0), Number(entry, 1)) * (radius / 1000), Number(entry, 2) / 2});
        widest = std::max(widest, path.back().half);
    }
    const int seed = nextSeed;
    grid.ForEach([&](int texel) {
        const Double3 here = grid.DirectionOf(texel) * (radius / 1000);
        // Counted in half widths, which change evenly from point to point. A path of fewer than
        // two points leaves this value huge and cuts nothing.
        double nearest = 1e9;  // in half widths
        for (std::size_t i = 1; i < path.size(); ++i) {
            const Double3 way = path[i].place - path[i - 1].place;
            const double part = std::clamp(Double3::Dot(here - path[i - 1].place, way) / way.sqrMagnitude(), 0.0, 1.0);
            // The chord runs below the ground.
            const Double3 point = (path[i - 1].place + way * part).normalized() * (radius / 1000);
            nearest = std::min(nearest, Double3::Distance(here, point) / Mix(path[i - 1].half, path[i].half, part));
        }
        // The noise widens the canyon to 1.45 times at most, and 1.1 * 1.45 is about 1.6: beyond 2
        // there is nothing to cut, and the noise can be spared.
        if (nearest > 2) return;
        const double inside =
            1 - SmoothStep(0.72, 1.1, nearest / (1 + 0.45 * Noise(grid.DirectionOf(texel), 9, 4, seed)));
        field[texel] = std::max(field[texel], float(inside));
        // Down in two walls with a terrace between them: 55% of the depth is reached at 0.35, the
        // rest falls from 0.55 on. A depth of 4000 m has its terrace at 2200 m.
        height[texel] -= float(depth * (0.55 * SmoothStep(0, 0.35, inside) + 0.45 * SmoothStep(0.55, 1, inside)));
    });
}

void PlanetShape::RaiseVolcanoes(const Json& step) {
    std::vector<float>&volcano = FieldCalled("volcano"), &caldera = FieldCalled("caldera");
    int seed = nextSeed;
    for (const Json& entry : step.at("list")) {
        // The entry gives the whole width in km; times 500 that is half of it in metres, and over
        // the radius an angle. The top is in metres.
        const double size = Number(entry, 2) * 500 / radius, top = Number(entry, 3);
        const double crater = Number(entry, 4) / Number(entry, 2);  // of the whole width
        ++seed;
        grid.ForEachIn(
            {{DirectionOf(Number(entry, 0), Number(entry, 1)), 1.1 * size}}, [&](int, int texel, double away) {
                // 0 in the middle, 1 at the foot. The noise moves the foot by at most 0.06, which
                // the cap of 1.1 radii leaves room for.
                const double t =
                    std::max(0.0, away / size + 0.06 * Noise(grid.DirectionOf(texel), Number(entry, 2) / 6, 4, seed));
                if (t >= 1) return;
                // A short cliff around the foot gives the first fifth of the height, the cone the
                // rest.
                const double slope = 0.2 * SmoothStep(1, 0.9, t) + 0.8 * std::pow(1 - t, 1.2);
                const double inside = SmoothStep(1.1 * crater, 0.85 * crater, t);
                // The floor is level but never above the slope. For a crater a fifth as wide as
                // the mountain it lies at 0.8 * (1 - 0.22), or 0.624 of the top.
                height[texel] += float(top * Mix(slope, std::min(slope, 0.8 * (1 - 1.1 * crater)), inside));
                volcano[texel] = std::max(volcano[texel], float(1 - t));
                caldera[texel] = std::max(caldera[texel], float(inside));
            });
    }
}

// Craters

namespace {
// `km` is the whole width, `depth` a factor on the usual depth. Age 0 is fresh and 1 worn; rays of
// 0 throw none.
struct Crater {
    Double3 middle;
    double km, depth, age, rays;
    int seed;
};

// In metres: small craters are 160 m deep a km of width, and from about 1.4 km on the depth grows
// much more slowly. 1 km gives 160 m, 10 km about 407 m.
double DepthOf(double km) { return std::min(160 * km, 204 * std::pow(km, 0.3)); }

// From the widest to the smallest. New floors wipe out old ground: they count from where the ground was before all.
void Dig(PlanetShape& shape, const std::vector<Crater>& craters) {
    std::vector<CubeGrid::Cap> caps;
    std::vector<double> before;
    for (const Crater& crater : craters) {
        caps.push_back({crater.middle, craterReach * crater.km * 500 / shape.radius});
        // Read for all craters before the first is dug, in the same order as the caps, whose
        // number finds both again below.
        before.push_back(shape.height[shape.grid.Nearest(crater.middle)]);
    }
    shape.grid.ForEachIn(caps, [&](int number, int texel, double away) {
        const Crater& crater = craters[number];
        const double t = away / (crater.km * 500 / shape.radius);
        // Age takes away up to 70%: the 407 m of a 10 km crater shrink to about 122 m at age 1.
        const double depth = DepthOf(crater.km) * crater.depth * (1 - 0.7 * crater.age);
        float& height = shape.height[texel];
        // Inside 0.55 radii only a quarter of the present relief stays: ground at 1000 m where the
        // middle once lay at 0 becomes 250 m. The levelling fades out just past the rim.
        const double levelled =
            t < 1.05 ? Mix(Mix(before[number], height, 0.25), height, SmoothStep(0.55, 1.05, t)) : height;
        height = float(levelled + depth * CraterShape(t, crater.km, crater.age));
    });
}

void ThrowRays(PlanetShape& shape, std::vector<float>& field, const Crater& crater) {
    const double size = crater.km * 500 / shape.radius, reach = 5 + 17 * crater.rays;
    const Double3 east =
        Double3::Cross(crater.middle, std::abs(crater.middle.y) < 0.9 ? Double3::up : Double3::right).normalized();
    const Double3 north = Double3::Cross(crater.middle, east);
    shape.grid.ForEachIn({{crater.middle, std::min(pi, reach * size)}}, [&](int, int texel, double away) {
        const double t = away / size;
        const Double3 direction = shape.grid.DirectionOf(texel);
        // The heading from the crater, placed on a circle in noise space. Distance plays no part
        // in it, so the streaks run straight outwards; the second noise below breaks them up along
        // their way.
        const Double3 around =
            Double3(Double3::Dot(direction, east), Double3::Dot(direction, north), 0).normalized() * 7.0;
        const double streaks = SmoothStep(0.05, 0.75, SpaceFractal(around, 2, crater.seed)) *
                               SmoothStep(-0.6, 0.4, shape.Noise(direction, crater.km, 3, crater.seed + 7));
        // Streaks fade to nothing at the full reach, 22 radii for rays of 1, and a glow dies away
        // quickly from the rim.
        const double bright =
            (0.6 + 0.4 * crater.rays) * (streaks * (1 - t / reach) + 1.1 * std::exp(-0.6 * std::max(0.0, t - 1)));
        field[texel] = std::max(field[texel], float(bright));
    });
}
}

void PlanetShape::DigCraters(const Json& step) {
    const double depth = step.value("depth", 1.0);
    std::vector<Crater> craters;
    if (const Json* random = json::Find(step, "random")) {
        const When when(*this, json::Find(step, "when"));
        const double least = Number(*random, 0), greatest = Number(*random, 1), cover = Number(*random, 2);
        const int seed = int(Number(*random, 3));
        const double surface = 4 * pi * radius * radius / 1e6;
        // A count for the wanted cover, before any are dropped. With a cover of 0.5, a least width
        // of 10 km and a radius of 600 km it is 0.5 * 4.52 million km² / 109, or some 20750 tries.
        for (int i = 0; i < int(cover * surface / (1.09 * least * least)); ++i) {
            // Drawn from the recipe's own seed and not from nextSeed, so that changes to other
            // steps leave these craters in their places.
            const auto chance = [&](int what) { return Hash01(i, what, 3, seed); };
            // Small ones are many: a quarter of the draws are wider than twice the least width, a
            // ninth wider than three times. An even draw of the y axis spreads the middles evenly
            // over the sphere. The lower bound keeps the root off 0.
            const double km = least / std::sqrt(std::max(chance(0), 1e-9)), up = 2 * chance(1) - 1;
            const Double3 middle = Double3(std::sqrt(1 - up * up), 0, 0).RotateY(2 * pi * chance(2)) + Double3::up * up;
            // Too wide ones are dropped, not drawn again. The condition acts as a chance and sees
            // the ground before any crater of this step is dug.
            if (km > greatest || chance(3) >= when.At(grid.Nearest(middle))) continue;
            craters.push_back({middle, km, depth, chance(4), 0, i});
        }
    }
    // Listed craters come as latitude, longitude, width in km, rays and a depth factor. They are
    // fresh and ignore the condition.
    if (const Json* list = json::Find(step, "list"))
        for (const Json& entry : *list)
            craters.push_back({DirectionOf(Number(entry, 0), Number(entry, 1)), Number(entry, 2),
                               depth * Number(entry, 4, 1), 0, Number(entry, 3), int(craters.size()) + 300});
    // Dig counts on this order, or wide floors would wipe out the small craters inside them. Equal
    // widths keep their order, so each run gives the same ground.
    std::stable_sort(craters.begin(), craters.end(), [](const Crater& a, const Crater& b) { return a.km > b.km; });
    // Made even when no crater throws rays, so that later conditions on "rays" find a field.
    std::vector<float>& rays = FieldCalled("rays");
    Dig(*this, craters);
    for (const Crater& crater : craters)
        if (crater.rays > 0) ThrowRays(*this, rays, crater);
}

void PlanetShape::TakeEarth() {
    constexpr double bend = 1300, bendKm = 7;  // metres: the known places form a grid, and coasts would show it
    const EarthData earth = EarthData::Read();
    std::vector<float>&dry = FieldCalled("dry"), &wood = FieldCalled("wood"), &snow = FieldCalled("snow");
    grid.ForEach([&](int texel) {
        const Double3 direction = grid.DirectionOf(texel);
        const auto noise = [&](int seed) { return Noise(direction, bendKm, 5, seed); };
        const Double3 bent = (direction + Double3(noise(1), noise(2), noise(3)) * (bend / radius)).normalized();
        // The planet's offset is added back, since the earth data is asked with the recipe's
        // longitudes.
        const double latitude = HeightOf(bent), east = std::atan2(bent.x, -bent.z) / degrees + longitude;
        const double metres = earth.HeightAt(latitude, east), up = std::max(metres, 0.0);
        // Land is flattened to a tenth above a base of 5 m, so 3000 m become 305 m. The sea bends
        // towards -296 m: 5400 m of depth become about -227 m. Both overwrite what earlier steps
        // made, so this step belongs first.
        const double land = 5 + 0.1 * up * SmoothStep(0, 12, up);
        const double sea = -6 - 290 * std::tanh(std::max(-metres, 0.0) / 5400);
        height[texel] = float(Mix(sea, land, SmoothStep(0.05, 0.6, earth.LandAt(latitude, east))));
        const EarthData::Climate climate = earth.ClimateAt(latitude, east);
        dry[texel] = climate.dry;
        wood[texel] = climate.wood;
        snow[texel] = climate.snow;
    });
}
