// Planned burns: drawn, moved and followed. First form: none is shown; those that are finished go.
#pragma once

struct MapManeuvers {
    static void RunUpdate();  // every frame, map or not
};
