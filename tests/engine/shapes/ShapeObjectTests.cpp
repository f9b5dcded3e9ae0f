/*
 * Checks that a template which names a shape gets the shape's renderer, collider and pieces, and
 * that its copies share the mesh.
 */
#include "engine/shapes/ShapeObject.h"

#include <nlohmann/json.hpp>

#include "engine/fields/Json.h"
#include "engine/graphics/Renderer.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Template.h"
#include "tests/engine/TestScene.h"

using ShapeObjectTest = SceneTest;

TEST_F(ShapeObjectTest, TemplatesTakePiecesRenderersAndCollidersFromAShape) {
    // The child has the name of a piece, so its collider must land on that piece and not on a
    // second object.
    const Json json = nlohmann::json::parse(R"({"name": "Leg", "shape": "Small_Leg", "children": [
        {"name": "leg", "components": [{"type": "SphereCollider"}]}]})");
    SceneObject& leg = Template::Read(json).Copy(scene);
    EXPECT_TRUE(leg.Get<Renderer>());
    EXPECT_TRUE(leg.FindChild("Collider")->Get<ConvexCollider>());
    ASSERT_TRUE(leg.FindPath("leg/foot/pad"));
    // The template gives no position; this one comes from the shape.
    EXPECT_EQ(leg.FindChild("leg")->transform.localPosition(), Double3(.18, 0, 0));
    EXPECT_TRUE(leg.FindChild("leg")->Get<SphereCollider>()) << "the file's own child is the piece";

    SceneObject& other = Template::Read(json).Copy(scene);
    EXPECT_EQ(other.Get<Renderer>()->mesh, leg.Get<Renderer>()->mesh) << "meshes are shared";
}
