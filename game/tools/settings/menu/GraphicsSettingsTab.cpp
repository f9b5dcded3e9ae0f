/*
 * Builds the graphics rows and keeps them in step with settingsCopy. Each row carries two
 * functions: indexOf turns the settings into an option number, choose writes an option back. A
 * choice goes through OnChosen, which changes the copy, looks for the matching preset if the row
 * belongs to one, and has ShowAll set all selectors afresh, since one choice may alter several
 * rows. Opening the menu takes the same way through ShowAll. Apart from post processing, nothing
 * is applied here before the player confirms.
 */
#include "game/tools/settings/menu/GraphicsSettingsTab.h"

#include <algorithm>

#include "engine/window/Window.h"
#include "game/tools/core/Platform.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/settings/Settings.h"
#include "game/tools/ui/Make.h"

COMPONENT(GraphicsSettingsTab)

namespace {
using G = GraphicsSettings;

// A row whose options stand for these values. One that is none of them shows as the nearest.
template <class T> int IndexOf(const std::vector<T>& values, T value) {
    // The smallest distance wins, and the first of two equals. A frame rate of 100 shows as 90,
    // index 2; 75 lies as far from 60 as from 90 and shows as 60, index 1. An empty list would
    // give index 0, which stands for nothing.
    const auto nearest = std::min_element(values.begin(), values.end(),
                                          [&](T a, T b) { return std::abs(a - value) < std::abs(b - value); });
    return int(nearest - values.begin());
}

// Each list runs parallel to the captions of its row, so a new value needs a caption at the same
// place. The skipped sizes run downwards: Low stores 2, High stores 0.
const std::vector<int> frameRates{30, 60, 90, 120, 144, 240}, generationSpeeds{0, 1, 2, 4}, skippedSizes{2, 1, 0};
const std::vector<float> renderScales{0.5f, 0.75f, 1};
}

GraphicsSettingsTab& GraphicsSettingsTab::AddTo(RectTransform& column, RectTransform& forWindow) {
    Make::Heading(column, Loc::Graphics);
    GraphicsSettingsTab& tab = column.object().Add<GraphicsSettingsTab>();
    const std::vector<Caption> onOff{Loc::Option_Off, Loc::Option_On},
        upToHigh{Loc::Option_Low, Loc::Option_Medium, Loc::Option_High},
        upToUltra{Loc::Option_Low, Loc::Option_Medium, Loc::Option_High, Loc::Option_Ultra},
        offToHigh{Loc::Option_Off, Loc::Option_Low, Loc::Option_Medium, Loc::Option_High};
    const auto add = [&](Caption name, const std::vector<Caption>& options, auto... rest) {
        tab.AddRow(column, std::move(name), options, rest...);
    };
    // The index is cast straight to OverallQuality, so these captions must stand in the order of
    // that enum. Choosing one refills the copy, and the ShowAll in OnChosen then brings the other
    // rows up to date.
    add(
        Loc::Overall_Quality,
        {Loc::Option_Low, Loc::Option_Medium, Loc::Option_High, Loc::Option_Ultra, Loc::Option_Custom}, ToItself,
        [](const G& g) { return int(g.overallQuality); },
        [](G& g, int index) {
            g.FillFromPreset(G::OverallQuality(index));
            // This follows FillFromPreset so that no value from the preset can replace the 0.
            // Custom is exempt and leaves the anti-aliasing as it is.
            if (!Platform::IsPC() && index < int(G::OverallQuality::Custom)) g.mxaaQuality = 0;
        });
    tab.overallQuality = tab.rows.back().selector;
    tab.AddRow<&G::texturesQuality>(column, Loc::Textures_Quality, upToHigh);
    tab.AddRow<&G::terrainQuality>(column, Loc::Terrain_Load_Distance, upToUltra);
    add(
        Loc::Terrain_Heightmap_Quality, upToHigh, ToItself,
        [](const G& g) { return IndexOf(skippedSizes, g.terrainTextures); },
        [](G& g, int index) { g.terrainTextures = skippedSizes[index]; });
    add(
        Loc::Terrain_Generation_Speed, upToUltra, ToPreset,
        [](const G& g) { return IndexOf(generationSpeeds, int(g.terrainBinSize)); },
        [](G& g, int index) { g.terrainBinSize = G::TerrainBinSize(generationSpeeds[index]); });
    tab.AddRow<&G::terrainPBR>(column, Loc::Terrain_PBR, onOff);
    tab.AddRow<&G::shadowsQuality>(column, Loc::Shadows, offToHigh);
    tab.AddRow<&G::bloomQuality>(column, Loc::Bloom, offToHigh);
    tab.AddRow<&G::ambientLighting>(column, Loc::Ambient_Light_Updates,
                                    {Loc::Option_Off, Loc::Option_Occasional, Loc::Option_Live});
    tab.AddRow<&G::translucentImages>(column, Loc::Blurred_UI_Backgrounds, {Loc::Option_Basic, Loc::Option_Pretty});
    tab.AddRow<&G::postProcessing>(column, Loc::PostProcessing, onOff);
    tab.AddRow<&G::mxaaQuality>(column, Loc::Anti_Aliasing,
                                {Loc::Option_Off, Loc::Option_MSAAx2, Loc::Option_MSAAx4, Loc::Option_MSAAx8},
                                ToItself);
    // The last caption has no entry in frameRates. Its index, 6, equals the size of the list and
    // is stored as -1; reading turns a negative target back into 6.
    add(
        Loc::Frame_Rate, {"30", "60", "90", "120", "144", "240", Loc::Option_FPS_Unlimited}, ToItself,
        [](const G& g) { return g.fpsTarget < 0 ? int(frameRates.size()) : IndexOf(frameRates, g.fpsTarget); },
        [](G& g, int index) { g.fpsTarget = index < int(frameRates.size()) ? frameRates[index] : -1; });
    add(
        Loc::Render_Scale, {"50%", "75%", "100%"}, ToItself,
        [](const G& g) { return IndexOf(renderScales, g.renderScale); },
        [](G& g, int index) { g.renderScale = renderScales[index]; });
    // The window rows go into another column than the rest, yet they join the same list of rows
    // and the same copy.
    if (Platform::IsPC()) tab.AddRowsForWindow(forWindow);
    return tab;
}

void GraphicsSettingsTab::AddRowsForWindow(RectTransform& column) {
    Make::Heading(column, "");
    AddRow<&G::fullScreen>(column, Loc::Window_Mode, {Loc::Option_Windowed, Loc::Option_FullScreen}, ToItself);
    std::vector<Caption> sizes;
    for (const glm::ivec2 size : Window::ScreenSizes())
        sizes.emplace_back(std::to_string(size.x) + "x" + std::to_string(size.y));
    const int largest = int(sizes.size()) - 1;
    // The setting holds a place in the list of screen sizes, not a size. A negative one means the
    // last entry, and one beyond the end is capped: with five sizes, a stored 7 shows as 4.
    // Without any sizes there would be nothing to select, so the row is left out.
    if (largest >= 0)
        AddRow(
            column, Loc::Game_Resolution, std::move(sizes), ToItself,
            [largest](const G& g) { return g.screenResolution < 0 ? largest : std::min(g.screenResolution, largest); },
            [](G& g, int index) { g.screenResolution = index; });
    AddRow<&G::vSync>(column, Loc::Vertical_Sync, {Loc::Option_Off, Loc::Option_On}, ToItself);
}

// Fits only fields whose stored numbers are the option numbers, counted from 0: bools, enums and
// plain ints. Others need the overload with two functions, as the frame rate does.
template <auto field>
void GraphicsSettingsTab::AddRow(RectTransform& column, Caption name, std::vector<Caption> options, Belongs belongs) {
    using Value = std::remove_reference_t<decltype(settingsCopy.*field)>;
    AddRow(
        column, std::move(name), std::move(options), belongs, [](const G& g) { return int(g.*field); },
        [](G& g, int index) { g.*field = Value(index); });
}

void GraphicsSettingsTab::AddRow(RectTransform& column, Caption name, std::vector<Caption> options, Belongs belongs,
                                 std::function<int(const G&)> indexOf, std::function<void(G&, int)> choose) {
    OptionSelector& selector = Make::Options(Make::Setting(column, name), std::move(options));
    // The listener keeps the row's number, not a reference to it: rows grows with each further row
    // and may move its elements.
    const std::size_t number = rows.size();
    rows.push_back({selector, std::move(indexOf), std::move(choose), belongs == ToPreset});
    selector.onSelectedChanged.Add(this, [this, number](int index) { OnChosen(rows[number], index); });
}

void GraphicsSettingsTab::OnOpenMenu(const GraphicsSettings& settings) {
    settingsCopy = settings;
    ShowAll();
}

void GraphicsSettingsTab::ShowAll() {
    isShowing = true;
    for (const Row& row : rows) row.selector->Select(row.indexOf(settingsCopy));
    isShowing = false;
}

void GraphicsSettingsTab::OnChosen(const Row& row, int index) {
    // Changes reported while ShowAll sets the selectors are not the player's and must not write to
    // the copy. Picking the option already shown does nothing either, so a frame rate of 100,
    // shown as 90, stays 100 when 90 is picked.
    if (isShowing || index == row.indexOf(settingsCopy)) return;
    row.choose(settingsCopy, index);
    // The search needs the new value, so it comes after choose. Rows that belong to themselves,
    // such as render scale, leave the overall quality alone.
    if (row.isOfPreset) settingsCopy.overallQuality = settingsCopy.FindMatchingPreset();
    ShowAll();
    // Post processing is seen at once.
    GraphicsSettings seen = Settings::graphicsSettings;
    // Only this one value is tried out, on a temporary copy of the saved settings. The other
    // choices wait for confirmation, and SettingsMenu::Cancel applies the saved settings again.
    seen.postProcessing = settingsCopy.postProcessing;
    seen.ApplyToNewScene();
}
