// How beautiful and how fast. Kept in GraphicsSettings.json. Four presets fill in most of it.
#pragma once

#include <chrono>

#include "engine/fields/Fields.h"

struct GraphicsSettings {
    enum class TexturesQuality { Low, Medium, High };
    enum class TerrainQuality { Low, Medium, High, Ultra };
    enum class TerrainBinSize { SuperLow = 0, Low = 1, Medium = 2, High = 4 };
    enum class ShadowsQuality { Off, Low, Medium, High };
    enum class BloomQuality { Off, Low, Medium, High };
    enum class OverallQuality { Low, Medium, High, Ultra, Custom };
    enum class PanelBlurQuality { Basic, Pretty };
    enum class AmbientLightingUpdate { Off, Occasional, EachFrame };

    TexturesQuality texturesQuality = TexturesQuality::High;
    TerrainQuality terrainQuality = TerrainQuality::High;
    int terrainTextures = 0;  // how many sizes of the heightmaps are left out: 0 to 2
    TerrainBinSize terrainBinSize = TerrainBinSize::Medium;
    ShadowsQuality shadowsQuality = ShadowsQuality::Medium;
    BloomQuality bloomQuality = BloomQuality::Medium;
    bool postProcessing = true;
    OverallQuality overallQuality = OverallQuality::Medium;
    int mxaaQuality = 2;  // smooth edges: 0 to 3 for 0, 2, 4 or 8 samples
    int fpsTarget = 60;   // -1: as fast as it goes
    float renderScale = 1;
    PanelBlurQuality translucentImages = PanelBlurQuality::Pretty;
    AmbientLightingUpdate ambientLighting = AmbientLightingUpdate::Occasional;
    bool terrainPBR = true;
    // Desktop only
    int screenResolution = -1;  // -1: the largest
    bool fullScreen = true, vSync = false;
    FIELDS(GraphicsSettings, texturesQuality, terrainQuality, terrainTextures, terrainBinSize, shadowsQuality,
           bloomQuality, postProcessing, overallQuality, mxaaQuality, fpsTarget, renderScale, translucentImages,
           ambientLighting, terrainPBR, screenResolution, fullScreen, vSync)

    static inline bool windowIsGiven = false;  // in this run, until the player chooses another one

    static GraphicsSettings Load();
    bool ChangesGround(const GraphicsSettings& other) const;  // it looks different then, and has to be built anew
    void Apply(const GraphicsSettings& other);                // takes over, puts into effect, writes the file
    void PutIntoEffect() const;
    void ApplyToNewScene() const;                 // what scenes bring along themselves
    std::chrono::microseconds FrameTime() const;  // at least so long; 0 for as fast as it goes

    // Presets
    OverallQuality FindMatchingPreset() const;  // or Custom
    OverallQuality GetNearestPreset() const;
    void FillFromPreset(OverallQuality preset);

    static const char* GetTerrainTexturesName(int terrainTextures);  // "High"

private:
    void ApplyToWindow() const;
    void KeepInRange();  // what stands beyond an option in a file means the nearest one
};
