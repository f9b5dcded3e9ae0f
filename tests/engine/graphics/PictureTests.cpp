/*
 * Draws small scenes into a picture of 64 × 64 and compares single pixels with numbers that can be
 * worked out by hand. The scenes cover light and paint, coarser meshes, mirrored objects, depth
 * over long distances, two cameras on one target, the source of shader values, missing shaders and
 * meshes, outlines, and drawings made from buffers. Where light would disturb, a flat shader shows
 * the bare colour.
 */
#include <gmock/gmock.h>

#include "engine/graphics/ExtraDraw.h"
#include "engine/graphics/Lighting.h"
#include "engine/graphics/effects/Outline.h"
#include "engine/graphics/shaders/GpuBuffer.h"
#include "engine/graphics/shaders/Shader.h"
#include "tests/engine/graphics/TestPicture.h"

namespace {
constexpr const char* flatShader = R"(
#property colour _Color
#fragment
out vec4 pixel;
void main() { pixel = _Color; }
)";

class SceneryTest : public PictureTest {
protected:
    SceneryTest() {
        Shader::Make("TestFlat", flatShader);
        Lighting::Reset();
    }
    static std::shared_ptr<Material> Flat(const Colour& colour) {
        auto material = std::make_shared<Material>("TestFlat");
        material->Set("_Color", colour);
        return material;
    }
    Renderer& AddFlatBox(Double3 position, const Colour& colour, Vector3 half = Vector3(1)) {
        Renderer& box = AddBox(position, half);
        box.materials = {Flat(colour)};
        return box;
    }
};
const Colour red(1, 0, 0), green(0, 1, 0), blue(0, 0, 1);
}

TEST_F(SceneryTest, PaintShowsSunlightTimesItsColour) {
    // Full sun on grey paint without gloss: strength × colour of light × paint, all linear.
    Renderer& box = AddBox({0, 0, 5});
    box.materials[0]->Set("_Color_1", glm::vec4(0.5f, 0.25f, 0.125f, 1));
    box.materials[0]->Set("_Color_1_Smoothness", 0);
    Lighting::ambient = {};
    Light& sun = scene.Add("Sun").Add<Light>();
    sun.strength = 40;
    const glm::vec4 lit = PixelAt(32, 32);
    EXPECT_NEAR(lit.x, 20, 1.5) << "targets hold more than a screen shows";
    // Taking blue off removes what is added to all three alike: (0.5 - 0.125) / (0.25 - 0.125) =
    // 3.
    EXPECT_NEAR((lit.x - lit.z) / (lit.y - lit.z), 3, 0.05);
    // The face towards the camera now lies on the far side from the sun and, without ambient
    // light, is black.
    sun.transform().LookAlong({0, 0, -1});
    EXPECT_EQ(PixelAt(32, 32).x, 0);
}

TEST_F(SceneryTest, ACoarserMeshIsDrawnWhereItDiffersByLessThanAPixel) {
    Renderer& box = AddFlatBox({0, 0, 5}, red, Vector3(0.5f));
    box.mesh->coarser = std::make_shared<Mesh>(Box(Vector3(4)));  // far too large, so that it shows
    // One unit spans 55.4 pixels at distance 1. So 0.1 is about 1.1 pixels at distance 5, which
    // keeps the fine mesh, and 0.28 at distance 20, which allows the coarse one.
    box.mesh->difference = 0.1;
    // The small box ends about 6 pixels from the middle, so the pixel at 40 can be covered by the
    // coarse mesh alone.
    EXPECT_EQ(PixelAt(40, 32).x, 0);
    box.transform().SetPosition({0, 0, 20});
    EXPECT_EQ(PixelAt(40, 32).x, 1);
}

TEST_F(SceneryTest, AMirroredObjectShowsItsLitSide) {
    Renderer& box = AddBox({0, 0, 5});
    scene.Add("Sun").Add<Light>();
    const glm::vec4 plain = PixelAt(32, 32);
    // Mirroring turns the order of the corners around; unless the drawing allows for that, the
    // near face is culled and the inside shows.
    box.transform().SetLocalScale({1, 1, -1});
    EXPECT_NEAR(PixelAt(32, 32).x, plain.x, 0.01);
    // Guards against two black pictures agreeing.
    EXPECT_GT(plain.x, 0.5);
}

TEST_F(SceneryTest, TheNearerSurfaceWinsFromAHandToAcrossTheSolarSystem) {
    camera.nearPlane = 0.3;
    camera.farPlane = 13e6;
    SceneObject &front = AddFlatBox({}, red).object(), &back = AddFlatBox({}, blue).object();
    for (double distance = 0.4; distance < 12e6; distance *= 7) {
        SCOPED_TRACE(distance);
        // Size grows with distance, so the boxes fill the same part of the picture. Their half
        // thickness of 0.0001 stays well below the gap of 0.001, both times the distance, so they
        // do not touch.
        const Double3 thin{distance, distance, distance * 1e-4};
        front.transform.SetLocalScale(thin);
        back.transform.SetLocalScale(thin);
        front.transform.SetPosition({0, 0, distance});
        back.transform.SetPosition({0, 0, distance * 1.001});
        EXPECT_EQ(PixelAt(32, 32).x, 1);
        back.transform.SetPosition({0, 0, distance * 0.999});
        EXPECT_EQ(PixelAt(32, 32).x, 0);
    }
}

TEST_F(SceneryTest, ALaterCameraKeepsTheColourOfTheEarlierOne) {
    AddFlatBox({0, 0, 5}, green, {1.5f, 1.5f, 1}).object().layer = Layer::Scaled;
    AddFlatBox({0, 0, 50}, red).object().layer = Layer::Default;
    camera.layers = Layer::Mask(Layer::Scaled);
    Camera& world = scene.Add("World camera").Add<Camera>();
    world.target = camera.target;
    world.layers = Layer::Mask(Layer::Default);
    // Keeps the colours of the first camera but forgets its depths.
    world.clear = CameraClear::Depth;
    world.order = 1;
    camera.Render();
    world.Render();
    const auto pixels = camera.target->ReadNumbers();
    EXPECT_EQ(pixels[32 * 64 + 32], glm::vec4(1, 0, 0, 1)) << "further away, but in front after the depth was cleared";
    // Green reaches 1.5 / 4 · 55.4 = 21 pixels from the middle, red at 50 just about 1, so this
    // pixel still shows the first camera.
    EXPECT_EQ(pixels[32 * 64 + 42], glm::vec4(0, 1, 0, 1));
    EXPECT_EQ(pixels[2 * 64 + 2], glm::vec4(0));
}

TEST_F(SceneryTest, ValuesComeFromTheNearestBlockThatSetsThem) {
    Renderer& box = AddFlatBox({0, 0, 5}, red);
    const Material bare("TestFlat");
    box.materials = {std::make_shared<Material>(bare)};
    EXPECT_EQ(PixelAt(32, 32), glm::vec4(1)) << "the shader's default";
    PropertyBlock block;
    const auto set = [&](PropertyBlock& where, const Colour& colour) { where.Set("_Color", colour); };
    set(Graphics::globals, green);
    EXPECT_EQ(PixelAt(32, 32), green.Linear());
    set(*box.materials[0], blue);
    EXPECT_EQ(PixelAt(32, 32), blue.Linear());
    set(block, red);
    box.SetBlock(block);
    EXPECT_EQ(PixelAt(32, 32), red.Linear());
    set(block, green);
    // Meant for the first material slot, and stronger than the block for the whole box.
    box.SetBlock(0, block);
    EXPECT_EQ(PixelAt(32, 32), green.Linear());
    // Shared with whatever is drawn later, so the green must not stay.
    Graphics::globals.Clear();
}

TEST_F(SceneryTest, WhatIsMissingShowsInALoudColourAndIsLoggedOnce) {
    int lines = 0;
    const int listener = Log::Listen([&](const LogLine&) { ++lines; });
    Renderer& box = AddBox({0, 0, 5});
    box.materials = {std::make_shared<Material>("NoSuchShader")};
    const glm::vec4 loud(1, 0, 1, 1);
    EXPECT_EQ(PixelAt(32, 32), loud);
    EXPECT_EQ(PixelAt(32, 32), loud);
    // Another material with the same missing name adds no line.
    const Material again("NoSuchShader");
    EXPECT_EQ(lines, 1);
    box.mesh = nullptr;
    EXPECT_EQ(PixelAt(32, 32), loud);
    EXPECT_EQ(PixelAt(32, 32), loud);
    EXPECT_EQ(lines, 2);
    Log::StopListening(listener);
}

TEST_F(SceneryTest, AnOutlineRunsAroundItsObject) {
    AddFlatBox({0, 0, 5}, red).object().Add<Outline>([](Outline& outline) {
        outline.colour = green;
        // Widths are counted for a picture 1080 high: 33.75 · 64 / 1080 = 2.
        outline.width = 2 * 1080 / 64.0;  // two of our pixels
    });
    // Nearer and very flat: it crosses the middle row but stays clear of row 40, where the outline
    // is looked for.
    AddFlatBox({0, 0, 3}, blue, {0.5f, 0.1f, 0.1f});
    camera.Render();
    const auto pixels = camera.target->ReadNumbers();
    // The front face ends 4 units away: 32 + 32 ÷ (4 · tan 30°) = 45.9.
    EXPECT_EQ(pixels[40 * 64 + 43].x, 1);
    EXPECT_GT(pixels[40 * 64 + 46].y, 0.9);
    EXPECT_EQ(pixels[40 * 64 + 50], glm::vec4(0));
    EXPECT_EQ(pixels[32 * 64 + 32].z, 1) << "no line where things stand before it";
}

TEST_F(SceneryTest, ShadersCanMakeWhatTheyDrawFromBuffers) {
    Shader::Make("TestSheet", R"(
#cull off
#vertex
layout(std430) readonly buffer sheet { float place[]; };
void main() {
    int i = gl_VertexID * 3;
    gl_Position = worldToScreen * vec4(ObjectToWorld(vec3(place[i], place[i + 1], place[i + 2] + gl_InstanceID)), 1);
}
#fragment
out vec4 pixel;
void main() { pixel = vec4(0, 1, 0, 1); }
)");
    // No mesh is involved: the vertex stage fetches its corners from the buffer by gl_VertexID,
    // three floats each, and the second copy lies one unit further away.
    ExtraDrawing drawing{
        .material = std::make_shared<Material>("TestSheet"), .corners = 3, .copies = 2, .camera = camera};
    const std::vector<Vector3> corners = {{-9, -9, 3}, {9, -9, 3}, {0, 9, 3}};
    drawing.values.Set("sheet", std::make_shared<GpuBuffer>(corners));
    ExtraDraw(drawing);
    EXPECT_EQ(PixelAt(32, 32).y, 1);
    Camera& other = scene.Add("Other").Add<Camera>();
    other.target = std::make_shared<RenderTexture>(8, 8);
    other.clear = CameraClear::Colour;
    other.Render();
    EXPECT_EQ(other.target->ReadNumbers()[4 * 8 + 4].y, 0) << "meant for the first camera only";
    // Ends the frame in which the drawing was asked for.
    RunFrames(1);
    EXPECT_EQ(PixelAt(32, 32).y, 0) << "only in the frame it was asked in";
}
