/*
 * Draws a sky material into a cube, reads small copies of the six faces back and condenses them
 * into a probe of soft light. Update then puts the probe into Lighting, with the cube for
 * reflections. Renewals go into `drawn`, whole or face by face; when the last face has been read,
 * it changes places with `shown` and the probe glides towards the new target. Recalculate does all
 * of this at once. SetSkyboxTemplate has to come first: without a display material the other steps
 * return early.
 */
#include "game/space/environment/light/AmbientLighting.h"

#include <algorithm>
#include <map>

#include <glm/gtc/packing.hpp>
#include <glm/gtc/type_precision.hpp>

#include "engine/frame/Clock.h"
#include "engine/graphics/DirectDrawing.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/drawing/CubeFace.h"
#include "engine/graphics/textures/ReadBack.h"
#include "engine/graphics/textures/RenderTexture.h"
#include "engine/log/Log.h"
#include "game/space/environment/sky/AtmosphereSettings.h"
#include "game/tools/settings/Settings.h"

COMPONENT(AmbientLighting)

namespace {
// Each mip halves the size, so mip 3 of 64 pixels is 8 by 8: 384 pixels for the whole cube to read
// back and sum up.
constexpr int cubeSize = 64, smallMip = 3;
const Vector3 bandScale(0.6f, 0.8f, 0);           // of the light from all sides, from one side, and of finer shapes
const Vector3 starLight(0.12f, 0.145f, 0.2f);     // more than there is: nobody likes to lose sight of his rocket
constexpr double glideTime = 0.8, longAgo = 0.5;  // seconds

std::shared_ptr<RenderTexture> NewCube() {
    return std::make_shared<RenderTexture>(TextureLayout{.format = PixelFormat::Rgba16F,
                                                         .width = cubeSize,
                                                         .height = cubeSize,
                                                         .shape = TextureShape::Cube,
                                                         .mipmaps = true});
}

void RenderFace(const Material& sky, const RenderTexture& cube, int face) {
    DirectDrawing({{cube, {face, 0}}}, CubeFace::Of(face).WorldToScreen()).Cover(sky);
}

void RenderAllFaces(const Material& sky, RenderTexture& cube) {
    for (int face = 0; face < 6; ++face) RenderFace(sky, cube, face);
    // Read back takes a small mip, which would still show the former sky without this.
    cube.MakeMipmaps();
}

AmbientLighting::Faces ReadNow(const RenderTexture& cube) {
    AmbientLighting::Faces faces;
    for (int face = 0; face < 6; ++face) faces[std::size_t(face)] = cube.ReadNumbers({face, smallMip});
    return faces;
}

float Brightness(const Vector3& light) { return glm::dot(light, Vector3(0.3f, 0.59f, 0.11f)); }

// A glow on one side would leave less than nothing of its colour on the other one: red dusk, green rockets.
// So the sides differ more in strength than in colour, and none is quite dark.
void SoftenSides(AmbientProbe& probe) {
    // Each side is mixed from 35% of its own colour and 65% of the all-round colour, scaled to the
    // side's brightness. The mix therefore keeps the side's brightness and loses most of its tint.
    constexpr float ownColour = 0.35f, atMost = 0.7f;  // of the light from all sides
    const Vector3 all = probe.values[0];
    // Starts just above zero so that the division by its root holds when all sides are dark.
    Vector3 sides[3], longest(1e-9f);
    for (int i = 0; i < 3; ++i) {
        const Vector3 side = probe.values[std::size_t(i + 1)];
        sides[i] = glm::mix(all * (Brightness(side) / std::max(Brightness(all), 1e-9f)), side, ownColour);
        longest += sides[i] * sides[i];
    }
    // How often the three sides together fit into 70% of the all-round light, per channel. With 1
    // all round and a combined length of 1.4 that is 0.5, so the sides are halved.
    const Vector3 room = all * atMost / glm::sqrt(longest);
    // The tightest channel decides for all three, which keeps hue and direction. The 1 means that
    // sides are shrunk but not stretched.
    const float part = std::min({1.0f, room.x, room.y, room.z});
    for (int i = 0; i < 3; ++i) probe.values[std::size_t(i + 1)] = sides[i] * part;
}

// Of a pixel, as seen from the middle of the cube
float TexelSolidAngle(float u, float v, float half) {
    // Solid angle between the middle of the face and a point on it; the four corners are combined
    // as in a summed table. For a whole face (u = v = 0, half = 1) each corner adds π/6, together
    // 2π/3, a sixth of the sphere.
    const auto corner = [](float x, float y) { return std::atan2(x * y, std::sqrt(x * x + y * y + 1)); };
    return corner(u - half, v - half) - corner(u - half, v + half) - corner(u + half, v - half) +
           corner(u + half, v + half);
}
}

// Creation

void AmbientLighting::SetSkyboxTemplate(const std::shared_ptr<Material>& sky) {
    if (!sky) return Log::Error("AmbientLighting.SetSkyboxTemplate called with null material.");
    // The planet's properties are set on this copy, not on the material handed in. A new template
    // starts without them, so SetPlanetData has to follow.
    display = std::make_shared<Material>(*sky);
    display->name = sky->name + " (display)";
}

void AmbientLighting::OnDestroyed() { Lighting::Reset(); }

// What is around

void AmbientLighting::SetPlanetData(Planet& planet, const SkyView& view, const Vector3& groundColor) {
    if (!display) return;
    AtmosphereSettings::SetPropertiesOf(planet, *display, view);
    display->Set("rayOrigin", view.camera);
    display->Set("groundColor", groundColor);
}

// Once a picture

void AmbientLighting::Update(double exposure, bool hurries) {
    if (!display) return;
    // The exchange stores the new time and yields the former one. Since it comes after the check
    // for a display, time spent without one counts as a gap.
    const double now = Clock::unscaledTime, step = now - std::exchange(lastDrawnTime, now);
    using Setting = GraphicsSettings::AmbientLightingUpdate;
    const Setting setting = Settings::graphicsSettings.ambientLighting;
    const bool always = hurries || updateMode == UpdateMode::FullRecalc ||
                        (updateMode == UpdateMode::UseGameSettings && setting == Setting::EachFrame);
    // After a gap of over half a second the old light may belong to another place, so it is
    // replaced without a glide. While updates are off, the next branch moves lastUpdateTime along,
    // so a full interval passes once they are on again.
    if (!shown || step > longAgo) Recalculate();
    else if (!updateRealtime || (updateMode == UpdateMode::UseGameSettings && setting == Setting::Off))
        lastUpdateTime = now;
    else if (always && !pendingFaces) {
        // A renewal under way face by face is dropped, as the whole cube is drawn now. This branch
        // waits for pending faces, because `drawn` must not change while it is being read.
        sliceFace = -1;
        RenderAllFaces(*display, *drawn);
        StartReadback();
    } else RunSlice();

    // New light comes gently.
    const float part = hurries ? 1 : float(1 - std::exp(-step / glideTime));
    // The exponential makes the glide independent of the frame rate: a step of 0.8 s covers 63% of
    // the way, one of 1/60 s about 2%.
    for (std::size_t i = 0; i < probe.values.size(); ++i)
        probe.values[i] += (target.values[i] - probe.values[i]) * part;
    Lighting::ambient = probe;
    // Starlight fills up what is missing after exposure. If a quarter is there and exposure is 2,
    // 0.75 / 2 of it is added, which the strength below doubles to 0.75. It goes into Lighting's
    // copy, since in the probe it would pile up from frame to frame. Exposure must be above zero.
    const float enough = Brightness(probe.values[0]) * float(exposure) / Brightness(starLight);
    Lighting::ambient.values[0] += starLight * (std::max(1 - enough, 0.0f) / float(exposure));
    Lighting::ambientStrength = Lighting::reflectionStrength = exposure;
    Lighting::reflection = shown;
}

// One step a frame. sliceFace is -1 while waiting, 0 to 5 for the face to draw next, and 6 when
// mipmaps and read back are due. A renewal thus takes eight calls: one to start, six to draw and
// one to finish.
void AmbientLighting::RunSlice() {
    if (pendingFaces) return;
    if (sliceFace < 0) {
        if (Clock::unscaledTime - lastUpdateTime > updateInterval) sliceFace = 0;
    } else if (sliceFace < 6) RenderFace(*display, *drawn, sliceFace++);
    else {
        drawn->MakeMipmaps();
        StartReadback();
        lastUpdateTime = Clock::unscaledTime;
        sliceFace = -1;
    }
}

void AmbientLighting::StartReadback() {
    // Set before the first request, so that the count holds however soon an answer comes.
    pendingFaces = 6;
    for (int face = 0; face < 6; ++face)
        ReadBack::Of(*drawn, {face, smallMip}, {}, this, [this, face](ReadBack::Data data) {
            // As the card keeps them: four halves a pixel
            const auto halves = data.As<glm::u16vec4>();
            auto& pixels = faces[std::size_t(face)];
            pixels.resize(halves.size());
            std::transform(halves.begin(), halves.end(), pixels.begin(),
                           [](const glm::u16vec4& half) { return glm::unpackHalf(half); });
            // The cubes change places with the sixth answer, so reflections don't show a
            // half-drawn sky. Just the target is set here; Update moves the probe towards it.
            if (--pendingFaces) return;
            std::swap(shown, drawn);
            target = ProjectToHarmonics(faces);
        });
}

void AmbientLighting::Recalculate() {
    if (!display) return;
    // Both cubes are made together, so whoever finds `shown` can count on `drawn`.
    if (!shown) shown = NewCube(), drawn = NewCube();
    sliceFace = -1;
    RenderAllFaces(*display, *shown);
    // Setting probe and target alike leaves nothing to glide.
    probe = target = ProjectToHarmonics(ReadNow(*shown));
    lastUpdateTime = Clock::unscaledTime;
}

AmbientProbe AmbientLighting::ProjectToHarmonics(const Faces& faces) {
    AmbientProbe sum;
    float whole = 0;
    for (int face = 0; face < 6; ++face) {
        const auto& pixels = faces[std::size_t(face)];
        // Faces are square, so the pixel count gives the side: 64 pixels make 8. Rounding guards
        // against a root just below the whole number.
        const int size = int(std::lround(std::sqrt(pixels.size())));
        for (int i = 0; i < size * size; ++i) {
            const int row = i / size, column = i % size;
            // Middle of the pixel, from -1 to 1 across the face: with 8 columns the first lies at
            // -0.875 and the last at 0.875.
            const float u = (column + 0.5f) / size * 2 - 1, v = (row + 0.5f) / size * 2 - 1;
            const Vector3 way = glm::normalize(CubeFace::Of(face).DirectionOf(u, v));
            // Pixels near a face's edge cover less of the sphere than those in its middle;
            // unweighted, the cube's corners would count too much.
            const float share = TexelSolidAngle(u, v, 1.0f / size);
            const Vector3 light = Vector3(pixels[std::size_t(i)]) * share;
            // Without bandScale the factors come to about 1, so an even sky of 1 ends as 0.6 here.
            // The sides follow in the order y, z, x, which all readers of the probe must share.
            sum.values[0] += light * (0.282095f * 0.886f * 4 * bandScale.x);
            const float side = 0.488603f * 1.023f * 4 * bandScale.y;
            sum.values[1] += light * (way.y * side);
            sum.values[2] += light * (way.z * side);
            sum.values[3] += light * (way.x * side);
            whole += share;
        }
    }
    // Dividing by the summed shares makes the result a mean over the sphere. At least one face
    // must hold pixels, or this divides by zero.
    for (Vector3& value : sum.values) value /= whole;
    SoftenSides(sum);
    return sum;
}

// Another sky for a moment

void AmbientLighting::SetTemporaryReplacement(const std::shared_ptr<Material>& sky,
                                              const std::function<void()>& action) {
    struct Light {
        std::shared_ptr<RenderTexture> cube;
        AmbientProbe probe;
        std::uint32_t version;
    };
    // Entries stay until the program ends and keep their materials alive. A changed version of the
    // material has its entry drawn anew; `sky` must not be null, as its version is read.
    static std::map<std::shared_ptr<Material>, Light> known;  // icons come by the dozen
    Light& light = known[sky];
    if (!light.cube || light.version != sky->version()) {
        light = {NewCube(), {}, sky->version()};
        RenderAllFaces(*sky, *light.cube);
        light.probe = ProjectToHarmonics(ReadNow(*light.cube));
    }
    // The tuple holds copies, not references, so the former light outlasts the assignment below.
    // Nested calls therefore each put back what they found.
    const auto before = std::tuple(Lighting::sky, Lighting::ambient, Lighting::ambientStrength, Lighting::reflection,
                                   Lighting::reflectionStrength);
    std::tie(Lighting::sky, Lighting::ambient, Lighting::ambientStrength, Lighting::reflection,
             Lighting::reflectionStrength) = std::tuple(sky, light.probe, 1.0, light.cube, 1.0);
    if (action) action();
    std::tie(Lighting::sky, Lighting::ambient, Lighting::ambientStrength, Lighting::reflection,
             Lighting::reflectionStrength) = before;
}
