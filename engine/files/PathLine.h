// Everybody who does something at some paths stands in one line, and waits for those ahead at the same paths
// or at folders around them.
#pragma once

#include <filesystem>
#include <initializer_list>
#include <list>
#include <string>
#include <vector>

class PlaceInLine {
public:
    explicit PlaceInLine(std::initializer_list<std::filesystem::path> paths);
    ~PlaceInLine();
    PlaceInLine(const PlaceInLine&) = delete;

    void Wait() const;  // for one's turn

private:
    std::list<std::vector<std::string>>::iterator mine;
};
