// What happened to a vessel: one record for each event worth telling, and the state that events are told from.
#pragma once

#include <string>
#include <vector>

#include "engine/fields/Fields.h"

// Files keep the numbers: never change the order.
enum class LogType {
    Spawn,
    Launch,
    ReachedHeight,
    ReachedKarmanLine,
    Orbit,
    PlanetChange,
    Landed,
    Dock,
    Crash,
    Atmosphere,
    SurvivedReentry,
    SpaceWalk,
    PlantedFlag
};

enum class OrbitState { None, Sub, Low, Trans, High, Esc };
enum class AtmosphereState { Lower, Upper, Outside };

struct LogRecord {
    LogType type = LogType::Spawn;
    std::string planet;             // code name of where it happened
    double time = 0;                // world time, to a tenth of a second
    std::vector<std::string> data;  // what the text needs besides: see LogText.cpp
    FIELDS(LogRecord, type, planet, time, data)
};

// What the log last saw. Events are the differences.
struct TrackerState {
    std::string planetName;  // empty: it has seen nothing yet
    bool landed = false;
    double lastHeight = 0;  // above the radius, metres
    OrbitState orbitState = OrbitState::None, previousOrbitState = OrbitState::None;
    AtmosphereState atmosphereState = AtmosphereState::Lower;
    FIELDS(TrackerState, planetName, landed, lastHeight, orbitState, previousOrbitState, atmosphereState)

    std::string GetStatusText() const;  // "In flight in Low Earth orbit"; empty without a planet
};
