// The attitude ball: the horizon around the player as seen from where he steers, with marks for the directions of his
// flight and of the next burn. What lies ahead of the nose is in the middle.
#pragma once

#include <memory>

#include "engine/graphics/Colour.h"
#include "engine/math/Rotation.h"
#include "game/screens/flight/FlightPanel.h"

class ImageElement;
class Material;
class RectTransform;
struct OrbitalFrame;

class Navball : public FlightPanel {
public:
    static Navball& AddTo(RectTransform& hud);

    void SetTarget(Player* next) override { player = next; }
    void RunUpdate() override;

    // From the space frame to the one of the player's location, or back: a direction keeps its meaning.
    static Rotation ConvertSurfaceRelative_Quaternion(const Player& player, bool surfaceRelative);

    // Where a direction shows: x and y across the ball, from -1 to 1; z is below 0 on the side that is seen.
    // Marks lie where the stick sends the nose; in an aircraft, where its pilot sees them, so the sky is on top.
    static Double3 OnBall(const Transform& control, const Double3& direction, bool inAircraft = false);
    // From there to the directions that are painted on the ball: x east, y up, z north.
    static glm::mat4 ToPaint(const Transform& control, const Double3& position, bool inAircraft = false);
    static double FacingOf(const Double3& onBall);  // 1: towards the viewer, 0: gone behind the rim

private:
    struct Axis {
        Ref<RectTransform> place;
        Ref<ImageElement> disc, image;
        void UpdateIcon(const Double3& onBall, bool shown) const;
    };
    static Axis AddAxis(RectTransform& ball, const char* icon, const Colour& colour);
    void SetOrbitMarkers(const Transform& control, const OrbitalFrame& frame, bool visible);
    void SetManeuverMarker(const Transform& control);
    bool InAircraft() const;

    Ref<Player> player;
    std::shared_ptr<Material> ballMaterial;
    Axis prograde, retrograde, normal, antiNormal, radialIn, radialOut, nextManeuver;
};
