// Builds shapes from recipe lines, with a material called m.
#pragma once

#include "engine/shapes/ShapeBuilder.h"

struct RecipeShape {
    explicit RecipeShape(const std::string& text) {
        for (const RecipeLine& line : ReadRecipe("material m #FFFFFF\ndetail .001\n" + text, "Test.shape"))
            if (!kits.Take(line)) lines.push_back(line);
        shape = ShapeBuilder(kits).Build("Test", lines);
    }
    Kits kits;
    std::vector<RecipeLine> lines;
    Shape shape;
};
