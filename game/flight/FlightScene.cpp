// What stands in the flight scene before it begins.
#include "engine/canvas/Canvas.h"
#include "engine/graphics/effects/BloomColorGrading.h"
#include "engine/scene/Scene.h"
#include "game/app/SceneLoader.h"
#include "game/environment/WorldEnvironment.h"
#include "game/environment/site/LaunchSite.h"
#include "game/flight/FlightUI.h"
#include "game/flight/GameManager.h"
#include "game/flight/cameras/SmoothMotion.h"
#include "game/flight/cameras/WorldCameraController.h"
#include "game/flight/cameras/WorldCameras.h"
#include "game/flight/readouts/FlightInstruments.h"
#include "game/ui/Make.h"
#include "game/ui/screens/ScreenInputs.h"
#include "game/ui/screens/ScreenManager.h"
#include "game/world/SpaceCenter.h"
#include "game/world/StaticObject.h"
#include "game/world/WorldSimulation.h"
#include "game/world/WorldView.h"

COMPONENT(FlightInstruments)

namespace {
// Two cameras make one picture. The far one draws just the scaled layer, with order -1, and the
// near one clears depth alone, so what the far one drew stays as the background.
WorldCameras& AddCameras(Scene& scene) {
    WorldCameras& cameras = scene.Add("Cameras").Add<WorldCameras>();
    Camera& far = cameras.object().AddChild("Scaled World Camera").Add<Camera>();
    far.layers = Layer::Mask(Layer::Scaled);
    far.order = -1;
    far.nearPlane = 10;
    far.farPlane = 1e12;
    cameras.scaledWorldCamera = far;

    cameras.worldCamera = GameCamera::AddTo(scene, "World Camera");
    Camera& near = *cameras.worldCamera->cam;
    near.layers = ~Layer::Mask(Layer::Scaled) & ~Layer::Mask(Layer::Map);
    near.clear = CameraClear::Depth;
    near.farPlane = 300000;
    // Both must keep the same angle, or the scaled world would not line up with what stands near.
    near.fieldOfView = far.fieldOfView = 60.9;
    near.object().Add<BloomColorGrading>([](BloomColorGrading& film) {
        film.bloomThreshold = 2.2f;  // flames and the sun glow, white paint doesn't
        film.bloomIntensity = 0.3f;
    });
    return cameras;
}

// The location is added before the StaticObject, whose set-up refers to it. The launch site hangs
// under the holder rather than the place itself, so the object can handle it through that one
// child.
SpaceCenter& AddSpaceCenter(Scene& scene) {
    SceneObject& place = scene.Add("Space Centre");
    SceneObject& holder = place.AddChild("Holder");
    WorldLocation& location = place.Add<WorldLocation>();
    place.Add<StaticObject>([&](StaticObject& object) {
        object.location = location;
        object.holder = holder;
    });
    SpaceCenter& made = place.Add<SpaceCenter>();
    made.site = LaunchSite::AddToPlanet(holder, 0);
    return made;
}

void AddControls(Scene& scene, GameManager& manager) {
    manager.mainScreen = Make::Screen(Canvas::New(scene).rect(), "Flight");
    // This screen is the base of the whole flight; if it paused while open, the flight would stand
    // still.
    manager.mainScreen->pauseWhileOpen = false;
    manager.ui = manager.mainScreen->object().Add<FlightUI>();
    manager.screenInputs_World = scene.Add("World Inputs").Add<ScreenInputs>();
    manager.screenInputs_World->owner = manager.mainScreen;
    scene.Add("Screens").Add<ScreenManager>();
}

// Fills the references that GameManager::OnStart and OpenWorld work with. AddControls comes last
// and completes the manager with its screen, HUD and inputs.
void BuildFlightScene(Scene& scene) {
    SceneObject& managers = scene.Add("Managers");
    managers.Add<WorldView>();
    managers.Add<WorldSimulation>();
    GameManager& manager = managers.Add<GameManager>();
    manager.instruments = managers.Add<FlightInstruments>();
    manager.cameras = AddCameras(scene);
    manager.gameCamerasManager = managers.Add<WorldCameraController>();
    managers.Add<SmoothMotion>();
    manager.worldEnvironment = scene.Add("Environment").Add<WorldEnvironment>();
    manager.spaceCenter = AddSpaceCenter(scene);
    AddControls(scene, manager);
}

// Registers the builder while static objects are initialised. The comma operator drops the result
// of Register and yields true, so the constant exists just to make the call happen.
const bool known = (SceneLoader::Register(SceneType::Game, BuildFlightScene), true);
}
