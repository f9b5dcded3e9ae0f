// What the player sees and presses in the building bay. It builds the keys and panels, and shows the modes of the bay.
#pragma once

#include "engine/scene/ComponentType.h"

class BuildManager;
class BuildStats;
class KeyGroup;
class PartPickMenu;
class RectTransform;
class UIButton;
enum class ToolMode;

class BuildUI : public Component {
public:
    static BuildUI& AddTo(RectTransform& canvas, BuildManager& bay);

    void ShowBuildMode(bool vertical);
    void ShowTool(ToolMode mode);
    void ShowStaging(bool on);
    void ShowHolding(bool on);  // where a held part can be thrown away; what would launch it is hidden

    void OnFrame() override;

private:
    void AddHistory(RectTransform& hud);
    void AddTools(RectTransform& hud);
    void AddLaunch(RectTransform& hud);
    void AddStages(RectTransform& hud);
    void FrameBuild();

    float aside = 0, asideSpeed = 0;  // canvas units
    Ref<BuildManager> bay;
    Ref<PartPickMenu> pickMenu;
    Ref<BuildStats> stats;
    Ref<RectTransform> launchPanel, menuPanel, framing;
    Ref<UIButton> undoButton, redoButton, buildModeButton, symmetryButton, moveButton, rotateButton, stagingButton,
        launchButton;
};
