/*
 * Sets up the two cameras of a space scene and keeps the view steady when its frame of reference
 * changes. The far camera draws the scaled layer alone over a huge range, and the near one draws
 * the rest on top of that picture. AddTo has to run before TurnIntoFrame, which turns the space of
 * the near camera.
 */
#include "game/ships/cameras/WorldCameras.h"

#include "engine/graphics/effects/BloomColorGrading.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Scene.h"
#include "game/ships/cameras/PostProcessPasses.h"
#include "game/ships/cameras/ShipInSight.h"
#include "game/ships/cameras/WalkerInSight.h"
#include "game/space/planets/Planet.h"
#include "game/space/time/TimewarpManager.h"
#include "game/tools/audio/SoundPlayer.h"
#include "game/tools/core/scene/HiResScreenshot.h"

COMPONENT(WorldCameras)

WorldCameras& WorldCameras::AddTo(Scene& scene) {
    WorldCameras& cameras = scene.Add("Cameras").Add<WorldCameras>();
    Camera& far = cameras.object().AddChild("Scaled World Camera").Add<Camera>();
    far.layers = Layer::Mask(Layer::Scaled);
    far.order = -1;
    far.nearPlane = 10;
    far.farPlane = 1e12;
    far.hasShadows = false;
    far.background = {0, 0, 0, 1};  // where bright air leaves no stars to draw
    cameras.scaledWorldCamera = far;

    cameras.worldCamera = GameCamera::AddTo(scene, "World Camera");
    Camera& near = *cameras.worldCamera->cam;
    SoundPlayer::ears = near;
    near.layers = ~Layer::Mask(Layer::Scaled) & ~Layer::Mask(Layer::Map);
    // Colour stays, so planets show wherever nothing near is drawn; depth goes, since the two
    // cameras have different planes.
    near.clear = CameraClear::Depth;
    near.farPlane = 300000;
    near.showsDepth = true;
    // With unequal angles the two pictures wouldn't line up.
    near.fieldOfView = far.fieldOfView = 60.9;
    near.object().Add<HiResScreenshot>();
    near.object().Add<PostProcessPasses>();  // before the grading
    near.object().Add<WalkerInSight>();
    near.object().Add<ShipInSight>();
    near.object().Add<BloomColorGrading>([](BloomColorGrading& film) {
        film.bloomThreshold = 2.2f;  // flames and the sun glow, white paint doesn't
        film.bloomIntensity = 0.3f;
        film.exposure = 1.2f;
        film.saturation = 1.12f;
    });
    return cameras;
}

void WorldCameras::TurnIntoFrame(const Location& oldView, const Location& newView) {
    Transform& space = worldCamera->cameraSpace->transform;
    // The conversion for places serves here to turn a direction.
    const auto turned = [&](const Double3& way) {
        return newView.planet->ToTargetRelative_Pos(oldView.surfaceRelative, newView.surfaceRelative, way,
                                                    TimewarpManager::WorldTime());
    };
    // Forward and up are both turned, so the camera keeps its roll too.
    space.SetRotation(LookRotation(turned(space.forward()), turned(space.up())));
}
