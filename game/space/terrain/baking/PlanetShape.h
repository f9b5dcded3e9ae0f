// Heights of a whole planet, made step by step as its recipe says, and the fields that come up on the way: "mare",
// "rays", "ice". Biomes and colours ask for them.
#pragma once

#include <map>
#include <string>

#include "engine/fields/Json.h"
#include "game/space/terrain/baking/CubeGrid.h"

class PlanetShape {
public:
    // Radius in metres; the recipe's longitudes minus `longitude` are the game's.
    PlanetShape(const CubeGrid& grid, double radius, double longitude);

    void Run(const Json& steps);  // throws with the place in the list
    void Finish();                // afterwards: borders agree, slopes are known

    // How far a set of conditions is met, 0 to 1, at each texel of a grid.
    class When {
    public:
        When(const PlanetShape& shape, const Json* conditions);
        double At(int texel) const;  // of the shape's own grid

    private:
        struct Condition {
            enum Kind { Height, Slope, Latitude, Polar, Longitude, Noise, Field } kind;
            double from, to, km;
            const std::vector<float>* field;
            int seed;
        };
        double ValueOf(const Condition& condition, int texel) const;
        const PlanetShape& shape;
        std::vector<Condition> conditions;
    };

    Double3 DirectionOf(double latitude, double longitude) const;  // as the recipe gives them, degrees
    double Noise(const Double3& direction, double km, int octaves, int seed) const;

    const CubeGrid& grid;
    const double radius, longitude;
    std::vector<float> height, slope;
    std::map<std::string, std::vector<float>> fields;

private:
    void Do(const Json& step);
    void AddNoise(const Json& step);
    void AddArea(const Json& step);
    void ChangeHeight(const Json& step);
    void FillField(const Json& step);
    void CutCanyon(const Json& step);
    void RaiseVolcanoes(const Json& step);
    void SetEllipsoid(const Json& step);
    void Smooth(const Json& step);
    void DigCraters(const Json& step);
    void TakeEarth();
    std::vector<float>& FieldCalled(const std::string& name);

    int nextSeed = 1000;
};
