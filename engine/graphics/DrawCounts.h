// How much work the pictures of this frame were: for benches and the performance display.
#pragma once

struct DrawCounts {
    int draws = 0;
    int copies = 0;     // objects in them: equal ones are drawn together
    int shaders = 0;    // changes from one to another
    int materials = 0;  // likewise, of their values and textures
    int triangles = 0;

    static DrawCounts now;
};
inline DrawCounts DrawCounts::now;
