// What the map does in each frame while it shows.
#pragma once

struct MapFrame {
    static void RunUpdate();
};
