// Changes a planned burn on the map. The burn's middle drags it along its orbit, its handles pull its speed, the longer
// the faster; beside it stand its numbers, and keys for whole turns to wait and for giving it up.
//
//   ManeuverEditor.cpp  which burn, and where the map looks meanwhile
//   ManeuverInput.cpp   fingers and mouse
//   ManeuverLook.cpp    what is seen
#pragma once

#include <optional>
#include <vector>

#include "game/screens/map/MapFocusManager.h"
#include "game/space/planning/LocalDeltaV.h"

class AxisGizmo;
class ManeuverNode;
class Maneuvers;
class RectTransform;
class TextElement;
class UIButton;

class ManeuverEditor : public Component {
public:
    static inline Ref<ManeuverEditor> main;  // of the flight
    static ManeuverEditor& AddTo(RectTransform& hud);

    void SetTarget(ManeuverNode* node);  // or none
    const ManeuverNode* target() const { return selectedNode.get(); }
    void RemoveNode(ManeuverNode& node);
    void TryRemoveFinishedBurn();  // of the player, once its owner says that it is done or given up
    MapFocusManager::Focus GetMapFocusPosition(const ManeuverNode& node) const;

    // Every frame of the map
    bool RunUpdate_And_ProcessInputs(const ScreenInputs& inputs);  // true when it used them
    void UpdateGizmoPosAndScale(const Camera& camera);             // when the map stands where it will be drawn
    void DrawManeuverNodeIcons(const Maneuvers* plan);             // at those that are not being changed
    void HideAll();                                                // the map is closed

    // How fast a pull changes a burn: m/s a second, by the distance in canvas units
    static double PullRate(double distance);

private:
    void BuildPanel(RectTransform& area);
    void ChangeSkips(void (ManeuverNode::*change)(double now));
    void ReleaseAll();

    // Input
    void GiveBack(ManeuverNode& node);  // what was pulled, as it was before
    bool ProcessNodeDrag(ManeuverNode& node, const ScreenInputs& inputs);
    void TryGrab(const ManeuverNode& node, const ScreenInputs& inputs);
    bool ProcessHandles(ManeuverNode& node, const ScreenInputs& inputs);
    void ApplyAxisDrag(ManeuverNode& node) const;
    void GlideFocus();

    void ShowTexts(const ManeuverNode& node) const;
    void PlacePanel(Vector2 middle, bool toRight) const;

    Ref<ManeuverNode> selectedNode;

    // While a node is changed
    double oldTime = 0;
    LocalDeltaV oldDeltaV;

    // While it is dragged
    std::optional<MapFocusManager::Focus> oldPosition;  // where it was: the view stays there
    Vector2 lastDragScreenPos{0};                       // pixels
    double dragTimeOffset = 0;                          // from the burn to the point that the finger took
    Double3 switchOffset, switchOffsetVelocity;         // afterwards the view glides to the node: metres left

    // The look
    struct Icon {
        Ref<RectTransform> mark;
        Ref<TextElement> text;
    };
    std::vector<Icon> icons;
    Ref<RectTransform> gizmoHolder, moveGizmo, editorHolder;
    Ref<AxisGizmo> deltaVGizmo;
    Ref<TextElement> deltaV_Text, time_Text;
    Ref<UIButton> addSkipButton, removeSkipButton, removeNodeButton;
};
