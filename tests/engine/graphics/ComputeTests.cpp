/*
 * Runs two small kernels and reads back what they wrote into buffers, at once through Read or in a
 * later frame through ReadBack. Pictures, buffers and numbers are handed to a ComputeShader by
 * name, then Run starts one of its passes. A ReadBack answer is tied to an asker and is dropped
 * when that object is destroyed first.
 */
#include "engine/graphics/shaders/ComputeShader.h"

#include "engine/graphics/shaders/GpuBuffer.h"
#include "engine/graphics/shaders/Shader.h"
#include "engine/graphics/textures/ReadBack.h"
#include "tests/engine/graphics/TestPicture.h"

namespace {
// Counts the pixels of each tone and turns points about; reads records that are three floats long.
constexpr const char* kernels = R"(
#property int count 0
#property float turn 0
#pass CountTones
#compute
layout(local_size_x = 8, local_size_y = 8) in;
layout(rgba8) readonly uniform image2D picture;
layout(std430) buffer tones { int found[]; };
void main() {
    if (any(greaterThanEqual(ivec2(gl_GlobalInvocationID.xy), imageSize(picture)))) return;
    atomicAdd(found[int(imageLoad(picture, ivec2(gl_GlobalInvocationID.xy)).r * 255 + 0.5)], 1);
}
#pass Turn
#compute
layout(local_size_x = 32) in;
struct Point { float x, y, z; };
layout(std430) buffer points { Point all[]; };
void main() {
    uint i = gl_GlobalInvocationID.x;
    if (i >= count) return;
    Point p = all[i];
    all[i] = Point(p.x * cos(turn) - p.y * sin(turn), p.x * sin(turn) + p.y * cos(turn), p.z);
}
)";

using ComputeTest = PictureTest;
}

TEST_F(ComputeTest, KernelsCountAndTurnWhatTheyAreGiven) {
    ComputeShader shader(Shader::Make("TestKernels", kernels));
    // Neither 19 nor 7 divides by 8, so groups of 8 × 8 reach past the border; the kernel must
    // skip those pixels, or tone 0 would be counted too often.
    Image image(19, 7, {0, 0, 0, 255});
    for (int x = 0; x < 19; ++x) image.At(x, 3).x = 200;
    shader.Set("picture", std::make_shared<Texture>(image, PixelFormat::Rgba8));
    // One counter of 4 bytes for each of the 256 tones.
    const auto tones = std::make_shared<GpuBuffer>(256, 4);
    shader.Set("tones", tones);
    shader.Run("CountTones", 19, 7);
    const std::vector<int> found = tones->Read<int>();
    EXPECT_EQ(found[200], 19);
    EXPECT_EQ(found[0], 19 * 6);

    const std::vector<Vector3> points = {{1, 0, 5}, {0, 2, 6}, {3, 0, 7}};
    const auto buffer = std::make_shared<GpuBuffer>(points);
    shader.Set("points", buffer);
    // The group of 32 also covers the third point; the count keeps the kernel off it.
    shader.Set("count", 2);
    // A quarter turn takes (1, 0) to (0, 1) and (0, 2) to (-2, 0).
    shader.Set("turn", pi / 2);
    shader.Run("Turn", 2);
    const std::vector<Vector3> turned = buffer->Read<Vector3>();
    EXPECT_NEAR(turned[0].y, 1, 1e-5);
    EXPECT_NEAR(turned[1].x, -2, 1e-5);
    EXPECT_EQ(turned[2], points[2]) << "beyond the count";
}

TEST_F(ComputeTest, AnswersComeInALaterFrameUnlessTheAskerIsGone) {
    const GpuBuffer buffer(std::vector<int>{4, 7});
    SceneObject& rocket = scene.Add("Rocket");
    std::vector<int> answer;
    int forNobody = 0;
    ReadBack::Of(buffer, &scene, [&](ReadBack::Data data) { answer = data.As<int>(); });
    ReadBack::Of(buffer, &rocket, [&](ReadBack::Data) { ++forNobody; });
    EXPECT_TRUE(answer.empty());
    rocket.DestroyNow();
    for (int i = 0; i < 100 && answer.empty(); ++i) RunFrames(1);
    EXPECT_EQ(answer, (std::vector<int>{4, 7}));
    // Brings outstanding answers to an end, so that the zero below cannot merely mean "too early".
    ReadBack::Finish();
    EXPECT_EQ(forNobody, 0);
}
