// What the flight tells: the two numbers at the top of the screen, and one of six views of the way ahead, chosen by
// control mode, target, plan and map. The numbers are height and velocity, or distance and relative velocity to the
// target while directions count against it.
#pragma once

#include <string>

#include "engine/scene/ComponentType.h"
#include "game/screens/flight/cameras/ShipFraming.h"
#include "game/ships/players/PlayerInputs.h"
#include "game/space/planets/MapObjects.h"

class BurnDrawer;
class ControlModeSelector;
class DockingInterface;
class MinimapInterface;
class Player;
class RectTransform;
class TextElement;
class TransferWindowMenu;
struct Location;

class FlightInterface : public Component {
public:
    static FlightInterface& AddTo(RectTransform& hud);
    static constexpr double nearGround = 2000;  // metres: below, heights count from the ground, not from the sea

    // Flags
    struct TargetViews {
        enum : int {
            None = 0,
            TrajectoryMinimap = 1,
            TargetMenu = 2,  // the target's name, and when to leave for it
            DockingCam = 4,
            TargetReticle = 8,
            TargetArrows = 16,
            Maneuver = 32,  // the next burn
        };
    };
    struct Situation {
        Control_Mode mode = Control_Mode::None;
        bool hasTarget = false, isMap = false, hasPlan = false;
        bool operator==(const Situation&) const = default;
    };
    static int ChooseTargetViews(const Situation& situation);
    int targetViews() const { return views; }

    void OnLateFrame() override;  // after everything has moved

private:
    static Situation SituationOf(const Player* player, const ISelectable* target);
    void ApplyTargetViews(int chosen);
    void DrawTargetViews(const Player& player, const ISelectable* target);
    void DrawFlightInfo(const Player& player, const ISelectable* target);
    void DrawHeightAndVelocity(const Location& place);
    void DrawTargetInfo(const Player& player, const ISelectable& target);
    void UpdateFraming(Player* player);

    Ref<TextElement> heightText, velocityText;
    float heightRoom = 0;  // for the longest of its labels: the panel keeps its width where they change
    Ref<DockingInterface> dockingInterface;
    Ref<BurnDrawer> burnDrawer;
    Ref<MinimapInterface> minimap;
    Ref<TransferWindowMenu> targetMenu;
    int views = 0;
    ShipFraming framing;
};
