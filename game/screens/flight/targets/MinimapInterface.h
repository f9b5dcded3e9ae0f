// The way ahead as a small picture: planet, air and arc, the player on it, and how high or low it leads.
#pragma once

#include <optional>

#include "engine/scene/ComponentType.h"
#include "game/screens/map/lines/LineDrawer.h"
#include "game/space/orbits/Orbit.h"

class ImageElement;
class Player;
class RectTransform;
class TextElement;
struct MinimapPath;

class MinimapInterface : public Component {
public:
    static MinimapInterface& AddTo(RectTransform& hud);  // hidden

    void SetShown(bool on);
    void Draw(const Player& player);  // every frame while it shows; hides itself where he stands or drives

private:
    struct Frame {  // canvas units a metre, and the middle of what is seen
        double scale, middle;
        Vector2 Place(const Double2& point) const;
    };
    // What stands at the upper and the lower end; they change places when the picture turns.
    struct End {
        Ref<TextElement> text;
        Ref<ImageElement> mark;  // up: the highest point, down: the lowest
        void Show(const std::string& value, const char* icon) const;
    };
    static End AddEnd(RectTransform& panel, bool above);
    static std::optional<Orbit> TryGetCurrentOrbit(const Player& player);
    void Flip(const MinimapPath& path);
    void DrawDiscs(const Planet& planet, double surfaceRadius, const Frame& frame) const;
    void DrawLine(const MinimapPath& path, const Orbit& orbit, const Frame& frame);
    void PlaceIcon(const Player& player, const Orbit& orbit, const Frame& frame) const;

    LineDrawer lineDrawer;
    Ref<RectTransform> flipHolder, playerIcon, lineDot_A, lineDot_B;
    Ref<ImageElement> planetDisc, atmosphereDisc;
    End above, below;
    double flipAngle = 180;  // degrees: 180 shows the lowest point below
    float flipVelocity = 0;
    double lastOnGround = -1e9;  // seconds
};
