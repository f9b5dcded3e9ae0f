// What the ground is made of, from close by: grass, sand, rock. Tiles without seams, made of layers of noise and marks.
#pragma once

#include <span>
#include <vector>

#include "engine/fields/Fields.h"
#include "engine/graphics/textures/Texture.h"
#include "game/space/planets/PlanetLook.h"

struct GroundTileLayer {
    std::string kind;  // soft, ridges, ripples, plates, dabs
    int cells = 4, octaves = 1;
    double height = 0, shade = 0, tone = 0;  // how much it adds to both; tone differs from mark to mark
    double warp = 0;                         // bends what it is drawn on
    std::optional<double> from, to;          // keeps only what lies between
    double wide = 1;
    // Marks
    std::string form;  // dome, blade, crater
    double long_ = 0, share = 1, sizes = 0, heading = 0, spread = 180;
    static const FieldList& Fields();
};

// What stands for a ground from afar, where single blades would grow metres long
struct FarGround {
    std::string ground;     // none: it looks the same
    int switchLOD = 0;      // the first of the sizes in which a ground repeats that it takes
    bool ownTints = false;  // else those of the ground that it stands for
    FIELDS(FarGround, ground, switchLOD, ownTints)
};

struct GroundTile {
    FileColour tintA{0, 0, 0, 1}, tintB{1, 1, 1, 1};
    float smoothness = 0;
    double contrast = 0.1, relief = 0;
    int seed = 0;
    FarGround far;
    std::vector<GroundTileLayer> layers;
    static const FieldList& Fields();

    // Red: shade. Green and blue: the normal, 0.5 for none. Alpha: height.
    std::vector<glm::u8vec4> Bake(int size) const;
};

struct GroundTileList {
    int size = 512;
    std::map<std::string, GroundTile> grounds, tiles;
    static GroundTileList Read(const std::string& text);
    static const FieldList& Fields();
};
