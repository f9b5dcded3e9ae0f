// Takes the pictures that the list of quicksaves shows: the view of the flight, without its controls.
#pragma once

#include <string>

#include "game/tools/core/files/FilePath.h"

class ScreenshotCapture {
public:
    // At the end of this frame; the file follows in the background.
    static void Capture(const std::string& quicksave, const FilePath& file);
};
