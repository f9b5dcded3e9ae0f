// Tells the player at once when his flight can't be written to disk, again and again while that lasts, and when it
// works again. Whoever leaves meanwhile is asked first. Lives in the base scene.
#pragma once

#include <functional>

#include "engine/scene/ComponentType.h"

class SaveAlarm : public Component {
public:
    // True: something can't be written, and the player is asked whether to leave all the same.
    static bool AskIfUnsaved(const std::function<void()>& leave);

    void OnCreated() override;  // closing the window is a way to leave, too
    void OnFrame() override;

private:
    bool quitsUnsaved = false;  // the player has said so
    double nextWarning = 0;     // unscaled
    bool hasWarned = false;
};
