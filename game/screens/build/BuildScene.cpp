// What stands in the building bay before it opens.
#include "engine/canvas/Canvas.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/effects/BloomColorGrading.h"
#include "engine/scene/AtStart.h"
#include "engine/scene/Scene.h"
#include "game/screens/build/BayFloor.h"
#include "game/screens/build/BuildCamera.h"
#include "game/screens/build/BuildManager.h"
#include "game/screens/build/BuildStaging.h"
#include "game/screens/build/PartBuilder.h"
#include "game/screens/build/menus/BuildKeyInputs.h"
#include "game/screens/build/menus/BuildUI.h"
#include "game/screens/build/menus/LaunchLocationMenu.h"
#include "game/screens/build/symmetry/BuildSymmetry.h"
#include "game/screens/build/tools/MagnetDrawer.h"
#include "game/screens/build/tools/MoveArrows.h"
#include "game/screens/build/tools/MoveRotateGizmo.h"
#include "game/screens/build/tools/WeldEffect.h"
#include "game/screens/build/undo/UndoManager.h"
#include "game/ships/astronauts/menu/AstronautMenu.h"
#include "game/ships/cameras/GameCamera.h"
#include "game/ships/cameras/InteriorView.h"
#include "game/space/environment/light/Daylight.h"
#include "game/space/environment/site/LaunchSite.h"
#include "game/space/world/places/SpaceCenter.h"
#include "game/tools/core/scene/CameraDiagonalFov.h"
#include "game/tools/core/scene/HiResScreenshot.h"
#include "game/tools/paint/ColorSelectMenu.h"
#include "game/tools/scenes/SceneLoader.h"
#include "game/tools/ui/Make.h"
#include "game/tools/ui/screens/PopupManager.h"
#include "game/tools/ui/screens/ScreenInputs.h"
#include "game/tools/ui/screens/ScreenManager.h"
#include "game/tools/ui/screens/SteersBehindScreen.h"

namespace {
constexpr double sunHeading = 90, sunHeight = 26;  // degrees: a morning that shines in at the door

// The centre keeps the site that LaunchSite made for the bay. BuildBay later looks in it for the
// hall and hands the same centre to the launch location menu, so both work on one site.
SpaceCenter& AddHall(Scene& scene) {
    SceneObject& site = LaunchSite::AddToBay(scene);
    Daylight::AddTo(scene).Set(Daylight::Indoors, sunHeading, sunHeight);
    SpaceCenter& center = scene.Add("Space Centre").Add<SpaceCenter>();
    center.site = site;
    return center;
}

// The returned BuildCamera holds a GameCamera on a scene object of its own, and the Camera inside
// that one is set up here as the lens. The floor stays unset: BuildBay links it right after the
// call.
BuildCamera& AddCamera(Scene& scene) {
    BuildCamera& made = scene.Add("Build Camera").Add<BuildCamera>();
    made.cam = GameCamera::AddTo(scene, "Camera");
    Camera& lens = *made.cam->cam;
    lens.showsDepth = true;
    lens.nearPlane = 0.2;
    lens.farPlane = 20000;
    lens.object().Add<CameraDiagonalFov>();
    lens.object().Add<HiResScreenshot>();
    lens.object().Add<BloomColorGrading>([](BloomColorGrading& film) {
        film.bloomThreshold = 2.2f;
        film.bloomIntensity = 0.3f;
    });
    return made;
}

// Active, waiting and held parts each get a scene object of their own as holder, while
// BuildStaging and UndoManager sit on the builder's object. The symmetry has to be linked before a
// staged part is placed, since BuildStaging asks it for the copies.
PartBuilder& AddBuilder(Scene& scene) {
    SceneObject& object = scene.Add("Part Builder");
    PartBuilder& builder = object.Add<PartBuilder>();
    builder.build_Holder.holder = scene.Add("Active Grid");
    builder.inactive_Holder.holder = scene.Add("Inactive Grid");
    builder.drag_Holder.holder = scene.Add("Held");
    builder.symmetry = scene.Add("Symmetry").Add<BuildSymmetry>();
    builder.staging = object.Add<BuildStaging>();
    builder.magnetDrawer = scene.Add("Attachment Points").Add<MagnetDrawer>();
    builder.weldEffect = WeldEffect::AddTo(scene);
    object.Add<UndoManager>();
    return builder;
}

// The order follows what each step needs: the canvas before the main screen, that screen before
// the inputs that name it as owner, the hall before the floor and the launch menu, and the inputs
// before the builder and the gizmos, which share them. BuildUI gets the whole bay, so it comes
// after these links.
void BuildBay(Scene& scene) {
    SceneObject& managers = scene.Add("Managers");
    managers.Add<PopupManager>();
    BuildManager& bay = managers.Add<BuildManager>();
    RectTransform& canvas = Canvas::New(scene).rect();
    bay.mainScreen = Make::Screen(canvas, "Build");
    bay.mainScreen->pauseWhileOpen = false;
    bay.mainScreen->object().Add<SteersBehindScreen>();
    bay.screenInputs = scene.Add("Bay Inputs").Add<ScreenInputs>();
    bay.screenInputs->owner = bay.mainScreen;
    scene.Add("Screens").Add<ScreenManager>();

    SpaceCenter& spaceCenter = AddHall(scene);
    // FindChild goes by name, so the site has to hold a child called "Hall".
    bay.floor = managers.Add<BayFloor>([&](BayFloor& floor) { floor.hall = spaceCenter.site->FindChild("Hall"); });
    bay.buildCamera = AddCamera(scene);
    bay.buildCamera->floor = bay.floor;
    // The eye is shared state outside the scene, so each opening of the bay points it anew at the
    // camera just made.
    InteriorView::eye = bay.camera().cam;
    bay.builder = AddBuilder(scene);
    bay.builder->screenInputs = bay.screenInputs;
    bay.moveDrawer = MoveRotateGizmo::AddTo(scene, MoveRotateGizmo::GizmoType::Move, *bay.screenInputs);
    bay.rotateDrawer = MoveRotateGizmo::AddTo(scene, MoveRotateGizmo::GizmoType::Rotate, *bay.screenInputs);
    bay.arrowsDrawer = MoveArrows::AddTo(scene, *bay.screenInputs);
    BuildUI::AddTo(canvas, bay);
    // Set after BuildUI has been made, so BuildUI::AddTo can't read it from the bay yet.
    bay.launchpadSelectMenu = LaunchLocationMenu::AddTo(canvas, spaceCenter);
    ColorSelectMenu::AddTo(canvas);
    AstronautMenu::AddTo(canvas);
    managers.Add<BuildKeyInputs>();
}

// BuildBay is only registered here under its scene type; nothing is built yet.
AT_START { SceneLoader::Register(SceneType::Build, BuildBay); };
}
