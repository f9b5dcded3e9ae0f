// Chance that is the same every time: what all made-up ground begins with.
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

#include "engine/math/Double3.h"
#include "engine/math/SmoothStep.h"

inline double Mix(double a, double b, double part) { return a + (b - a) * part; }

std::uint32_t HashOf(int x, int y, int z, int seed);
inline double Hash01(int x, int y, int z, int seed) { return HashOf(x, y, z, seed) * (1 / 4294967296.0); }

// On a tile that repeats; x and y from 0 to 1 across it. Around 0, at most 0.7 to each side.
double TileNoise(double x, double y, int cells, int seed);
double TileFractal(double x, double y, int cells, int octaves, double gain, int seed);  // each twice as fine

// In space, one cell a unit. -1 to 1
double SpaceNoise(const Double3& place, int seed);
double SpaceFractal(const Double3& place, int octaves, int seed);
double SpaceRidges(const Double3& place, int octaves, int seed);  // 0 to 1: sharp crests
