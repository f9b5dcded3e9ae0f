// What the controls are laid out for. Set once, before the first scene.
#pragma once

class Platform {
public:
    static inline bool IsPC = false;        // desktop layout: keyboard, mouse and a large screen
    static inline bool IsHandheld = false;  // driven by a gamepad
};
