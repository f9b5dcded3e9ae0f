// Who is flown, and two services to the camera: it glides when the player changes, and it feels what burns and breaks.
#pragma once

#include <vector>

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
    static void SetPlayerToBestControllable(const std::vector<Rocket*>& rockets);  // of the pieces of one
    static void SwitchToNextPlayer(bool previous);                                 // within 2 km

    // The view's way from the player's own place, metres. Dies away.
    static Vector3 SwitchOffset() { return switchOffset; }
    static void SetOffset(const Vector3& offset, float dampingTime);
    static void RunUpdate_DampSwitchOffset();  // once a frame

    // Shaking
    static void CreateShakeEffect(float strength, float seconds, const Double3& position);  // in the scene
    static double GetShakeOffset();  // how strongly it shakes now; once a frame

    static void Clear();  // forgets shakes and offset, not the player

private:
    static inline Vector3 switchOffset{0}, switchOffsetVelocity{0};
    static inline float switchSmoothTime = 0.25f;
};
