// The background of a screen: records what no button took in this frame. The scene's own logic reads it
// to turn cameras and to pick things in the world.
#pragma once

#include <optional>
#include <vector>

#include "game/tools/ui/screens/IScreenInputElement.h"

class MenuScreen;

class ScreenInputs : public IScreenInputElement {
public:
    static const FieldList& Fields();
    Ref<MenuScreen> owner;  // the mouse wheel zooms only while this screen is on top

    // In the order in which they came
    std::vector<DownData> inputStart;
    std::vector<HoldData> inputStay;
    std::vector<ClickData> inputEnd;
    // The latest
    std::optional<ZoomData> zoom;
    std::optional<DragData> drag;

    void ClearInputs();  // done for you before each frame's input

    bool IsInside(Vector2) const override { return true; }
    int DrawOrder() const override { return -1; }
    void OnDown(const DownData& data) override { inputStart.push_back(data); }
    void OnHold(const HoldData& data) override { inputStay.push_back(data); }
    void OnUp(const ClickData& data) override { inputEnd.push_back(data); }
    void OnZoom(const ZoomData& data) override { zoom = data; }
    void OnDrag(const DragData& data) override { drag = data; }
    void OnStart() override;
};
