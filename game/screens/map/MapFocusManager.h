// What the map looks at, and what a tap on it means. The view glides from one focus to the next.
#pragma once

#include <memory>

#include "engine/scene/ComponentType.h"
#include "game/screens/map/MapOrbitPoint.h"

class Camera;
class Craft;
class Player;
class ScreenInputs;
struct ClickData;

class MapFocusManager : public Component {
public:
    static inline Ref<MapFocusManager> main;  // of the flight scene
    MapFocusManager() { main = this; }
    static Camera& GetMapCamera();

    // The focus. A position in the solar system, that of the new target, lets the view glide there; none: it jumps.
    Selectable_Local focusTarget;
    void Initialize(ScreenInputs& inputs, ISelectable* initialTarget);
    void SetFocusTarget(ISelectable* target, std::optional<Double3> solarSystemPosition = {});
    void RunUpdate();  // every frame of the map
    struct Focus {
        Planet* planet = nullptr;
        Double3 position;  // in its space frame
    };
    Focus focusPosition;
    Vector2 restInView{0.5f};  // where it shows while nobody pushes it aside: parts of the screen
    Double3 GetFocusPos_SolarSystem() const;
    void UpdateCameraMinZoom();
    void ComeTo(Player& one);  // as near as he and his way need
    void LookForPlayer();      // and come to him, unless he still has something selected and is where he was

    // Taps. A short one selects and looks there, and goes to a planet first; a long one only selects.
    void ProcessClick();  // every frame of the map
    void HitSelectable(ISelectable& target, const Double3& offset, bool isShortTap);
    static void OnEmptyClick();

    // Where an orbit comes closest to a pixel
    struct OrbitHit {
        Location location;  // when it next passes there
        double trueAnomaly;
        double distance;  // pixels
    };
    // None when all of the orbit is behind the camera
    static std::optional<OrbitHit> RaycastOrbit(const Orbit& orbit, Vector2 pixel);
    // On the way of a craft, on those that its burns lead to, and in the window to another planet
    static std::unique_ptr<MapOrbitPoint> RaycastOrbitsAndManeuvers(Craft* player, Vector2 pixel);

private:
    static void Select(ISelectable* one);
    std::optional<Focus> FindFocus() const;
    void Pick(const ClickData& click);

    Double3 focusOffset;  // metres: how far the view still has to glide
    Double3 focusOffsetVelocity;
    Ref<ScreenInputs> screenInputs;
    struct Whereabouts {
        Ref<Player> player;
        const Planet* planet = nullptr;
        bool isFlying = false;
        bool operator==(const Whereabouts&) const = default;
    };
    static Whereabouts FindPlayer();
    Whereabouts lastSeen;                        // when the map was last open
    std::unique_ptr<MapOrbitPoint> pickedPoint;  // lives until the next one is picked
};
