// What happens once, before the first scene.
#pragma once

class GameInit {
public:
    static constexpr const char* Version = "0.1.0";

    static void BeforeFirstScene();
    static inline int SessionCount = 0;  // 0 in the first run on this computer
};
