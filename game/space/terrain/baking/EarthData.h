// What is known of the real Earth: heights of land and sea floor, and a picture from above. Both are files of Debian
// packages.
#pragma once

#include <filesystem>
#include <vector>

class EarthData {
public:
    static const std::filesystem::path heightFile, pictureFile;
    static EarthData Read();  // throws when a file is missing or not the expected one

    struct Climate {
        float dry = 0, wood = 0, snow = 0;  // 0 to 1
    };
    // Degrees; east positive, any turn. Heights in real metres.
    double HeightAt(double latitude, double longitude) const;
    double LandAt(double latitude, double longitude) const;  // 0 at sea, 1 on land, less than half of it at the coast
    Climate ClimateAt(double latitude, double longitude) const;

private:
    void ReadHeights();
    void FindLand();
    void ReadClimate();

    std::vector<float> heights;
    std::vector<char> isLand;  // of the same places
    std::vector<Climate> climate;
    int width = 0, height = 0;  // of the climate; rows from the south, from longitude -180
};
