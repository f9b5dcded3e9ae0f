// One row for each graphics setting, on a copy of them. The overall quality fills in the rows that belong to presets;
// who changes one of these sees which preset the values now match.
#pragma once

#include <functional>
#include <vector>

#include "engine/scene/ComponentType.h"
#include "game/tools/settings/GraphicsSettings.h"
#include "game/tools/ui/Caption.h"

class OptionSelector;
class RectTransform;

class GraphicsSettingsTab : public Component {
public:
    static GraphicsSettingsTab& AddTo(RectTransform& column, RectTransform& forWindow);
    void OnOpenMenu(const GraphicsSettings& settings);
    GraphicsSettings settingsCopy;

private:
    struct Row {
        Ref<OptionSelector> selector;
        std::function<int(const GraphicsSettings&)> indexOf;
        std::function<void(GraphicsSettings&, int)> choose;
        bool isOfPreset;
    };
    enum Belongs { ToPreset, ToItself };
    void AddRow(RectTransform& column, Caption name, std::vector<Caption> options, Belongs belongs,
                std::function<int(const GraphicsSettings&)> indexOf,
                std::function<void(GraphicsSettings&, int)> choose);
    // For options whose values are their numbers
    template <auto field>
    void AddRow(RectTransform& column, Caption name, std::vector<Caption> options, Belongs belongs = ToPreset);
    void AddRowsForWindow(RectTransform& column);
    void OnChosen(const Row& row, int index);
    void ShowAll();

    std::vector<Row> rows;
    Ref<OptionSelector> overallQuality;
    bool isShowing = false;  // selectors are set, nobody chooses
};
