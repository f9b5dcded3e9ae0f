// The one reader of fingers, mouse and zoom triggers: turns them into presses, drags and zooms
// and tells the elements under them. The screen manager lets it read once a frame, before anyone else's turn.
#pragma once

class IScreenInputElement;

class TouchInput {
public:
    static void GetInputs();
    static int GetTouchesCountOnElement(const IScreenInputElement& element);
};
