// Takes pictures of what a camera sees, larger than the window if need be. Stands beside the camera.
#pragma once

#include "engine/scene/Component.h"
#include "game/tools/core/files/FilePath.h"

class HiResScreenshot : public Component {
public:
    static const FieldList& Fields();
    int resWidth = 1920, resHeight = 1080;

    void TakeHiResShot() { takeShot = true; }  // at the end of this frame
    static FilePath ScreenShotName(int width, int height);

    void OnLateFrame() override;

private:
    void Take();
    bool takeShot = false;
};
