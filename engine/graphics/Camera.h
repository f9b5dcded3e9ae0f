// Sees the scene from its object's place, along +z, and draws it into its target.
// Cameras draw in order; a later one can keep what earlier ones drew and clear only the depth.
#pragma once

#include <functional>
#include <memory>

#include "engine/graphics/Colour.h"
#include "engine/graphics/Opening.h"
#include "engine/math/Ray.h"
#include "engine/math/Rotation.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "engine/scene/Layers.h"

class RenderTexture;

enum class CameraClear { Sky, Colour, Depth, Nothing };  // sky: the one of Lighting, or the colour without it

class Camera : public Component {
public:
    static const FieldList& Fields();

    // View
    double fieldOfView = 60;      // degrees, from the lower to the upper edge
    double orthographicSize = 0;  // above 0: parallel view, half as high as this many units
    double aspect = 0;            // width ÷ height; 0: that of the target
    double nearPlane = 0.3, farPlane = 1000;

    // Picture
    int layers = Layer::all;  // mask of what it sees
    int order = 0;            // lower draws first
    CameraClear clear = CameraClear::Sky;
    Colour background{0, 0, 0, 0};
    std::shared_ptr<RenderTexture> target;  // none: the screen
    bool cullsByBounds = true;              // off: for scenes that shaders move
    bool hasShadows = true;                 // and contact shade; off: for worlds in another scale
    Opening opening;
    bool showsDepth = false;  // to shaders of see-through things and of image effects: #include "ScreenDepth.glsl"

    // Draws once, at once; also while the camera is switched off.
    void Render();
    void BeforeNextDrawing(std::function<void()> action);  // once, in the order of asking
    Event<> beforeDrawing, afterDrawing;

    // Screen places are pixels of the target from its lower left corner, with the distance along +z.
    Double3 WorldToScreen(const Double3& world) const;
    Double3 ScreenToWorld(const Double3& screen) const;
    Ray ScreenToRay(const Vector2& screen) const;  // starts at the near plane
    Vector2 pixelSize() const;
    double HeightSeenAt(double distance) const;  // metres from the lower to the upper edge

    // From the axes of the camera to the screen: x and y from -1 to 1, z from 1 (near) to 0 (far).
    Matrix4 projection() const;

    static const std::vector<Camera*>& All();  // that draw by themselves, in order

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class Graphics;
    bool Draw(RenderTexture* screen);  // whether the picture went on to the screen
    std::vector<std::function<void()>> asked;
};
