// What is left to burn and what gets hot: a bar for each tank group that feeds a running engine, for the thrusters and
// for burning boosters, and one for each of the hottest parts. Equal bars stand as one with a count.
#pragma once

#include <string>
#include <utility>
#include <vector>

#include "game/screens/flight/FlightPanel.h"

class Astronaut_EVA;
class ImageElement;
class RectTransform;
class Rocket;
class TextElement;

class ResourceBars : public FlightPanel {
public:
    static ResourceBars& AddTo(RectTransform& hud);

    bool IsFor(const Player* player) const override { return player; }
    void SetTarget(Player* next) override;
    void RunUpdate() override { Draw(); }

    // From full to empty, with how many there are of each
    static std::vector<std::pair<float, int>> GroupEqualValues(const std::vector<float>& values);

private:
    struct FuelBar {
        Ref<SceneObject> row;
        Ref<ImageElement> foregroundBar;
        Ref<TextElement> text;  // the count
        Ref<RectTransform> track;
    };
    struct FuelRow {
        const char* icon;
        Ref<RectTransform> holder;
        std::vector<FuelBar> bars;
    };
    struct TemperatureBar {
        Ref<SceneObject> row;
        Ref<ImageElement> bar;
        Ref<TextElement> partName, degrees;
    };
    struct Heat {
        std::string name;
        float temperature, fraction;  // of what it bears
    };

    void Draw();
    void DrawFuel(const Rocket& rocket);
    void DrawBars(FuelRow& row, const std::vector<float>& values);
    void DrawHeat(const std::vector<Heat>& hot);
    static std::vector<Heat> HottestParts(const Rocket& rocket);
    static std::vector<Heat> HeatOf(const Astronaut_EVA& astronaut);
    static FuelBar AddFuelBar(const FuelRow& row);
    TemperatureBar AddTemperatureBar();

    FuelRow fuel{"fuel", {}, {}}, thrusters{"rcs", {}, {}}, boosters{"part-booster", {}, {}};
    std::vector<TemperatureBar> temperatures;
    Ref<RectTransform> fuelPanel, heatPanel;
    Ref<Player> player;
};
