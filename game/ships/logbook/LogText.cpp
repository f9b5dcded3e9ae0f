/*
 * Turns a record into a sentence for the player, and the last seen state into a status line.
 * GetText picks by the type of the record; types with sub-kinds look up the first data entry in a
 * list, by name or by position. Data may come from files, so entries that are missing or
 * unreadable get an empty or fallback text instead of stopping the game.
 */
#include "game/ships/logbook/LogText.h"

#include <charconv>

#include "engine/log/Log.h"
#include "game/space/planets/Planetarium.h"
#include "game/space/world/places/LaunchLocation.h"
#include "game/tools/core/numbers/Units.h"
#include "game/tools/localisation/Loc.h"

namespace {
using Text = TranslationText (*)();

// Sub-kinds stand in the records by these names, and follow the numbers of the states that they tell of.
struct Kind {
    // Must match the spelling that FlightLogs writes; a changed name also loses the text of
    // records in older files.
    const char* name;
    // A function, not a finished text: these lists are built at program start, and the translation
    // is asked for only when a text is needed.
    Text text;
};
// Positions count as well, because TextOfKind accepts numbers. An entry put in the middle would
// change what the numbers after it mean.
const std::vector<Kind> orbits = {{"Reached_Low_Orbit", Loc::Reached_Low_Planet_Orbit},
                                  {"Reached_High_Orbit", Loc::Reached_High_Planet_Orbit},
                                  {"Descend_Low_Orbit", Loc::Descended_To_Low_Planet},
                                  {"Capture_Low_Orbit", Loc::Captured_Into_Low_Planet},
                                  {"Capture_High_Orbit", Loc::Captured_Into_High_Planet}};
const std::vector<Kind> docks = {
    {"Docked_Surface", Loc::Docked_On_The_Surface},   {"Docked_Suborbital", Loc::Docked_In_A_Suborbital},
    {"Docked_Orbit_Low", Loc::Docked_In_Low_Orbit},   {"Docked_Orbit_Transfer", Loc::Docked_In_A_Transfer},
    {"Docked_Orbit_High", Loc::Docked_In_High_Orbit}, {"Docked_Escape", Loc::Docked_On_An_Escape}};
const std::vector<Kind> atmospheres = {{"Entered_Lower_Atmosphere", Loc::Entered_Planet_Lower_Atmosphere},
                                       {"Entered_Upper_Atmosphere", Loc::Entered_Planet_Upper_Atmosphere},
                                       {"Left_Lower_Atmosphere", Loc::Reached_Planet_Upper_Atmosphere},
                                       {"Left_Upper_Atmosphere", Loc::Escaped_Planet_Atmosphere}};
const std::vector<Kind> walks = {{"EVA_Surface", Loc::Performed_Space_Walk_On_Surface},
                                 {"EVA_Suborbital", Loc::Performed_Space_Walk_Suborbital},
                                 {"EVA_Orbit_Low", Loc::Performed_Space_Walk_Low_Orbit},
                                 {"EVA_Orbit_Transfer", Loc::Performed_Space_Walk_In_Transfer},
                                 {"EVA_Orbit_High", Loc::Performed_Space_Walk_High_Orbit},
                                 {"EVA_Escape", Loc::Performed_Space_Walk_Escape_Trajectory}};

// Only a text that is a number from end to end: "12" gives 12, while "12a", an empty text and a
// number too large for an int give none.
std::optional<int> Number(const std::string& text) {
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() && !text.empty() ? std::optional(number)
                                                                                     : std::nullopt;
}

std::string About(Text text, const std::string& planet) { return text().InjectPlanet(Planet::GetDisplayName(planet)); }

// Returns a reference into the record, or to a lasting empty text if there is no data, so the
// record must outlive its use.
const std::string& First(const LogRecord& log) {
    static const std::string none;
    return log.data.empty() ? none : log.data.front();
}

std::string TextOfKind(const std::vector<Kind>& kinds, const LogRecord& log, const char* invalid) {
    const std::string& name = First(log);
    for (const Kind& kind : kinds)
        if (name == kind.name) return About(kind.text, log.planet);
    // No name fitted, so a position is tried: in docks, "2" is Docked_Orbit_Low, while "6" is past
    // the end and gives the invalid text.
    const auto number = Number(name);
    if (number && *number >= 0 && *number < int(kinds.size())) return About(kinds[*number].text, log.planet);
    return invalid;
}

std::string TextOfLaunch(const LogRecord& log) {
    using enum LaunchLocationId;
    // Without a place there is simply no text. A place that can't be read or isn't known is noted
    // in the log as well.
    if (log.data.empty()) return "";
    const auto number = Number(First(log));
    if (!number) {
        Log::Info("Couldn't parse launch location ID: " + First(log));
        return "";
    }
    const auto place = LaunchLocationId(*number);
    // Checked against the known places one by one, since a number from a file may be none of them.
    if (place != LaunchPad_1 && place != LaunchPad_2 && place != Runway_1 && place != Runway_2 &&
        place != LandingZone_1 && place != LandingZone_2) {
        Log::Info("Invalid launch location ID: " + std::to_string(*number));
        return "";
    }
    // Pads and landing zones share the liftoff text.
    const bool isRunway = place == Runway_1 || place == Runway_2;
    return (isRunway ? Loc::Mission_Start_At() : Loc::Liftoff_From())
        .Inject(LaunchLocation::GetDisplayName(place), "location");
}

bool IsMoonOf(const std::string& moon, const std::string& planet) {
    // Looks for the supposed moon by its code name and compares its parent. An unknown name, or a
    // body without a parent, is no moon.
    for (const Planet* one : Planetarium::main->planets)
        if (one->name == moon) return one->parentBody && one->parentBody->name == planet;
    return false;
}

std::string TextOfPlanetChange(const LogRecord& log) {
    if (log.data.size() < 2) return "";
    const std::string &before = log.data[0], &now = log.data[1];
    // Going inward names the new body, anything else the one left behind: Earth to its moon enters
    // the moon's sphere, and the way back escapes it.
    return IsMoonOf(now, before) ? About(Loc::Entered_The_Sphere_Of, now) : About(Loc::Escaped_The_Sphere_Of, before);
}
}

std::string LogText::GetText(const LogRecord& log) {
    switch (log.type) {
        case LogType::Spawn: return Loc::Launch();
        case LogType::Launch: return TextOfLaunch(log);
        case LogType::ReachedHeight:
            // An unreadable height is shown as 0.
            return Loc::Reached_Height_Altitude().Inject(Units::ToDistanceString(Number(First(log)).value_or(0)),
                                                         "height");
        case LogType::ReachedKarmanLine: return Loc::Passed_The_Karman_Line();
        case LogType::Orbit: return TextOfKind(orbits, log, "INVALID ORBIT TYPE");
        case LogType::PlanetChange: return TextOfPlanetChange(log);
        case LogType::Landed: return About(Loc::Landed_On_The_Surface, log.planet);
        case LogType::Dock: return TextOfKind(docks, log, "INVALID DOCK TYPE");
        case LogType::Crash: return About(Loc::Crashed_Into_The_Surface, log.planet);
        case LogType::Atmosphere: return TextOfKind(atmospheres, log, "INVALID ATMOSPHERE TYPE");
        case LogType::SurvivedReentry:
            // The first data entry is added as it stands, untranslated.
            return About(Loc::Survived_Planet_Atmospheric_Reentry, log.planet) + " " + First(log);
        case LogType::SpaceWalk: return TextOfKind(walks, log, "INVALID SPACE WALK TYPE");
        case LogType::PlantedFlag: return About(Loc::Planted_A_Flag_On, log.planet);
    }
    // Every named type has returned above, so only a number outside the enum gets here.
    Log::Error("MISSING LOG: " + std::to_string(int(log.type)));
    return "";
}

TranslationText OrbitStateText::GetOrbitStateText(OrbitState state) {
    switch (state) {
        case OrbitState::Sub: return Loc::State_Sub();
        case OrbitState::Low: return Loc::State_Low();
        case OrbitState::Trans: return Loc::State_Trans();
        case OrbitState::High: return Loc::State_High();
        case OrbitState::Esc: return Loc::State_Esc();
        // For None and for numbers outside the enum.
        default: return Loc::None();
    }
}

FormattedText OrbitStateText::InjectOrbitState(const FormattedText& text, OrbitState state) {
    return text.InjectTranslation(GetOrbitStateText(state), "orbitState");
}

std::string TrackerState::GetStatusText() const {
    if (planetName.empty()) return "";
    // Landed goes before the orbit state, which is None then and would read as being in flight.
    if (landed) return About(Loc::Landed_On_The_Surface, planetName);
    // Also where no orbit could be worked out: the planet is named, but no kind of orbit.
    if (orbitState == OrbitState::None) return About(Loc::In_Flight_On_Planet, planetName);
    // The planet goes in first and the orbit second, each into its own gap in the sentence.
    return OrbitStateText::InjectOrbitState(
        Loc::In_Flight_In_Orbit_Planet().InjectPlanet(Planet::GetDisplayName(planetName)), orbitState);
}
