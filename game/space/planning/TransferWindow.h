// When to burn for a target: works out how player and target stand, and shows the way on the map.
#pragma once

#include <string>

class Craft;
class ISelectable;
class WindowDrawer;

enum class TransferWindowState {
    NoTransfer,
    // Around the same body
    InsideTransferWindow,
    UpcomingTransferWindow,
    // To the parent body; UpcomingPlanetaryTransferWindow, if no way leads there now
    InsideEjectionWindow,
    UpcomingEjectionWindow,
    // To something else around the parent body
    InsidePlanetaryTransferWindow_InsideEjectionWindow,
    InsidePlanetaryTransferWindow_UpcomingEjectionAngle,
    UpcomingPlanetaryTransferWindow,
};

TransferWindowState ComputeTransferWindow(Craft& player, ISelectable& target, WindowDrawer& map);
