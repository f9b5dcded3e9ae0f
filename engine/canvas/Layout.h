// Rows, columns and grids place the elements below them; others grow with their content.
// All fields may change at any time. Inactive children take no space.
#pragma once

#include "engine/canvas/CanvasPart.h"
#include "engine/math/Double3.h"

class RectTransform;

struct Padding {
    float left = 0, bottom = 0, right = 0, top = 0;
    static const FieldList& Fields();
};

class LayoutGroup : public CanvasPart {
public:
    static const FieldList& Fields();
    Padding padding;
    Vector2 spacing{0};
    Vector2 childAlignment{0, 1};  // where the children stand in spare room: {0, 1} is the upper left

    // Children get the size that their content wants; those without content, and all if this is off, keep their own.
    bool controlWidth = true, controlHeight = true;
    bool stretchWidth = false, stretchHeight = false;  // controlled children share the spare room

    enum class Flow { Row, Column, Grid };
    const Flow flow;

protected:
    explicit LayoutGroup(Flow flow) : flow(flow) {}
};

class Row : public LayoutGroup {
public:
    Row() : LayoutGroup(Flow::Row) {}
};

class Column : public LayoutGroup {
public:
    Column() : LayoutGroup(Flow::Column) {}
};

// Cells of one size, filled row by row. With stretchWidth the columns share the whole width.
class Grid : public LayoutGroup {
public:
    Grid() : LayoutGroup(Flow::Grid) {}
    static const FieldList& Fields();
    int columns = 2;
    Vector2 cellSize{100};
};

// Makes the element as large as what is in it, or as its own LayoutItem asks.
class FitToContent : public CanvasPart {
public:
    static const FieldList& Fields();
    bool width = true, height = true;
    Vector2 least{0};           // never smaller
    bool insideParent = false;  // and never larger than the parent: what can shrink in it does
};

// What an element asks of the group it stands in.
class LayoutItem : public CanvasPart {
public:
    static const FieldList& Fields();
    float width = -1, height = -1;  // preferred; below 0: as its content wants
    float stretch = 0;              // its share of the spare room along the group
    bool ignored = false;           // keeps its own place and takes no room
    Ref<RectTransform> window;      // onto this element below it: as high as that, or lower where room is scarce
};
