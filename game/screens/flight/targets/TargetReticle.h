// Marks the target in the view, with two lines of text beside it; while docking also with two arrows that show how the
// player drifts past it.
#pragma once

#include "engine/math/Double3.h"
#include "engine/scene/ComponentType.h"

class ImageElement;
class RectTransform;
class TextElement;
class TranslationText;

class TargetReticle : public Component {
public:
    static TargetReticle& AddTo(RectTransform& hud);  // hidden

    Double3 targetMiddle;  // in the scene, as all places here: texts leave the target's body free

    // Metres and m/s
    void DrawDistance(const Double3& place, double distance);
    void DrawPlanetTarget(const Double3& place, double distance, const std::string& planet);
    void DrawDistanceAndRelativeVelocity(const Double3& place, double distance, double speed);
    // x, y: the drift to the right and up on the screen; z: how fast the distance grows
    void DrawDistanceAndDockingVelocity(const Double3& place, double distance, const Double3& velocity);

    void ToggleShow(bool on);
    static double GetArrowLength(double speed);  // canvas units; 0: none is shown

private:
    struct Arrow {
        Ref<RectTransform> holder, line, label;
        Ref<TextElement> text;
        void Draw(double speed, Vector2 origin, Vector2 direction) const;
    };
    static Arrow AddArrow(RectTransform& area);
    Vector2 OnScreen(const Double3& place) const;
    // Drift: where arrows show it, m/s
    Vector2 PlaceReticle(const Double3& place, Vector2 drift = Vector2(0));
    void PlaceTexts(Vector2 reticle, Vector2 drift);
    void ShowTexts(const std::string& first, const std::string& second);

    Ref<RectTransform> holder, screenReticle, infoTextHolder, infoShade;
    Ref<TextElement> distanceText, forwardVelocityText;
    Arrow velocity_X, velocity_Y;
};
