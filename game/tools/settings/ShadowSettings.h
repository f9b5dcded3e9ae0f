// How far the sun's shadows reach, and where their finer parts end. The fewer parts there are, the shorter.
#pragma once

class ShadowSettings {
public:
    static void ApplyNewSettings();  // to the scene that is there; home and space centre have fixed ones
    static void SetBuildShadows();
    static void SetGameShadows(double cameraDistance, bool nearSurface);  // in flight, every frame
};
