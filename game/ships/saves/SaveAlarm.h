// Tells the player at once when his flight can't be written to disk, again and again while that lasts, and when it
// works again. Lives in the base scene.
#pragma once

#include "engine/scene/ComponentType.h"

class SaveAlarm : public Component {
public:
    void OnFrame() override;

private:
    double nextWarning = 0;  // unscaled
    bool hasWarned = false;
};
