// Measures of the stage list, canvas units. Dragging reckons with the same ones.
#pragma once

namespace StageLayout {
constexpr float inset = 7, addHeight = 84, stageGap = 8;
constexpr float groupHeight = 90, groupGap = 8;
}
