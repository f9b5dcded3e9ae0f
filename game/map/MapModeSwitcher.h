// Changes between the world and the map. First form: the world.
#pragma once

class MapModeSwitcher {
public:
    static bool Mode() { return false; }  // whether the map shows
};
