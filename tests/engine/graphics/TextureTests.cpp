/*
 * Checks pictures and shaders on their way from pixels or text to the graphics card and back. The
 * drawing tests cover a small target with one material and compare the numbers read from it; they
 * take their graphics context from the picture fixture, while tests of files and plain arithmetic
 * do without. Complaints about shaders are gathered by a log listener, which is taken off before
 * the comparison, because it writes into a local string.
 */
#include "engine/graphics/textures/Texture.h"

#include "engine/files/Files.h"
#include "engine/graphics/DirectDrawing.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/effects/BloomColorGrading.h"
#include "engine/graphics/shaders/Shader.h"
#include "engine/graphics/shaders/ShaderText.h"
#include "engine/graphics/textures/CopyPixels.h"
#include "tests/engine/graphics/TestPicture.h"

using TextureTest = PictureTest;

namespace {
// The second colour has alpha 0 and yet a red, green and blue of its own, so a comparison also
// notices when the colour of a see-through pixel gets lost.
constexpr glm::u8vec4 orange{255, 128, 0, 255}, clear{10, 20, 30, 0};

TextureLayout Cube(int size) {
    return {
        .format = PixelFormat::Rgba16F, .width = size, .height = size, .shape = TextureShape::Cube, .mipmaps = true};
}
}

TEST(Image, KeepsItsPixelsThroughFiles) {
    Image image(3, 2, clear);
    image.At(2, 1) = orange;  // top right
    const Image again = Image::Decode(image.ToPng());
    EXPECT_EQ(again.pixels, image.pixels);

    Image wide(16, 16, orange);
    const Image photo = Image::Decode(wide.ToJpeg(95));
    EXPECT_EQ(photo.width, 16);
    // JPEG does not keep pixels exactly, so a picture of one colour is compared, and with some
    // tolerance.
    EXPECT_NEAR(photo.At(8, 8).y, 128, 4);
    EXPECT_THROW(Image::Decode("no picture"), std::runtime_error);
}

TEST_F(TextureTest, APictureDrawnAndReadBackIsTheSame) {
    Image image(5, 4, orange);
    // One odd corner in a picture that is not square shows up flips and swapped sides. As its
    // alpha is 0, ordinary alpha blending would lose its colour.
    image.At(4, 0) = clear;  // bottom right
    RenderTexture target(5, 4);
    FullScreen::Copy(Texture(image), target);
    EXPECT_EQ(target.Read().pixels, image.pixels);
}

TEST_F(TextureTest, SlicesAndFacesAreCopiedWithAllTheirSizesAndConverted) {
    const RenderTexture from(Cube(8)), same(Cube(8));
    const RenderTexture slices(
        {.format = PixelFormat::Rgba8, .width = 4, .height = 4, .depth = 3, .shape = TextureShape::Array});
    // A cube face of 8 has the sizes 8, 4, 2 and 1. Each gets a red of its own, 0.25, 0.5, 0.75
    // and 1, so that a mixed-up size can be told by its colour.
    for (int mip = 0; mip < 4; ++mip) {
        Material plain(Shader::Make("TestPlain", R"(
#property colour _Color
#depth off
#vertex
#include "FullScreenVertex.glsl"
#fragment
out vec4 pixel;
void main() { pixel = _Color; }
)"));
        plain.Set("_Color", glm::vec4(mip + 1, 0, 0, 1) * 0.25f);
        DirectDrawing({{from, {3, mip}}}).Cover(plain);
    }
    CopySlice(from, 3, same, 5);
    // Size 2 was painted with (2 + 1) / 4 = 0.75, which a half float holds exactly.
    EXPECT_EQ(same.ReadNumbers({5, 2})[0].x, 0.75f);
    CopySlice(from, 3, slices, 2);
    // Expects the 0.25 of the 8 by 8 size, though the target has 4 by 4 pixels like the next size,
    // painted 0.5. The tolerance is for the 8 bits: the nearest step is 64 / 255, about 0.251.
    EXPECT_NEAR(slices.ReadNumbers({2, 0})[5].x, 0.25f, 0.01);
}

TEST_F(TextureTest, OneDrawFillsTwoPictures) {
    const Material both(Shader::Make("TestBoth", R"(
#depth off
#vertex
#include "FullScreenVertex.glsl"
#fragment
layout(location = 0) out vec4 paint;
layout(location = 1) out vec4 height;
void main() { paint = vec4(1, 0, 0, 1); height = vec4(0, 7, 0, 1); }
)"));
    // The 7 fits the half floats but would be cut to 1 in 8 bits, so it also shows that each
    // picture kept its own format.
    const RenderTexture first(4, 4, PixelFormat::Rgba8), second(4, 4, PixelFormat::Rgba16F);
    DirectDrawing({{first}, {second}}).Cover(both);
    EXPECT_EQ(first.ReadNumbers()[0].x, 1);
    EXPECT_EQ(second.ReadNumbers()[0].y, 7);
}

TEST_F(TextureTest, BrokenShadersNameFileAndLine) {
    std::string heard;
    const int listener = Log::Listen([&](const LogLine& line) { heard += line.text; });
    // The undeclared name is in the fourth line of this text, and that is the number the log must
    // give.
    const Material broken(Shader::Make(
        "TestBroken", "#property colour _Color\n#fragment\nout vec4 pixel;\nvoid main() { pixel = nothing; }\n"));
    RenderTexture target(4, 4);
    // Draws while the listener is still on, so that a complaint is heard even if it comes with the
    // first use of the shader.
    DirectDrawing({{target}}).Cover(broken);
    Log::StopListening(listener);
    EXPECT_NE(heard.find("TestBroken.glsl:4"), std::string::npos) << heard;
    try {
        Shader::Make("TestWrong", "\n#blend often\n");
        FAIL();
    } catch (const std::exception& error) {
        EXPECT_STREQ(error.what(),
                     "shaders/TestWrong.glsl:2: \"often\" is none of off, alpha, premultiplied, add, multiply");
    }
}

TEST(ShaderText, FindsEachFileByItsNameAlone) {
    const std::filesystem::path folder = Files::Content() / "shaders";
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
        if (file.is_directory()) continue;
        // FileOf gets the bare name and can give one path for it, so the second of two files with
        // the same name in different folders fails here.
        EXPECT_EQ(folder / ShaderText::FileOf(file.path().filename().string()), file.path()) << "two have one name";
    }
}

TEST_F(TextureTest, EveryShaderCompiles) {
    std::string complaints;
    const int listener = Log::Listen([&](const LogLine& line) {
        // Without its first letter the word matches both "Shader" and "shader".
        if (line.text.find("hader") != std::string::npos) complaints += line.text + "\n";
    });
    RenderTexture target(4, 4);
    for (const auto& file : std::filesystem::recursive_directory_iterator(Files::Content() / "shaders")) {
        if (file.path().extension() != ".glsl" || file.path().parent_path().filename() == "include") continue;
        const std::string text = ShaderText::CodeOf(file.path().filename().string());
        // Looking for main behind this mark keeps a main of the vertex part from counting. Where
        // the mark is missing the search begins at 0, since one from npos would find nothing.
        const std::size_t fragment = text.find("#fragment");  // without one of its own it is part of others
        if (text.find("void main", fragment == std::string::npos ? 0 : fragment) == std::string::npos) continue;
        if (text.find("#compute") != std::string::npos) continue;
        const Material look(Shader::Find(file.path().stem().string()));
        // Draws each pass, as a fault in a later one would not show from drawing the first.
        // Complaints add up, so one run names the broken shaders together.
        for (int pass = 0; pass < look.shader().passCount(); ++pass) DirectDrawing({{target}}).Cover(look, pass);
    }
    Log::StopListening(listener);
    EXPECT_EQ(complaints, "");
}

TEST(BloomColorGrading, HalvesThePictureUntilItIsTiny) {
    using Levels = std::vector<glm::ivec2>;
    // Sides are halved and rounded down: 135 gives 67, and 67 gives 33. Here the limit of 5 ends
    // the list.
    EXPECT_EQ(BloomColorGrading::LevelsFor({1920, 1080}, 5),
              (Levels{{960, 540}, {480, 270}, {240, 135}, {120, 67}, {60, 33}}));
    // Here the size ends it: after 8 by 8 would come 4 by 4, which is left out although three more
    // levels are allowed.
    EXPECT_EQ(BloomColorGrading::LevelsFor({32, 32}, 5), (Levels{{16, 16}, {8, 8}}));
}
