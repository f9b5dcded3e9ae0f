/*
 * Sets up several places in one scene and shows one at a time, chosen by number key from a table
 * of views. Build makes all places, the light and the effects once; Show then only switches them
 * on or off and sets camera and sun. Between key presses the camera can be flown about freely,
 * until the next view puts it back.
 */
#include "game/screens/developer/Gallery.h"

#include "engine/frame/Clock.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/effects/BloomColorGrading.h"
#include "engine/input/Input.h"
#include "engine/scene/AtStart.h"
#include "engine/scene/Scene.h"
#include "game/screens/developer/AnchoredUvTester.h"
#include "game/screens/developer/GalleryEffects.h"
#include "game/screens/developer/GalleryStands.h"
#include "game/ships/parts/PartsLoader.h"
#include "game/space/environment/light/Daylight.h"
#include "game/space/environment/site/LaunchSite.h"
#include "game/tools/paint/ColorPalettes.h"

COMPONENT(Gallery)

// Headings from north over east, degrees; heights above the horizon.
struct Gallery::View {
    int key;
    // A pointer to a member, so that the fixed table can name a place before any gallery exists.
    Ref<SceneObject> Gallery::*place;
    Double3 camera;
    double heading, height, fieldOfView;
    Daylight::Place light;
    double sunHeading, sunHeight;
};

using enum Daylight::Place;
const Gallery::View Gallery::views[] = {
    // A pad in the morning, the whole site, the pad by night
    {Key::Digit0 + 1, &Gallery::outside, {719, 46.7, -210.6}, 300, -14.8, 60.9, Outdoors, 90, 26},
    {Key::Digit0 + 2, &Gallery::outside, {1526, 202, -679}, 299.6, -7.4, 34.3, Outdoors, 90, 26},
    {Key::Digit0 + 3, &Gallery::outside, {803, 24, -261}, 299.6, 4.8, 29.2, Outdoors, 90, -20},
    // The building hall, all parts
    {Key::Digit0 + 4, &Gallery::bay, {-34, 22.6, -25.5}, 70.9, -4.9, 60.9, Indoors, 90, 26},
    {Key::Digit0 + 5, &Gallery::shelves, {0, 46.2, -116.5}, 0, -24, 8, Studio, 222, 55},
    // Grown, pulled and painted ones
    {Key::Digit0 + 6, &Gallery::shelves, {0, 43.4, -120.5}, 0, -24, 8, Studio, 222, 55},
    // How fine ground is laid out
    {Key::Digit0 + 7, &Gallery::ball, {0, 0, -12}, 0, 0, 60.9, Studio, 222, 55},
    // Effects, beside the pad
    {Key::Digit0 + 8, &Gallery::outside, {671, 20, -214}, 300, -8, 50, Outdoors, 90, 26},
};

namespace {
void AddRocket(SceneObject& site, const Double3& place) {
    SceneObject& pad = site.AddChild("Pad");
    pad.transform.SetLocalPosition(place);
    // Undoes LaunchSite::unit for the rocket, while its place above is given in the coordinates of
    // the site.
    pad.transform.SetLocalScale(Double3::one / LaunchSite::unit);
    GalleryStands::AddRocket(pad);
}

// A positive pitch looks down, so the height is negated: -14.8 becomes a pitch of 14.8, below the
// horizon.
Rotation Facing(double heading, double height) { return FromEuler({-height, heading, 0}); }

AT_START { Scenes::Register("Gallery", Gallery::Build); };
}

void Gallery::Build(Scene& scene) {
    // The camera is made first, as Show and Fly take the front of Camera::All() unchecked.
    SceneObject& camera = scene.Add("Camera");
    camera.Add<Camera>([](Camera& camera) { camera.farPlane = 20000, camera.showsDepth = true; });
    camera.Add<BloomColorGrading>([](BloomColorGrading& film) {
        film.bloomThreshold = 2.2;
        film.bloomIntensity = 0.3;
    });
    scene.Add("Gallery").Add<Gallery>([&](Gallery& gallery) {
        gallery.object().Add<ColorPalettes>();
        // The parts are loaded here and now, before the shelves and rockets below are put up.
        gallery.object().Add<PartsLoader>().LoadAllPartsNow();
        gallery.daylight = Daylight::AddTo(scene);
        gallery.outside = LaunchSite::AddToHub(scene);
        gallery.bay = LaunchSite::AddToBay(scene);
        gallery.shelves = scene.Add("Shelves");
        GalleryStands::AddShelves(*gallery.shelves);

        gallery.ball = scene.Add("Ball");
        AnchoredUvTester::AddTo(*gallery.ball, 5);
        gallery.effects = gallery.object().Add<GalleryEffects>([&](GalleryEffects& effects) {
            effects.site = gallery.outside;
            // The same two sun heights as in the views of the pad by day and by night. The gallery
            // is captured by reference, and the effects sit on its own object.
            effects.setNight = [&gallery](bool night) { gallery.daylight->Set(Outdoors, 90, night ? -20 : 26); };
        });
        // Off until Show meets the view on key 8, the only one that enables them.
        gallery.effects->SetEnabled(false);

        AddRocket(*gallery.outside, {640, 8, -165});
        AddRocket(*gallery.bay, {0, 0, 0});
    });
}

void Gallery::OnStart() { Show(views[0]); }

void Gallery::OnFrame() {
    for (const View& view : views)
        if (Input::WentDown(view.key)) Show(view);
    // Counts on the letter keys following one another: P is 15 after A. The flag flips within the
    // call, so the new state is the one passed on.
    if (Input::WentDown(Key::A + ('P' - 'A')))
        GalleryStands::ShowAttachmentPoints(*shelves, showsPoints = !showsPoints);
    Fly(Clock::unscaledFrameStep);
}

void Gallery::Show(const View& view) {
    // Compares each place with the one the view points to, so exactly that one ends up active.
    for (const Ref<SceneObject>& place : {outside, bay, shelves, ball}) place->SetActive(place == this->*view.place);
    Camera& camera = *Camera::All().front();
    camera.transform().SetPose(view.camera, Facing(view.heading, view.height));
    camera.fieldOfView = view.fieldOfView;
    camera.object().Get<BloomColorGrading>()->contrast = 1;
    effects->SetEnabled(view.key == Key::Digit0 + 8);
    // Set after the effects are switched, so that the sun of the view has the last word.
    daylight->Set(view.light, view.sunHeading, view.sunHeight);
}

void Gallery::Fly(double seconds) {
    Transform& camera = Camera::All().front()->transform();
    // Gives 1, -1, or 0 when neither or both keys are held. Unscaled time keeps the flight at 50
    // units a second along each direction, however fast the game's clock runs.
    const auto between = [](int less, int more) { return Input::IsHeld(more) - Input::IsHeld(less); };
    const Double3 way = camera.right() * between('a', 'd') + camera.forward() * between('s', 'w');
    camera.SetPosition(camera.position() + way * (50 * seconds));

    // The last position is updated in every frame, even with the button up. Otherwise the first
    // frame of a drag would turn the camera by all the mouse had moved since the previous one.
    const Vector2 mouse = Input::mousePosition(), moved = mouse - std::exchange(mouseBefore, mouse);
    if (!Input::IsHeld(Key::MouseLeft)) return;
    const Double3 view = ToEuler(camera.rotation());
    // A tenth of a degree for each unit of mouse movement, so 100 to the side turn the view by 10
    // degrees. The roll is set to 0, which keeps the horizon level.
    camera.SetRotation(FromEuler({view.x - moved.y * 0.1, view.y + moved.x * 0.1, 0}));
}
