/*
 * Fetches the game's shapes by name and checks what comes with them: joints, pieces, colliders,
 * coarser meshes and marks. One test only wants every shape to build; the others hold single
 * shapes to numbers that have to change along with the shape.
 */
#include <gtest/gtest.h>

#include "engine/math/Bounds.h"
#include "engine/shapes/Shape.h"

TEST(Shapes, AllRecipesOfTheGameCanBeBuilt) {
    // With an empty list the loop would pass without trying anything.
    EXPECT_GT(Shapes::Names().size(), 40u);
    for (const std::string& name : Shapes::Names()) EXPECT_NO_THROW(Shapes::Get(name)) << name;
}

TEST(Shapes, CapsuleHasItsJointsDoorAndHull) {
    const Shape& capsule = Shapes::Get("Capsule");
    // The lines below index into the list, so a wrong size has to end the test here.
    ASSERT_EQ(capsule.joints.size(), 2u);
    EXPECT_EQ(capsule.joints[0].kind, ShapeJoint::Top);
    EXPECT_EQ(capsule.joints[0].position, Double3(0, 2.1, 0));
    EXPECT_EQ(capsule.joints[0].radius, .75);
    EXPECT_EQ(capsule.joints[1].kind, ShapeJoint::Foot);

    ASSERT_EQ(capsule.pieces.size(), 4u);
    EXPECT_EQ(capsule.pieces[1].name, "door");
    EXPECT_EQ(capsule.pieces[1].position, Double3(-.4, 1.1, .95));

    ASSERT_EQ(capsule.colliders.size(), 1u);
    double widest = 0, highest = 0;
    for (const Vector3& at : capsule.colliders[0].points) {
        widest = std::max<double>(widest, std::hypot(at.x, at.z));
        highest = std::max<double>(highest, at.y);
    }
    // Sixteen sides laid around a circle of 1.25 have their corners at 1.25 / cos(11.25 degrees) =
    // 1.27449.
    EXPECT_NEAR(widest, 1.27449, 1e-4);  // corners of 16 sides outside the circle of 1.25
    EXPECT_NEAR(highest, 2.1, 1e-6);
}

namespace {
Bounds BoundsOf(const MeshData& mesh) {
    Bounds bounds;
    for (const Vector3& at : mesh.positions) bounds.Add(Double3(at));
    return bounds;
}
}

TEST(Shapes, FromAfarTheSameIsDrawnWithFewerTriangles) {
    for (const char* name : {"Capsule", "Main_Engine", "Long_Tank", "Truss", "Docking_Port"}) {
        SCOPED_TRACE(name);
        const Shape& shape = Shapes::Get(name);
        // Counts three for each triangle, which makes no difference to a ratio.
        const auto count = [](const MeshData& mesh) {
            std::size_t corners = 0;
            for (const auto& triangles : mesh.subMeshes) corners += triangles.size();
            return corners;
        };
        const Bounds finest = BoundsOf(shape.mesh);
        ASSERT_FALSE(shape.coarser.empty());
        EXPECT_LT(count(shape.coarser[0].mesh), count(shape.mesh) * 0.6);
        for (const auto& [mesh, difference] : shape.coarser) {
            const Bounds coarse = BoundsOf(mesh);
            EXPECT_EQ(mesh.subMeshes.size(), shape.mesh.subMeshes.size());
            // The corners of the bounds may shift by less than twice the difference that comes
            // with the coarser mesh.
            EXPECT_LT((coarse.lowest - finest.lowest).magnitude(), 2 * difference);
            EXPECT_LT((coarse.highest - finest.highest).magnitude(), 2 * difference);
        }
    }
}

TEST(Shapes, ThrusterBlockTellsWhereItsJetsBlow) {
    Double3 sum;
    int jets = 0;
    for (const ShapeMark& mark : Shapes::Get("Thruster_Block").marks) {
        ASSERT_EQ(mark.kit, "jet");
        // Column 1 is where the kit's y axis points.
        const Double3 way = FromGlm(glm::dvec3(mark.place[1]));
        // A jet straight along y or z gives 1; one halfway between them would give 1.41, one along
        // x 0.
        EXPECT_NEAR(std::abs(way.y) + std::abs(way.z), 1, 1e-9);
        EXPECT_GT(Double3::Dot(way, FromGlm(glm::dvec3(mark.place[3]))), 0) << "away from the block";
        sum += way;
        ++jets;
    }
    EXPECT_EQ(jets, 4);
    EXPECT_LT(sum.magnitude(), 1e-9) << "two pairs that oppose each other";
}
