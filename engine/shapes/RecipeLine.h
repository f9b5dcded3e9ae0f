// One line of a recipe, taken apart: [copies] word names numbers [placing], and the lines indented below it.
// content/shapes/README.md explains the language.
#pragma once

#include <string>
#include <vector>

#include "engine/math/Rotation.h"

struct RecipeLine {
    std::string file;
    int number = 0;

    std::vector<std::string> copies;  // as written: the nearest to the word comes first
    std::string word;
    std::vector<std::string> names;  // material, kit, options
    std::vector<std::vector<double>> numbers;

    Double3 position, turn;          // @ and ^
    Double3 scale = Double3::one;    // *
    std::vector<double> sides, arc;  // / and ~

    std::vector<RecipeLine> below;

    [[noreturn]] void Fail(const std::string& complaint) const;  // with file and line
    bool Has(std::string_view option) const;
    const std::string& name(const char* what) const;  // the first; fails when it is missing

    Matrix4 Place() const { return PlaceAt(position); }
    Matrix4 PlaceAt(const Double3& at) const;
    std::vector<Matrix4> Copies() const;
};

std::vector<RecipeLine> ReadRecipe(const std::string& text, const std::string& file);
