// Things to drop, stack and crash.
#pragma once

#include "engine/graphics/MeshData.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "tests/engine/TestScene.h"

// Starts physics for tests that need bodies. Things are made through the Add methods, then Fall
// drives the frames; a body that isn't passed to Fall gets no gravity from it, so a test can push
// that one by itself.
class BodiesTest : public SceneTest {
protected:
    BodiesTest() { Physics::Start(); }

    static constexpr Double3 gravity{0, -9.8, 0};

    static BoxCollider& AddBox(SceneObject& object, const Double3& size, const Double3& centre = {}) {
        return object.Add<BoxCollider>([&](BoxCollider& box) { box.size = size, box.centre = centre; });
    }

    RigidBody& AddBody(const Double3& position, const Double3& size = Double3::one) {
        SceneObject& object = scene.Add("body");
        object.transform.SetPosition(position);
        AddBox(object, size);
        return object.Add<RigidBody>();
    }

    // Its surface at y = 0
    Collider& AddSlab() {
        SceneObject& slab = scene.Add("slab");
        slab.transform.SetPosition({0, -0.5, 0});
        return AddBox(slab, {200, 1, 200});
    }

    // Squares of two triangles each
    template <class F> Collider& AddTerrain(F height, int squares = 20, double side = 10) {
        const auto mesh = std::make_shared<MeshData>();
        mesh->subMeshes.emplace_back();
        // 20 squares need 21 corners in a row; number 10 lies at 0, so the ground runs from -100
        // to 100. An odd number of squares is off centre: 5 run from -20 to 30.
        const int row = squares + 1, middle = squares / 2;
        for (int z = 0; z < row; ++z)
            for (int x = 0; x < row; ++x) {
                const double east = (x - middle) * side, north = (z - middle) * side;
                mesh->positions.push_back(Vector3(east, height(east, north), north));
            }
        for (int z = 0; z < squares; ++z)
            for (int x = 0; x < squares; ++x) {
                // Must match the order in which the corners were added, x fastest: with 21 in a
                // row, at(0, 1) of the first square is 21.
                const auto at = [&](int dx, int dz) { return std::uint32_t((z + dz) * row + x + dx); };
                // Both triangles wind so that their right-handed normals point up.
                mesh->subMeshes[0].insert(mesh->subMeshes[0].end(),
                                          {at(0, 0), at(0, 1), at(1, 1), at(0, 0), at(1, 1), at(1, 0)});
            }
        return scene.Add("terrain").Add<MeshCollider>([&](MeshCollider& made) { made.mesh = mesh; });
    }

    // Rounds up to whole frames: a positive time below one step still gives one, zero gives none.
    // Gravity goes in before the frame, so that the frame can use it.
    static void Fall(std::initializer_list<RigidBody*> bodies, double seconds) {
        for (double time = 0; time < seconds; time += Clock::stepLength) {
            for (RigidBody* body : bodies) body->AddForce(gravity * Clock::stepLength, ForceMode::VelocityChange);
            Frame::Run(Clock::stepLength);
        }
    }
};
