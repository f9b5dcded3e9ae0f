// Readies a part template for use, and finds out what its author forgot.
#pragma once

#include <string>
#include <vector>

class Part;

class PartCheck {
public:
    // Lets tanks, boosters and calculators write the mass. Returns complaints, each without the part's name.
    static std::vector<std::string> SetUp(Part& part);
};
