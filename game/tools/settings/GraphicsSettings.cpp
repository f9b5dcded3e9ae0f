/*
 * Turns the graphics options into engine state and matches them against four presets. Load reads
 * the file and limits the values; Apply takes over new ones, puts them into effect and saves them.
 * PutIntoEffect sets the global quality values, then passes to ApplyToNewScene for what belongs to
 * the scenes and to ApplyToWindow for the window. The developer toggles for anisotropy and post
 * effects are read along the way, so a change of them needs another PutIntoEffect.
 */
#include "game/tools/settings/GraphicsSettings.h"

#include "engine/canvas/ImageElement.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Quality.h"
#include "engine/graphics/effects/BloomColorGrading.h"
#include "engine/scene/Scene.h"
#include "engine/window/Window.h"
#include "game/tools/core/Platform.h"
#include "game/tools/core/files/StorageRoots.h"
#include "game/tools/settings/DevToggles.h"
#include "game/tools/settings/SettingsFile.h"
#include "game/tools/settings/ShadowSettings.h"

namespace {
using G = GraphicsSettings;

FilePath File() { return StorageRoots::GetSettingsFolder().GetFile("GraphicsSettings.json"); }

struct Preset {
    G::OverallQuality name;
    int mxaaQuality;
    G::TexturesQuality texturesQuality;
    G::TerrainQuality terrainQuality;
    G::ShadowsQuality shadowsQuality;
    G::BloomQuality bloomQuality;
    G::TerrainBinSize terrainBinSize;
    G::PanelBlurQuality translucentImages;
    G::AmbientLightingUpdate ambientLighting;
    bool terrainPBR, postProcessing;
};
using Blur = G::PanelBlurQuality;
using Ambient = G::AmbientLightingUpdate;
// Indexed by the number of an OverallQuality, so the rows keep the order of the enum. Custom has
// no row and must not be used as an index.
const Preset presets[] = {
    {G::OverallQuality::Low, 0, G::TexturesQuality::Low, G::TerrainQuality::Low, G::ShadowsQuality::Off,
     G::BloomQuality::Off, G::TerrainBinSize::Low, Blur::Basic, Ambient::Occasional, false, false},
    {G::OverallQuality::Medium, 1, G::TexturesQuality::Medium, G::TerrainQuality::Medium, G::ShadowsQuality::Low,
     G::BloomQuality::Low, G::TerrainBinSize::Medium, Blur::Pretty, Ambient::EachFrame, false, true},
    {G::OverallQuality::High, 2, G::TexturesQuality::High, G::TerrainQuality::High, G::ShadowsQuality::Medium,
     G::BloomQuality::Medium, G::TerrainBinSize::High, Blur::Pretty, Ambient::EachFrame, true, true},
    {G::OverallQuality::Ultra, 3, G::TexturesQuality::High, G::TerrainQuality::Ultra, G::ShadowsQuality::High,
     G::BloomQuality::High, G::TerrainBinSize::High, Blur::Pretty, Ambient::EachFrame, true, true},
};

// How many steps apart. Smooth edges don't count.
int Distance(const G& settings, const Preset& preset) {
    // Counts by the numbers of the enums, so a terrain bin size of Medium (2) against High (4)
    // makes two steps. A bool makes one at most.
    const auto steps = [](auto a, auto b) { return std::abs(int(a) - int(b)); };
    return steps(settings.texturesQuality, preset.texturesQuality) +
           steps(settings.terrainQuality, preset.terrainQuality) +
           steps(settings.shadowsQuality, preset.shadowsQuality) + steps(settings.bloomQuality, preset.bloomQuality) +
           steps(settings.terrainBinSize, preset.terrainBinSize) +
           steps(settings.translucentImages, preset.translucentImages) +
           steps(settings.ambientLighting, preset.ambientLighting) + steps(settings.terrainPBR, preset.terrainPBR) +
           steps(settings.postProcessing, preset.postProcessing);
}

void ApplyShadows(G::ShadowsQuality quality) {
    const int level = int(quality);
    Quality::shadows = level == 0 ? Shadows::Off : Shadows::Soft;
    // Cascades and map size keep their last values while shadows are off.
    if (level == 0) return;
    // Low, Medium and High give 0, 2 and 4 cascades, with maps of 1024, 2048 and 4096.
    Quality::shadowCascades = (level - 1) * 2;
    Quality::shadowMapSize = 512 << level;
}
}

GraphicsSettings GraphicsSettings::Load() {
    GraphicsSettings loaded;
    SettingsFile::Read(File(), loaded);
    loaded.KeepInRange();
    return loaded;
}

void GraphicsSettings::KeepInRange() {
    // Goes through int so that one helper serves enums and plain numbers, then returns to the
    // option's own type.
    const auto within = [](auto& option, auto highest) {
        option = std::remove_reference_t<decltype(option)>(std::clamp(int(option), 0, int(highest)));
    };
    within(texturesQuality, TexturesQuality::High);
    within(terrainQuality, TerrainQuality::Ultra);
    within(terrainTextures, 2);
    within(terrainBinSize, TerrainBinSize::High);
    within(shadowsQuality, ShadowsQuality::High);
    within(bloomQuality, BloomQuality::High);
    within(overallQuality, OverallQuality::Custom);
    within(mxaaQuality, 3);
    within(translucentImages, PanelBlurQuality::Pretty);
    within(ambientLighting, AmbientLightingUpdate::EachFrame);
    // fpsTarget and screenResolution are not limited here: FrameTime and ApplyToWindow deal with
    // odd values themselves.
    renderScale = std::clamp(renderScale, 0.25f, 1.0f);
}

bool GraphicsSettings::ChangesGround(const GraphicsSettings& other) const {
    // Only these three count; another bin size or PBR setting does not ask for new ground.
    return texturesQuality != other.texturesQuality || terrainTextures != other.terrainTextures ||
           terrainQuality != other.terrainQuality;
}

void GraphicsSettings::Apply(const GraphicsSettings& other) {
    // Has to be compared before the old values are overwritten. Without a change here the window
    // keeps the size the player dragged it to.
    if (fullScreen != other.fullScreen || screenResolution != other.screenResolution) windowIsGiven = false;
    *this = other;
    PutIntoEffect();
    SettingsFile::Write(File(), *this);
}

void GraphicsSettings::PutIntoEffect() const {
    // High skips none, Medium one and Low two.
    Quality::skippedMips = 2 - int(texturesQuality);
    Quality::anisotropy = texturesQuality == TexturesQuality::Low || DevToggles::disableAniso ? 1 : 8;
    Quality::skippedHeightmapMips = terrainTextures;
    ApplyShadows(shadowsQuality);
    Quality::samples = 1 << mxaaQuality;
    Quality::renderScale = renderScale;
    // Custom has no level of its own, so the nearest preset decides whether it counts as Low.
    Quality::contactShade =
        (overallQuality == OverallQuality::Custom ? GetNearestPreset() : overallQuality) != OverallQuality::Low;
    Graphics::SetKeyword("NO_PBR", !terrainPBR);
    ImageElement::blurs = translucentImages == PanelBlurQuality::Pretty;
    ApplyToNewScene();
    // The rest takes effect without a visible window too.
    if (Window::IsOpen() && !Window::IsHidden()) ApplyToWindow();
}

// A size that the screen no longer has means the largest.
void GraphicsSettings::ApplyToWindow() const {
    // Set before the return below, so that it also reaches phones and a window that already has
    // its size.
    Window::SetVerticalSync(vSync || !Platform::IsPC());  // phones always wait for the screen
    const auto sizes = Window::ScreenSizes();
    if (!Platform::IsPC() || windowIsGiven || sizes.empty()) return;
    // Covers -1 as well as a number saved when the screen offered more sizes.
    const bool isThere = screenResolution >= 0 && screenResolution < int(sizes.size());
    const glm::ivec2 size = isThere ? sizes[screenResolution] : sizes.back();
    Window::SetFullScreen(fullScreen, size);
    if (!fullScreen) Window::Resize(size);
    windowIsGiven = true;  // from now on as the player drags it
}

// Grading stays: it brings the light into the range of the screen.
void GraphicsSettings::ApplyToNewScene() const {
    ShadowSettings::ApplyNewSettings();
    // Bloom needs the option, both toggles and, below, a quality other than Off.
    const bool glows = postProcessing && DevToggles::mainPP && DevToggles::mainBloom;
    for (BloomColorGrading* film : Scenes::FindAll<BloomColorGrading>(true)) {
        film->bloomEnabled = glows && bloomQuality != BloomQuality::Off;
        film->bloomIterations = bloomQuality == BloomQuality::Low ? 3 : 5;
    }
}

std::chrono::microseconds GraphicsSettings::FrameTime() const {
    // A target of 60 gives 16666 microseconds; zero and negative targets give 0.
    return std::chrono::microseconds(fpsTarget > 0 ? 1'000'000 / fpsTarget : 0);
}

G::OverallQuality GraphicsSettings::FindMatchingPreset() const {
    const OverallQuality nearest = GetNearestPreset();
    // The nearest preset is never Custom, so it can index the table. The default values lie 3
    // steps from High, two for the bin size and one for ambient lighting, and therefore match as
    // Custom.
    return Distance(*this, presets[int(nearest)]) == 0 ? nearest : OverallQuality::Custom;
}

G::OverallQuality GraphicsSettings::GetNearestPreset() const {
    // At equal distance the first row wins, which is the lower preset.
    return std::min_element(std::begin(presets), std::end(presets),
                            [&](const Preset& a, const Preset& b) { return Distance(*this, a) < Distance(*this, b); })
        ->name;
}

void GraphicsSettings::FillFromPreset(OverallQuality preset) {
    overallQuality = preset;
    // Choosing Custom changes the label and keeps the options as they are.
    if (preset == OverallQuality::Custom) return;
    const Preset& values = presets[int(preset)];
    // Heightmap sizes, frame rate, render scale and the window options belong to no preset and
    // stay.
    mxaaQuality = values.mxaaQuality;
    texturesQuality = values.texturesQuality;
    terrainQuality = values.terrainQuality;
    shadowsQuality = values.shadowsQuality;
    bloomQuality = values.bloomQuality;
    terrainBinSize = values.terrainBinSize;
    translucentImages = values.translucentImages;
    ambientLighting = values.ambientLighting;
    terrainPBR = values.terrainPBR;
    postProcessing = values.postProcessing;
}

const char* GraphicsSettings::GetTerrainTexturesName(int terrainTextures) {
    // The number says how many sizes are left out, so 0 is the best.
    const char* names[] = {"High", "Medium", "Low"};
    return terrainTextures >= 0 && terrainTextures < 3 ? names[terrainTextures] : "?";
}
