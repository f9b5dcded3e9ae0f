// Draws the particles of all systems in one go, far ones first, for each camera that shows its depth.
#pragma once

class ParticleDrawing {
public:
    static void Draw();
};
