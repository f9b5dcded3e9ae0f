// Where the lasting panels of the flight HUD stand. Canvas units from the named corner or edge of the screen.
#pragma once

#include "game/tools/ui/Make.h"
#include "game/tools/ui/MsgDrawer.h"

struct HudPlace {
    Place landscape, portrait;
};

namespace HudPlaces {
using namespace Corner;
constexpr HudPlace Always(Place place) { return {place, place}; }
inline void Put(RectTransform& rect, const HudPlace& place) {
    ScreenModePlace::AddTo(rect, place.landscape, place.portrait);
}

// Top
constexpr HudPlace pause = Always({topLeft, {20, 20}, {96, 96}}), map = Always({topLeft, {128, 20}, {96, 96}}),
                   readouts{{top, {0, 20}, {0, 96}}, {top, {0, 128}, {0, 96}}},
                   timewarp = Always({topRight, {20, 20}, {420, 96}}),
                   message{{top, {0, MsgDrawer::belowTop}, {0, 0}}, {top, {0, MsgDrawer::belowTopUpright}, {0, 0}}},
                   endMission{{bottom, {0, 272}, {312, 96}}, {top, {0, 596}, {312, 96}}},
                   endMissionOnFoot{{bottom, {0, 20}, {312, 96}}, {bottomLeft, {20, 20}, {312, 96}}};

// Power, lower left
constexpr HudPlace throttle = Always({bottomLeft, {20, 20}, {96, 554}}),
                   stage = Always({bottomLeft, {128, 20}, {152, 200}}),
                   ignition = Always({bottomLeft, {292, 20}, {96, 200}});

// What burns and what gets hot; lists that grow downwards, or upwards on an upright screen
constexpr HudPlace fuelBars{{topLeft, {128, 128}, {260, 0}}, {bottomLeft, {20, 640}, {260, 0}}},
    heatBars{{topLeft, {400, 128}, {280, 0}}, {bottomRight, {20, 680}, {280, 0}}};

// The target, the next burn or the way ahead: one of them at a time, but the target's name also stands below a burn
constexpr HudPlace TargetView(float height, float lower = 0) {
    return {{topRight, {20, 128 + lower}, {420, height}}, {topRight, {20, 236 + lower}, {420, height}}};
}
constexpr HudPlace burnBar = TargetView(228), dockingCamera = TargetView(240), minimap = TargetView(262),
                   target = TargetView(96), targetBelowBurn = TargetView(96, 240), targetLine = TargetView(44),
                   targetLineBelowBurn = TargetView(44, 234);

// Attitude: a row of keys around the navball at the foot, above the joystick on an upright screen
constexpr HudPlace spin{{bottom, {0, 272}, {366, 90}}, {top, {0, 620}, {366, 90}}};  // for developers
constexpr HudPlace navball{{bottom, {0, 20}, {240, 240}}, {bottomRight, {124, 428}, {240, 240}}},
    directions{{bottom, {-176, 20}, {96, 200}}, {bottomRight, {372, 428}, {96, 200}}},
    stabilization{{bottom, {-280, 20}, {96, 200}}, {bottomRight, {476, 428}, {96, 200}}},
    rcs{{bottom, {176, 20}, {96, 200}}, {bottomRight, {20, 428}, {96, 200}}},
    targets{{bottom, {280, 20}, {96, 200}}, {bottomRight, {312, 312}, {200, 96}}},
    stabilizationPopup{{bottom, {0, 272}, {592, 380}}, {bottomRight, {20, 806}, {592, 380}}},  // above the fuel bars
    modePopup{{bottom, {0, 272}, {592, 132}}, {bottomRight, {20, 806}, {592, 132}}},
    joystick = Always({bottomRight, {20, 20}, {280, 280}}),
    driveStick{{bottomLeft, {292, 20}, {280, 280}}, {bottomLeft, {20, 232}, {280, 280}}},
    roll{{bottomRight, {312, 20}, {96, 280}}, {bottomRight, {20, 312}, {280, 96}}};

// On flat phones with large keys, the target's name below a burn has room for one line above the keys that roll.
constexpr float Reach(const HudPlace& place) { return place.landscape.distance.y + place.landscape.size.y; }
constexpr float lowestWithTwoLines = Reach(targetBelowBurn) + Reach(roll);

// On desktops: a column of 204 at the left, one of 420 at the right, the dial between them
constexpr HudPlace fuelBarsAboveStages = Always({topLeft, {20, 128}, {204, 0}}),
                   heatBarsBesideSpeed{{top, {470, 20}, {312, 0}}, {bottomRight, {20, 650}, {312, 0}}};
constexpr HudPlace wideStage = Always({bottomLeft, {20, 20}, {204, 200}}),
                   astronautKeys = Always({bottomRight, {20, 20}, {96, 204}}),
                   directionKeys = Always({bottomRight, {20, 20}, {420, 300}}),
                   dial{{bottom, {0, 20}, {306, 306}}, {bottomRight, {20, 332}, {306, 306}}},
                   dialBall{{bottom, {0, 50}, {246, 246}}, {bottomRight, {50, 362}, {246, 246}}},
                   endMissionAboveDial{{bottom, {0, 338}, {312, 96}}, endMission.portrait},
                   engines{{bottom, {-267, 20}, {204, 96}}, {bottomRight, {338, 332}, {96, 204}}},
                   modes{{bottom, {267, 20}, {204, 96}}, {bottomRight, {338, 548}, {96, 150}}};
}
