// Steering against spin, for developers: three pairs of bars that grow from the middle.
#pragma once

#include "game/screens/flight/FlightPanel.h"

class RectTransform;

class PitchYawRollIndicator : public FlightPanel {
public:
    static inline Ref<PitchYawRollIndicator> instance;
    static PitchYawRollIndicator& AddTo(RectTransform& hud);

    void UpdatePitchYawRollInput(float pitch, float yaw, float roll);     // -1 to 1, shown smoothly
    void UpdatePitchYawRollVelocity(float pitch, float yaw, float roll);  // radians a second

    bool IsFor(const Player* player) const override;
    void SetTarget(Player* next) override { player = next; }
    void RunUpdate() override;

private:
    struct Bars {
        Ref<RectTransform> pitch, yaw, roll;
    };
    static void SetBar(RectTransform& bar, float value);

    Bars input, velocity;
    float smoothedPitch = 0, smoothedYaw = 0, smoothedRoll = 0;
    Ref<Player> player;
};
