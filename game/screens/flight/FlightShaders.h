// What shows up later in a flight has its shaders made while the flight loads: a frame that needed them first would
// stand still for as long as they take.
#pragma once

struct FlightShaders {
    static void MakeReady();
    static void MakeTitleReady();  // Earth and Moon from afar
};
