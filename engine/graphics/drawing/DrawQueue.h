// Draws a sorted list of things so that the card changes its ways as seldom as possible, equal ones together.
#pragma once

#include <glm/vec4.hpp>

#include "engine/graphics/drawing/MeshOnCard.h"
#include "engine/graphics/shaders/SurfaceValues.h"

struct ExtraDrawing;

// One piece of a mesh in one pass.
struct DrawItem {
    int queue = 0, sortingOrder = 0;
    float distance = 0;
    int pass = 0;
    unsigned program = 0;
    SurfaceValues::Place values;
    const MeshOnCard* mesh = nullptr;
    const MeshOnCard::Piece* piece = nullptr;
    bool mirrored = false;
    bool opens = false;  // may hide what the camera keeps in sight: see OpeningCut.h
    int object = 0;      // its place among the poses
    const Shader* shader = nullptr;
    const ExtraDrawing* extra = nullptr;

    bool LooksLike(const DrawItem& other) const;  // in another place
    bool BelongsTo(const DrawItem& other) const;  // another piece of the same object
    bool operator<(const DrawItem& other) const;
};

// Where an object is, as the vertex stage reads it: three rows of its matrix, relative to the camera.
struct ObjectPose {
    glm::vec4 rows[3], extra;
};

class DrawQueue {
public:
    static constexpr int cutout = 2450, transparent = 2500;  // from which on there are holes or see-through things

    void Clear();
    int Add(const ObjectPose& pose);  // returns its place
    void Add(const DrawItem& item) { items.push_back(item); }
    void Send();  // sorts, and gives everything to the card
    void Draw(int firstQueue, int endQueue, bool depthOnly);

    SurfaceValues values;

private:
    // Of what opens: outside the opening, or within it
    void DrawRuns(int firstQueue, int endQueue, bool depthOnly, bool within);
    std::size_t EndOfRun(std::size_t first) const;
    void DrawRun(std::size_t first, std::size_t end, bool depthOnly, bool within);
    void DrawPieces(std::size_t first, std::size_t end);
    void DrawExtra(const DrawItem& item, std::size_t place);

    std::vector<DrawItem> items;
    std::vector<ObjectPose> poses, sorted;
    std::vector<const MeshOnCard::Piece*> pieces;  // of one object
    unsigned usedProgram = 0;
    GpuName buffer;
};
