// Shapes that bend with bones: "skin" in recipes. A chain of bones holds what is drawn below it; each bone takes over
// from those before it across its joint.
#pragma once

#include <string>
#include <vector>

#include "engine/graphics/Skin.h"
#include "engine/shapes/RecipeLine.h"

struct ShapeBones {
    std::vector<std::string> names;
    std::vector<Double3> joints;  // in the upright figure
};

class Bending {
public:
    // skin bone bone … blend,blend. On the left side of a mirrored line, bones are those of the left.
    Bending(const ShapeBones& bones, const RecipeLine& line, const std::string& side);
    Skin At(const Double3& place) const;

private:
    struct Link {
        int bone;
        double height, away, blend;  // of its joint; 1 or -1: up or down the chain; metres
    };
    std::vector<Link> chain;
};
