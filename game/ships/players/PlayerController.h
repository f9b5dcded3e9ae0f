// Who is flown. When the player changes, the view glides over.
#pragma once

#include "engine/math/Double3.h"
#include "engine/scene/Event.h"

class Player;
class Rocket;
enum class DestroyReason : int;

class PlayerController {
public:
    static Player* ActivePlayer();                          // none is possible
    static Rocket* ActiveRocket();                          // none while somebody or something else is flown
    static inline Event<Player*, Player*> onPlayerChanged;  // before and now; also when the same is set again
    static inline Event<DestroyReason> onPlayerLost;        // the vessel that was flown, or its crew

    // Changes of the player
    static void SetPlayer(Player* next);
    static void SetPlayer_SmoothChange(Player& next,
                                       float smoothTime);  // the view glides over, in about so many seconds
    // By choice: who was flown stays as he is until he is flown again. 0: the view is there at once.
    static void GoOverTo(Player& next, float smoothTime = 0);
    static inline Ref<Player> leftForDebris;  // to look after some; until he goes over to somebody else

    // The view's way from the player's own place, metres. Dies away.
    static Vector3 SwitchOffset() { return switchOffset; }
    static void SetOffset(const Vector3& offset, float dampingTime);
    static void RunUpdate_DampSwitchOffset();  // once a frame
    static void ForgetOffset();

private:
    static inline Vector3 switchOffset{0}, switchOffsetVelocity{0};
    static inline float switchSmoothTime = 0.25f;
};
