// Follows a recipe line by line and puts the bodies where they belong.
#pragma once

#include "engine/shapes/Kits.h"
#include "engine/shapes/Shape.h"

class ShapeBuilder {
public:
    explicit ShapeBuilder(const Kits& kits) : kits(kits) {}
    Shape Build(const std::string& name, const std::vector<RecipeLine>& lines);

private:
    void Draw(const RecipeLine& line, ShapePiece& piece, const Matrix4& place);
    void DrawBody(const RecipeLine& line, ShapePiece& piece, const std::vector<Matrix4>& places);
    void DrawKit(const RecipeLine& line, const RecipeLine& kit, ShapePiece& piece, const std::vector<Matrix4>& places);
    void AddPiece(const RecipeLine& line, ShapePiece& parent);

    const Kits& kits;
    int depth = 0;  // of kits within kits
};
