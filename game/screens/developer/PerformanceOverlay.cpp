/*
 * Gathers frame times and writes them, with details of memory, graphics card and settings, into a
 * small pane. AddTo builds the pane, makes it the main one and ties it to the developer toggle;
 * TryShow then shows or hides it and begins the statistics anew. OnFrame feeds the statistics on
 * each call but rewrites the text less often. Times come from the unscaled clock, so changes of
 * game speed do not distort them.
 */
#include "game/screens/developer/PerformanceOverlay.h"

#include <algorithm>
#include <cstdio>
#include <fstream>

#include "engine/frame/Clock.h"
#include "engine/graphics/Graphics.h"
#include "game/tools/core/DeviceMemory.h"
#include "game/tools/settings/DevToggles.h"
#include "game/tools/settings/Settings.h"
#include "game/tools/ui/Make.h"

COMPONENT(PerformanceOverlay)

namespace {
template <class... Values> std::string Line(const char* format, Values... values) {
    // Holds 199 characters and the closing zero; snprintf cuts off what is longer. The line break
    // is added afterwards and so is kept.
    char line[200];
    std::snprintf(line, sizeof line, format, values...);
    return std::string(line) + "\n";
}

// From green to red as three quarters of what is free are used
std::string ColourOf(double reserved, double available) {
    const double ratio = std::clamp(reserved / (available * 0.75), 0.0, 1.0);
    // Red rises over the first half and green falls over the second. With 3 reserved and 8
    // available the ratio is 3 / 6 = 0.5, both are 255 and the result is FFFF00, yellow.
    const int red = int(std::min(ratio * 2, 1.0) * 255), green = int(std::min(2 - ratio * 2, 1.0) * 255);
    char digits[8];
    std::snprintf(digits, sizeof digits, "%02X%02X00", red, green);
    return digits;
}

std::string Memory() {
    const std::int64_t reserved = DeviceMemory::GetTotalReservedMemory();
    // A negative amount stands for no reading, and both lines are left out.
    if (reserved < 0) return "";
    const std::int64_t available = DeviceMemory::GetAvailableMemory();
    return "ALLOC: <color=#" + ColourOf(double(reserved), double(available)) + ">" +
           DeviceMemory::FormatBytes(reserved, 2) + "</color>\nAVAIL: " + DeviceMemory::FormatBytes(available, 2) +
           "\n";
}

std::string Machine() {
    std::string name;
    // If the file can't be read, name stays empty and the device is given as unknown.
    std::getline(std::ifstream("/sys/devices/virtual/dmi/id/product_name"), name);
    return "API: OpenGL, " + Graphics::CardName() + "\nDevice: " + (name.empty() ? "unknown" : name) + "\n";
}

std::string Preset() {
    using Quality = GraphicsSettings::OverallQuality;
    const char* const names[] = {"Low", "Medium", "High", "Ultra"};
    const GraphicsSettings& settings = Settings::graphicsSettings;
    // Custom has to be dealt with before the lookup, as names has no entry for it. The others
    // index the array directly, so its order must match the enum.
    if (settings.overallQuality != Quality::Custom) return names[int(settings.overallQuality)];
    return std::string("Custom/") + names[int(settings.GetNearestPreset())];
}
}

PerformanceOverlay& PerformanceOverlay::AddTo(RectTransform& canvas) {
    RectTransform& pane = Make::Image(canvas, Sprite::Box(Look::tileRadius), Look::glass).rect();
    pane.object().name = "Performance Overlay";
    pane.Pin(Corner::topLeft, {20, 130}, {0, 0});
    Make::InColumn(pane, 0, Look::panelGap);
    pane.object().Add<FitToContent>();
    TextElement& text = Make::Figures(pane, "", 20);
    text.wrap = false;
    PerformanceOverlay& overlay = pane.object().Add<PerformanceOverlay>();
    main = overlay;
    overlay.text = text;
    overlay.TryShow();
    // Captures nothing and asks main each time, because the toggle can outlive the overlay.
    DevToggles::frameStatistics.changed = [] {
        if (main) main->TryShow();
    };
    return overlay;
}

void PerformanceOverlay::TryShow() {
    object().SetActive(DevToggles::frameStatistics);
    statistics.Restart(Clock::unscaledTime);
}

void PerformanceOverlay::OnFrame() {
    constexpr double pause = 0.1;
    statistics.AddFrame(Clock::unscaledTime, Clock::unscaledFrameStep);
    // Frames are counted above this return, so none is missed while the text rests. At 60 frames a
    // second the text changes about every sixth frame.
    if (Clock::unscaledTime - lastTextTime < pause) return;
    lastTextTime = Clock::unscaledTime;
    text->text = DevToggles::fpsOnly ? Line("FPS: %.2f", statistics.GetCurrentFps()) : Describe();
}

std::string PerformanceOverlay::Describe() const {
    const FrameStatistics& all = statistics;
    return Line("FPS: cur %.2f / avg %.2f", all.GetCurrentFps(), all.GetAverageFps()) +
           Line("Min FPS: min %.0f / 1%% %.2f / 0.1%% %.2f", all.GetMinFps(), all.GetLowFps(0.01),
                all.GetLowFps(0.001)) +
           Line("FT: cur %.2fms / avg %.2fms", all.GetCurrentFrameTime(), all.GetAverageFrameTime()) +
           Line("Max FT %.2fms", all.GetMaxFrameTime()) + Line("FT Deviation: %.2fms", all.GetFrameTimeDeviation()) +
           Machine() + Memory() + "HDR: False\nSettings: " + Preset();
}
