// One camera's picture of the scene, from finding what it sees to the finished pixels.
#pragma once

#include "engine/graphics/drawing/OpeningCut.h"
#include "engine/graphics/drawing/View.h"

class Camera;
class Light;
class RenderTexture;

class SceneDrawing {
public:
    explicit SceneDrawing(Camera& camera);
    // The camera's last effect may draw straight onto the screen. Says whether it did.
    bool Run(RenderTexture* screen);
    // Another camera draws on in the same samples: they need not become one yet.
    static inline bool isContinued = false;

private:
    void FindVisible();
    void DrawShadows();
    void ClearTarget();
    void DrawDepth();
    void DrawShade();
    void DrawSky();
    bool ApplyEffects(RenderTexture* screen);
    void BindTarget();

    Camera& camera;
    RenderTexture& target;
    const View view;
    const OpeningCut opening;
    const Light* sun;
    Bounds seen;  // all that throws shade or takes it
};
