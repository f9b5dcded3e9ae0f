// Takes the picture of the rocket in the building bay that the list of blueprints shows. What waits aside is in none.
#pragma once

#include <string>

class FilePath;

class BlueprintIconCapture {
public:
    static constexpr int Resolution = 256;                                          // pixels to each side
    static void CaptureRocket(const std::string& blueprint, const FilePath& file);  // on disk when it returns
};
