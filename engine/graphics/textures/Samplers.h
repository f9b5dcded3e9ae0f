// How textures are read between their pixels and beyond their edges.
#pragma once

class Texture;

class Samplers {
public:
    // Colours as linear light, or as they are stored.
    static unsigned For(const Texture& texture, bool linear);
};
