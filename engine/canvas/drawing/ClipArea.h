// What masks leave visible: a rectangle of pixels, and the round corners of up to four masks within it.
#pragma once

#include <array>
#include <memory>
#include <vector>

#include "engine/graphics/Material.h"
#include "engine/graphics/effects/Overlay.h"

class Mask;
class RectTransform;

struct ClipArea {
    PixelRectangle box{0, 0, 16384, 16384};
    int roundCount = 0;
    std::array<glm::vec4, 4> round{};  // centre and half the size
    glm::vec4 radii{-1};

    ClipArea Within(const Mask& mask, const RectTransform& rect) const;
    bool operator==(const ClipArea& other) const;
};

// The clips of a frame, each with the material that draws what it shows.
class ClipList {
public:
    void Begin();  // with one that hides nothing
    int Add(const ClipArea& clip);
    const ClipArea& At(int number) const { return entries[number].clip; }
    Material& MaterialFor(int number);

private:
    struct Entry {
        ClipArea clip;
        std::unique_ptr<Material> material;
        bool isNew = true;
    };
    std::vector<Entry> entries;
    int count = 0;
};
