/*
 * Holds the surrounding light and works it out. An AmbientProbe weighs nine values by the
 * direction a surface faces, while MirrorSky draws the sky material into the six faces of a cube
 * and makes that the reflection.
 */
#include "engine/graphics/Lighting.h"

#include "engine/graphics/DirectDrawing.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/drawing/CubeFace.h"
#include "engine/graphics/textures/RenderTexture.h"

std::shared_ptr<Material> Lighting::sky;
AmbientProbe Lighting::ambient = AmbientProbe::Uniform(Colour::FromHex("#DCE9F5"), 0.5);
double Lighting::ambientStrength = 1;
std::shared_ptr<const Texture> Lighting::reflection;
double Lighting::reflectionStrength = 1;

namespace {
// The order must match that of AmbientProbe::values, as LightOn pairs them by index.
std::array<float, 9> Shapes(const Vector3& n) {
    return {1, n.y, n.z, n.x, n.x * n.y, n.y * n.z, 3 * n.z * n.z - 1, n.x * n.z, n.x * n.x - n.y * n.y};
}

std::shared_ptr<RenderTexture> skyPicture;

void DrawFaces(const Material& sky, const RenderTexture& cube) {
    for (int face = 0; face < 6; ++face)
        DirectDrawing({{cube, {face, 0}}}, CubeFace::Of(face).WorldToScreen()).Cover(sky);
}
}

AmbientProbe AmbientProbe::Uniform(const Colour& colour, double strength) {
    AmbientProbe probe;
    // The first shape is 1 for every direction and the other values stay 0, so the light is the
    // same on all sides.
    probe.values[0] = Vector3(colour.Linear()) * float(strength);
    return probe;
}

Vector3 AmbientProbe::LightOn(const Vector3& normal) const {
    const auto shapes = Shapes(normal);
    Vector3 light(0);
    for (int i = 0; i < 9; ++i) light += values[i] * shapes[i];
    return light;
}

void Lighting::MirrorSky() {
    if (!sky) return;
    // One count is skyPicture's own, and a second is the reflection's if it is the same cube. Any
    // more belong to somebody else, and then a new cube is made rather than drawing over theirs.
    const bool isKept = skyPicture.use_count() > (reflection == skyPicture ? 2 : 1);
    if (!skyPicture || isKept)
        skyPicture = std::make_shared<RenderTexture>(TextureLayout{
            .format = PixelFormat::Rgba16F, .width = 64, .height = 64, .shape = TextureShape::Cube, .mipmaps = true});
    DrawFaces(*sky, *skyPicture);
    // The smaller sizes are made from the faces, so those must be drawn first.
    skyPicture->MakeMipmaps();
    reflection = skyPicture;
}

void Lighting::Reset() {
    // The cube in skyPicture stays, so the next MirrorSky can draw into it again if nobody else
    // holds it.
    sky = nullptr;
    reflection = nullptr;
    ambient = AmbientProbe::Uniform(Colour::FromHex("#DCE9F5"), 0.5);
    ambientStrength = reflectionStrength = 1;
}
