// Things that fall on real ground, on all planets.
#include <deque>
#include <random>
#include <set>

#include "game/space/terrain/GroundPiece.h"
#include "tests/engine/physics/TestBodies.h"
#include "tests/game/space/terrain/RealGround.h"

namespace {
// How many places of each planet. More for a thorough look: GROUND_PLACES=1000
int PlaceCount() {
    const char* wanted = std::getenv("GROUND_PLACES");
    return wanted ? std::atoi(wanted) : 40;
}

class SolidGround : public BodiesTest {
protected:
    struct Place {
        Double3 point;   // on the planet
        Double3 origin;  // in the scene
        Double3 up;
        std::vector<GroundPiece::Result> pieces;
        std::vector<const Collider*> solid;
    };

    int quadCount = 0;  // as many as the planet's size asks for
    // The face whose yDir lies nearest to the direction wins, and dividing by y puts the point on
    // that face, from -1 to 1 each way. With quadCount 4, 0.5 gives cell int(0.75 * 4) = 3;
    // exactly 1 would give 4, which the clamp brings back to 3.
    QuadID QuadAt(const Double3& direction) {
        const PlaneBase* on = &PlaneBase::All()[0];
        for (const PlaneBase& face : PlaneBase::All())
            if (Double3::Dot(direction, face.yDir) > Double3::Dot(direction, on->yDir)) on = &face;
        const Double3 p = on->ToPlaneSpace(direction);
        const auto cell = [this](double at) { return std::clamp(int((at + 1) / 2 * quadCount), 0, quadCount - 1); };
        return {on->plane, on->dir, cell(p.x / p.y), cell(p.z / p.y)};
    }

    // Anywhere; on seams, where four pieces meet; on edges and in corners of the cube
    Double3 Choose(int kind) {
        const double a = part(random), b = part(random);
        // Moves a coordinate to the nearest border between cells: with quadCount 4, 0.3 becomes
        // round(2.6) = 3, and that is 0.5 again on the face.
        const auto onSeam = [this](double at) { return std::round((at + 1) / 2 * quadCount) / quadCount * 2 - 1; };
        const Double3 ways[] = {
            {a, b, 1}, {onSeam(a), b, -1}, {onSeam(a), 1, onSeam(b)}, {1, a, -1}, {1, 1, a < 0 ? -1.0 : 1.0}};
        return ways[kind % 5].normalized();
    }

    // Moves the place from the planet to its own spot in the scene, on a grid 20 wide with 2000
    // between neighbours: number 45 stands at (10000, 0, 4000). Subtracting `point` keeps scene
    // coordinates small and the places apart.
    Place& Prepare(const HeightSampler& ground, const Double3& direction, int number) {
        Place& place = places.emplace_back();
        place.up = direction;
        place.point = direction * (ground.radius + ground.GetTerrainHeight(direction));
        place.origin = Double3(number % 20, 0, number / 20) * 2000;
        // A cross product with a nearly parallel axis would be close to zero, so near the poles
        // another axis is taken.
        const Double3 side = Double3::Cross(direction, std::abs(direction.y) < 0.9 ? Double3::up : Double3::right);
        const Double3 along = Double3::Cross(direction, side.normalized());
        // The 25 samples are 30 m apart, closer than a piece is wide, and many hit the same piece.
        // The set keeps each piece once, so no ground is laid double.
        std::set<QuadID> quads;
        for (int x = -2; x <= 2; ++x)
            for (int z = -2; z <= 2; ++z)
                quads.insert(QuadAt(place.point + side.normalized() * (x * 30.0) + along * (z * 30.0)));
        for (const QuadID& id : quads) {
            // This reference holds only until the next emplace_back, which may move the elements
            // of the vector.
            const auto& piece = place.pieces.emplace_back(GroundPiece::Make(id.GetCoords(quadCount), ground));
            SceneObject& object = scene.Add("ground");
            grounds.push_back(&object);
            object.transform.SetPosition(place.origin + piece.place - place.point);
            place.solid.push_back(&object.Add<MeshCollider>([&](MeshCollider& collider) {
                collider.mesh = piece.mesh;
                collider.ground = piece.shape;
            }));
        }
        return place;
    }

    // Above the triangles, along the plumb line; nothing beside them
    static std::optional<double> HeightAbove(const Place& place, const Double3& position) {
        // Undoes the shift made in Prepare, because only in the planet's own coordinates does down
        // point to the origin.
        const Double3 here = position - place.origin + place.point, down = -here.normalized();
        for (const auto& piece : place.pieces) {
            const auto& corners = piece.mesh->positions;
            const auto& triangles = piece.mesh->subMeshes[0];
            for (std::size_t i = 0; i < triangles.size(); i += 3) {
                const Double3 a = Double3(corners[triangles[i]]) + piece.place - here;
                const Double3 ab = Double3(corners[triangles[i + 1]]) - Double3(corners[triangles[i]]);
                const Double3 ac = Double3(corners[triangles[i + 2]]) - Double3(corners[triangles[i]]);
                // Cuts the plumb line with the triangle by Cramer's rule: u and v say where in the
                // triangle it passes, and the returned value is the way along `down`. It is
                // negative for a point under the ground, so a body that fell through fails the
                // height check.
                const Double3 p = Double3::Cross(down, ac), q = Double3::Cross(-a, ab);
                const double size = Double3::Dot(ab, p), u = Double3::Dot(-a, p) / size,
                             v = Double3::Dot(down, q) / size;
                // The small slack keeps a line that runs exactly through a shared side from
                // missing both triangles by rounding.
                if (u >= -1e-9 && v >= -1e-9 && u + v <= 1 + 1e-9) return Double3::Dot(ac, q) / size;
            }
        }
        return {};
    }

    static double DistanceTo(const Place& place, const Double3& position) {
        double nearest = 100;
        for (const Collider* piece : place.solid)
            nearest = std::min(nearest, Double3::Distance(piece->ClosestPoint(position), position));
        return nearest;
    }

    // The fixed seed gives the same places, speeds and turns at each run, as long as the order of
    // draws stays the same.
    std::mt19937 random{11};
    std::uniform_real_distribution<double> part{-1, 1};
    // A deque, because Falling keeps pointers to places while more are added at the back; a vector
    // could move them.
    std::deque<Place> places;
    std::vector<SceneObject*> grounds;
};
}

TEST_F(SolidGround, LetsNothingThroughWhereverAndHoweverFastItFalls) {
    struct Falling {
        const Place* place;
        RigidBody* body;
        const char* what;
        double size;  // to its lowest point, at least
        double speed;
    };
    for (const char* planet : {"Earth", "Moon", "Mars", "Mercury", "Venus", "Phobos", "Deimos"}) {
        SCOPED_TRACE(planet);
        const HeightSampler& ground = GroundOf(planet);
        std::vector<Falling> all;
        places.clear();
        // Pieces come out 120 to 240 m wide on average. If radius * pi / 480 is 100, log2 is cut
        // to 6 and there are 2 << 6 = 128 pieces along a quarter turn of 24000 m, 187.5 m each.
        quadCount = 2 << int(std::log2(ground.radius * pi / 480));
        for (int i = 0; i < PlaceCount(); ++i) {
            const Place& place = Prepare(ground, Choose(i), i);
            // Spreads speeds evenly over the powers of ten from 1 to 1000 m/s: a draw of 0 gives
            // about 32.
            const double speed = std::pow(1000, (part(random) + 1) / 2);
            const auto drop = [&](const char* what, double aside, double size, auto addShape) {
                SceneObject& object = scene.Add(what);
                const Double3 way = Double3::Cross(place.up, std::abs(place.up.y) < 0.9 ? Double3::up : Double3::right);
                const Double3 beside = place.origin + way * aside + place.up * 100;
                // Starts 11 to 13 m above the triangles themselves, also on a slope: if `beside`
                // is 103 above them and the draw is 0.5, it goes down 90.5 and leaves 12.5.
                const Double3 start =
                    beside - place.up * (HeightAbove(place, beside).value_or(100) - 12 - part(random));
                object.transform.SetPose(start, FromEuler({90 * part(random), 90 * part(random), 0}));
                addShape(object);
                RigidBody& body = object.Add<RigidBody>();
                body.SetVelocity(place.up * -speed);
                all.push_back({&place, &body, what, size, speed});
            };
            drop("ball", 0, 0.5, [](SceneObject& object) { object.Add<SphereCollider>(); });
            drop("box", 8, 0.5, [](SceneObject& object) { object.Add<BoxCollider>(); });
            // Three boxes in a row, 6 long and 1.2 wide. Lying on its side, the rocket has its
            // centre only 0.6 above the ground, hence that size.
            drop("rocket", -8, 0.6, [](SceneObject& object) {
                for (int stage = -1; stage <= 1; ++stage)
                    object.Add<BoxCollider>([&](BoxCollider& box) {
                        box.size = {1.2, 2, 1.2}, box.centre = {0, stage * 2.0, 0};
                    });
            });
        }
        for (int step = 0; step < 150; ++step) {
            // Each place has its own down, so the pull is given body by body, as a change of
            // velocity that does not depend on mass.
            for (const Falling& one : all)
                one.body->AddForce(one.place->up * (-9.8 * Clock::stepLength), ForceMode::VelocityChange);
            Frame::Run(Clock::stepLength);
        }
        for (const Falling& one : all) {
            const auto height = HeightAbove(*one.place, one.body->transform().position());
            if (!height) {  // slid or rolled away: it must not have gone down a hole
                const Double3 way = one.body->transform().position() - one.place->origin;
                // Fails within about 26 degrees of straight down: 10 aside and 100 down is a fall
                // through a hole, 100 aside and 40 down is a slope.
                EXPECT_GT(Double3::Dot(way, one.place->up), -way.magnitude() * 0.9) << one.what;
                continue;
            }
            SCOPED_TRACE(std::string(one.what) + " at " + std::to_string(one.speed) + " m/s, " +
                         one.place->up.ToString());
            // On a slope the plumb line is longer than the way to the ground, never shorter.
            const bool rests = one.body->velocity().IsShorterThan(0.5);
            EXPECT_GT(*height, one.size - (rests ? 0.05 : 0.3));
            const bool lies = one.body->velocity().IsShorterThan(0.05);
            // Only for a ball is the way from centre to ground the same however it lies.
            if (!lies || one.what != std::string("ball")) continue;
            EXPECT_NEAR(DistanceTo(*one.place, one.body->transform().position()), one.size, 0.05);
        }
        for (const Falling& one : all) one.body->object().Destroy();
        // The exchange leaves `grounds` empty, so the next planet does not destroy these objects a
        // second time.
        for (SceneObject* piece : std::exchange(grounds, {})) piece->Destroy();
        Frame::Run(Clock::stepLength);
    }
}
