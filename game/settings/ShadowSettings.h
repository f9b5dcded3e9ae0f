// How far the sun's shadows reach, and where their finer parts end. The fewer parts there are, the shorter.
#pragma once

class ShadowSettings {
public:
    static void SetBuildShadows();  // of the building bay, and of every scene that says nothing else
    static void SetGameShadows(double cameraDistance, bool nearSurface);  // in flight, every frame
};
