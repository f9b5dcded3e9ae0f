// Where the lasting panels of the flight HUD stand. Canvas units from the named corner or edge of the screen.
#pragma once

#include "game/ui/Make.h"
#include "game/ui/MsgDrawer.h"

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
                   readouts{{top, {0, 10}, {0, 106}}, {top, {0, 128}, {0, 106}}},
                   timewarp{{topRight, {20, 20}, {324, 96}}, {topRight, {20, 20}, {288, 96}}},
                   message{{top, {0, MsgDrawer::belowTop}, {0, 0}}, {top, {0, MsgDrawer::belowTopUpright}, {0, 0}}},
                   endMission{{bottom, {0, 272}, {320, 96}}, {top, {0, 596}, {320, 96}}};

// Power, lower left
constexpr HudPlace throttle = Always({bottomLeft, {20, 20}, {96, 554}}),
                   stage = Always({bottomLeft, {128, 20}, {152, 200}}),
                   ignition = Always({bottomLeft, {292, 20}, {96, 200}});

// What burns and what gets hot; lists that grow downwards, or upwards on an upright screen
constexpr HudPlace fuelBars{{topLeft, {128, 128}, {260, 0}}, {bottomLeft, {20, 640}, {260, 0}}},
    heatBars{{topLeft, {400, 128}, {280, 0}}, {bottomRight, {20, 680}, {280, 0}}};

// The target, the next burn or the way ahead: one of them at a time
constexpr HudPlace TargetView(Vector2 size) { return {{topRight, {20, 128}, size}, {topRight, {20, 246}, size}}; }
constexpr HudPlace burnBar = TargetView({500, 240}), dockingCamera = TargetView({500, 240}),
                   minimap = TargetView({460, 262}), target = TargetView({500, 96});

// Attitude: a row of keys around the navball at the foot, above the joystick on an upright screen
constexpr HudPlace spin{{bottom, {0, 272}, {366, 90}}, {top, {0, 620}, {366, 90}}};  // for developers
constexpr HudPlace navball{{bottom, {0, 20}, {240, 240}}, {bottomRight, {124, 428}, {240, 240}}},
    directions{{bottom, {-176, 20}, {96, 200}}, {bottomRight, {372, 428}, {96, 200}}},
    stabilization{{bottom, {-280, 20}, {96, 200}}, {bottomRight, {476, 428}, {96, 200}}},
    rcs{{bottom, {176, 20}, {96, 200}}, {bottomRight, {20, 428}, {96, 200}}},
    targets{{bottom, {280, 20}, {96, 200}}, {bottomRight, {312, 312}, {200, 96}}},
    stabilizationPopup{{bottom, {0, 272}, {592, 380}}, {bottomRight, {20, 680}, {592, 380}}},
    modePopup{{bottom, {0, 272}, {592, 132}}, {bottomRight, {20, 680}, {592, 132}}},
    joystick = Always({bottomRight, {20, 20}, {280, 280}}),
    driveStick{{bottomLeft, {292, 20}, {280, 280}}, {bottomLeft, {20, 232}, {280, 280}}},
    roll{{bottomRight, {312, 20}, {96, 280}}, {bottomRight, {20, 312}, {280, 96}}};

// On desktops
constexpr HudPlace fuelBarsBesideStages{{topLeft, {236, 128}, {260, 0}}, {bottomLeft, {20, 640}, {226, 0}}},
    heatBarsBesideStages{{topLeft, {236, 340}, {280, 0}}, {bottomRight, {20, 702}, {280, 0}}};
constexpr HudPlace wideStage = Always({bottomLeft, {20, 20}, {204, 200}}),
                   astronautKeys = Always({bottomRight, {20, 20}, {96, 200}}),
                   directionKeys = Always({bottomRight, {20, 20}, {396, 300}}),
                   dial{{bottom, {0, 20}, {306, 306}}, {bottomRight, {20, 332}, {306, 306}}},
                   dialBall{{bottom, {0, 50}, {246, 246}}, {bottomRight, {50, 362}, {246, 246}}},
                   endMissionAboveDial{{bottom, {0, 338}, {320, 96}}, endMission.portrait},
                   engines{{bottom, {-275, 20}, {214, 100}}, {bottomRight, {338, 332}, {96, 200}}},
                   modes{{bottom, {243, 20}, {156, 100}}, {bottomRight, {338, 540}, {96, 150}}};
}
