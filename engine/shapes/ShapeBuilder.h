// Follows a recipe line by line and puts the bodies where they belong.
#pragma once

#include "engine/shapes/Bending.h"
#include "engine/shapes/Kits.h"
#include "engine/shapes/Shape.h"

// What is wanted of a recipe that can be drawn in several ways
struct ShapeChoice {
    int level = 0;  // of detail, 0 to 2: coarser and coarser
    bool backpack = true;
    const ShapeBones* bones = nullptr;  // none: it doesn't bend
    double difference = 0;              // above 0: only what is drawn, and it may lie so far beside the finest
};

class ShapeBuilder {
public:
    explicit ShapeBuilder(const Kits& kits, const ShapeChoice& choice = {}) : kits(kits), choice(choice) {}
    Shape Build(const std::string& name, const std::vector<RecipeLine>& lines);

private:
    void Draw(const RecipeLine& line, ShapePiece& piece, const Matrix4& place);
    void DrawBody(const RecipeLine& line, ShapePiece& piece, const std::vector<Matrix4>& places);
    void DrawKit(const RecipeLine& line, const RecipeLine& kit, ShapePiece& piece, const std::vector<Matrix4>& places);
    void DrawBent(const RecipeLine& line, ShapePiece& piece, const Matrix4& place);
    void DrawBelow(const RecipeLine& line, ShapePiece& piece, const Matrix4& place);
    void AddPiece(const RecipeLine& line, ShapePiece& parent);

    const Kits& kits;
    const ShapeChoice choice;
    const Bending* bending = nullptr;  // of what is being drawn
    int depth = 0;                     // of kits within kits
};
