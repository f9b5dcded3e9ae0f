// The colour of the ground below, for whatever lies or blows over it. First form: there is no picture of it.
#pragma once

class Texture;

struct GroundLUT {
    static const Texture* GetTexture() { return nullptr; }  // a cube; none: take grey
};
