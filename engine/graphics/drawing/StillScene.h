// What the cameras see of a game whose time stands still. One picture of it serves several frames, and the interface
// moves on above it.
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/graphics/textures/RenderTexture.h"

class StillScene {
public:
    bool ShowAgain();  // on the screen; false: the cameras have to draw
    void Keep();       // what they drew there

private:
    bool HasMoved();
    bool IsSettled() const;
    std::unique_ptr<RenderTexture> picture;  // none until all is settled
    int served = 0;                          // frames
    std::vector<glm::vec4> views;
    std::int64_t frame = 0;
    double movedAt = 0;
};
