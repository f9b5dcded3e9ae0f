// Rocks, trees and grass around the view. First form: bare ground.
#pragma once

struct GroundObjectsManager {
    static void RunUpdate() {}  // every frame, while the ground of the view is loaded
};
