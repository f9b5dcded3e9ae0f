// Rocks, trees and grass around the view. They are placed on other threads, patch by patch, and drawn as copies.
#pragma once

struct GroundObjectsManager {
    static void RunUpdate();  // every frame, while the ground of the view is loaded
    static void Clear();      // bare ground, until the next update

    static int Count();  // objects that are there now

    // Without a window a script wants its picture now: then all stands in its place in the same frame.
    static inline bool waitsWithoutWindow = true;
};
