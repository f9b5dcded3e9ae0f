// Switches for developers, kept in QuickDevelopmentToggles.json. Whoever they concern reads them:
//
//   if (DevToggles::reentry) ...
//
// The settings show them in development mode. Some wait for what they switch.
#pragma once

#include <string>

class InfoMenu;

class DevToggles {
public:
    struct Toggle {
        std::string name;  // also in the file
        bool value;
        void (*changed)();  // may be none

        operator bool() const { return value; }
        void SetValue(bool on);  // and writes the file in the background
        void Show(bool on);      // for now only
    };

    static void Load();  // once, before the first scene
    static void DrawToggles(InfoMenu& menu);
    static inline bool terrainReloadRequested = false;  // by the next "Save" of the settings

private:
    static void RequestTerrainReload() { terrainReloadRequested = true; }
    static void ApplyKeywords();
    static void ApplyGraphics();

public:
    static inline Toggle frameStatistics{"Frame statistics", true}, fpsOnly{"Fps only", false};

    static inline Toggle skipAtmosphereLutPreRender{"Skip atmosphere LUT pre-render", false},
        disableAniso{"Disable ansio", false, ApplyGraphics},
        skipGenerateTex{"Skip generate tex", false, RequestTerrainReload},
        skipBipolarVariants{"Skip bipolar variants", false},
        packVirtualTexture{"Pack virtual texture", false, RequestTerrainReload},
        combineChunkMeshes{"Combine chunk meshes", false, RequestTerrainReload},
        frustumCullCombinedMeshes{"Frustum cull combined meshes", false};

    // There is one effect for bloom and grading: the main ones switch it.
    static inline Toggle useNewPostStack{"Use new post stack", false, ApplyGraphics},
        backgroundPP{"Background PP", true}, backgroundBloom{"Background Bloom", true},
        backgroundColGrad{"Background ColGrad", true}, mainPP{"Main PP", true, ApplyGraphics},
        mainBloom{"Main Bloom", true, ApplyGraphics};

    static inline Toggle reentry{"Reentry", true}, groundObjects{"Ground objects", true},
        generateColliders{"Generate colliders", true};

    static inline Toggle disableAtmospheres{"Disable atmospheres", false, ApplyKeywords},
        disableClouds{"Disable clouds", false}, disableOceans{"Disable oceans", false},
        disableDepthTexture{"Disable depth texture", false}, disablePlanetShaders{"Disable planet shaders", false};
};
