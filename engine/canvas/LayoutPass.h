// One run of the layout over all canvases: first widths, then heights, since texts grow high where they are narrow.
// For each, wishes rise from the leaves to the roots; then room is handed down.
#pragma once

#include <vector>

#include "engine/canvas/CanvasTree.h"

class LayoutPass {
public:
    static void Run();

private:
    enum Axis { Width, Height };

    struct Wish {
        float least = 0, preferred = 0, stretch = 0;
        bool any = false;
    };

    explicit LayoutPass(Axis axis);

    // Wishes
    void Measure(int element);
    Wish WishOf(int element) const;
    Wish WishOfLine(int element) const;
    Wish WishOfCells(int element) const;
    Wish WishInGroup(int child, const LayoutGroup& group) const;

    // Room
    void ArrangeLine(int element);
    void ArrangeCells(int element);
    void Put(int child, float offset, float size) const;  // from the group's left or upper edge

    template <class F> void ForEachChild(int element, F visit) const;
    int CountChildren(int element) const;
    bool IsPlacedByGroup(int element) const;
    bool RunsAlong(const LayoutGroup& group) const;
    bool Controls(const LayoutGroup& group) const;
    bool Stretches(const LayoutGroup& group) const;
    float SizeOf(int element) const;
    float PaddingOf(const LayoutGroup& group) const;       // both sides
    float FirstPaddingOf(const LayoutGroup& group) const;  // left or top
    float SpacingOf(const LayoutGroup& group) const;
    float AlignmentOf(const LayoutGroup& group) const;  // 0: left or top

    const std::vector<CanvasTree::Element>& all;
    const Axis axis;
    std::vector<Wish>& wishes;
};
