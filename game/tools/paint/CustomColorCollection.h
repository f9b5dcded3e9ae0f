// Colours that the player mixed, in the order in which he did. Every change is on disk at once.
#pragma once

#include <vector>

#include "game/tools/core/files/FilePath.h"
#include "game/tools/paint/ColorExtended.h"

class CustomColorCollection {
public:
    explicit CustomColorCollection(FilePath file) : file(std::move(file)) {}

    std::vector<ColorExtended> colors;
    void Load();  // none when there is no file, or a broken one

    void Add(const ColorExtended& color);
    void RemoveAt(int index);
    // The first equal one; nothing when there is none.
    void Remove(const ColorExtended& color);
    void Replace(const ColorExtended& old, const ColorExtended& color);

private:
    void Save();
    FilePath file;
    bool isBroken = false;  // what is there can't be read: it is set aside before anything takes its place
};
