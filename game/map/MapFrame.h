// What the map does in each frame while it shows. First form: there is no map.
#pragma once

struct MapFrame {
    static void RunUpdate() {}
};
