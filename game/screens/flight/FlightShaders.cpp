#include "game/screens/flight/FlightShaders.h"

#include <nlohmann/json.hpp>

#include "engine/graphics/Graphics.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Quality.h"
#include "engine/graphics/shaders/Programs.h"
#include "engine/scene/AtStart.h"
#include "game/ships/rockets/FlightState.h"

namespace {
struct Look {
    const char* shader;
    std::vector<const char*> keywords{};
};

const Look looks[] = {
    // Plants still grow when the first picture is drawn, what the player points at is outlined, and whoever walks
    // behind a ship stays in sight, as does a ship in a wood.
    {"GroundObject", {"MIRRORS"}},
    {"GroundObject", {"MIRRORS", "CLEARING"}},
    {"Silhouette"},
    {"SilhouetteBent"},
    {"Outline"},
    {"Opening"},
    // Lift-off
    {"Flame"},
    {"Particles"},
    {"UI/FlatLine"},
    // The map
    {"MapBody"},
    {"MapInfluence"},
    {"MapLine"},
    {"MapLine", {"DASHED"}},
    {"MapLine", {"DOTTED"}},
    {"TerrainGround", {"Map", "SHORE", "IncludeWater", "MIRRORS"}},
    {"TerrainGround", {"Map", "SHORE", "MIRRORS"}},
    {"TerrainGround", {"Map", "MIRRORS"}},
    // Higher up
    {"TerrainGround", {"SHORE", "IncludeWater", "CLOUDED", "MIRRORS"}},
    {"TerrainGround", {"MIRRORS"}},
    {"Sun"},
    {"Sun", {"FLARE"}},
    // Other worlds: bare, or below clouds
    {"TerrainGround", {"CLOSE", "MIRRORS"}},
    {"TerrainGround", {"CLOUDED", "MIRRORS"}},
    {"TerrainGround", {"CLOSE", "CLOUDED", "MIRRORS"}},
    {"Suit", {"MIRRORS"}},
    {"Clouds", {"CENTER"}},
    {"Clouds", {"TOP"}},
    {"Clouds"},
    // The way home
    {"AeroAtlas"},
    {"VisibleParts"},
    {"SkirtIndices"},
    {"DefaultSkirt"},
    {"ReentrySkirt"},
    {"Shock"},
    {"Plasma"},
    {"PlasmaSurface"},
    {"Underwater"},
};

// How many programs the card was given since the start
AT_START {
    FlightState::Add("shaders", [] { return Programs::made(); });
};

void Make(const char* shader, const std::vector<const char*>& keywords) {
    Material material(shader);
    for (const char* keyword : keywords) material.SetKeyword(keyword);
    Programs::MakeReady(material);
}

// Any ground may come into view that nobody has painted yet.
void MakePaintReady() {
    for (const char* region : {"", "Center", "Top"})
        for (const char* landmarks : {"", "Landmarks"})
            for (const char* layer : {"", "AlphaMod"}) Make("TerrainGeneration", {region, landmarks, layer});
}

// Where nothing throws a shadow
void MakeShadeReady() {
    Make("Shade", {Quality::contactShade ? "CONTACT" : "", Quality::shadows == Shadows::Soft ? "SOFT" : ""});
}
}

void FlightShaders::MakeReady() {
    if (!Graphics::IsRunning()) return;
    Programs::lampsMayChange = true;  // fires light up, and the site at dusk
    for (const Look& look : looks) Make(look.shader, look.keywords);
    MakeShadeReady();
    MakePaintReady();
}

void FlightShaders::MakeTitleReady() {
    if (!Graphics::IsRunning()) return;
    Make("TerrainGround", {"MIRRORS"});
    Make("TerrainGround", {"SHORE", "IncludeWater", "CLOUDED", "MIRRORS"});
    MakePaintReady();
}
