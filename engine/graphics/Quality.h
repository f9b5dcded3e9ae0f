// How much beauty the machine is asked for. Of the whole program; changes show in the next frame.
#pragma once

enum class Shadows { Off, Hard, Soft };

struct Quality {
    // Off when the processor draws by itself. Then costly things are done in a cheaper way, whatever is asked for
    // below.
    static inline bool hasCard = true;

    // Picture
    static inline int samples = 4;         // for smooth edges: 1, 2, 4 or 8
    static inline double renderScale = 1;  // of the scene; the interface stays sharp
    static inline int anisotropy = 8;      // sharpness of textures seen at a slant, 1 to 16

    // Textures: how many of their largest sizes are left out
    static inline int skippedMips = 0;
    static inline int skippedHeightmapMips = 0;  // of the group "Heightmaps"

    // Light
    static inline Shadows shadows = Shadows::Soft;
    static inline int shadowCascades = 4;    // 0, 2 or 4: more are finer near the camera
    static inline int shadowMapSize = 2048;  // pixels along each side
    static int ShadowPixels() { return hasCard || shadowMapSize < 1024 ? shadowMapSize : 1024; }
    static inline double shadowDistance = 500;
    static inline float cascadeSplit2 = 0.5f;                      // ends of all cascades but the last,
    static inline float cascadeSplits4[3] = {0.07f, 0.2f, 0.47f};  // as parts of the distance
    static inline bool contactShade = true;                        // darker where things touch
};
