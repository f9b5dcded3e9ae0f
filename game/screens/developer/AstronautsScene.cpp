// Astronauts to look at: --scene Astronauts. Keys 1 to 4 show the suits from near, from all sides, from afar and
// seated, the letters from a on eight moments of each clip.
#include "engine/animation/Animator.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/effects/BloomColorGrading.h"
#include "engine/input/Input.h"
#include "engine/scene/AtStart.h"
#include "engine/scene/Scene.h"
#include "engine/shapes/Shape.h"
#include "engine/shapes/ShapeObject.h"
#include "game/ships/astronauts/animation/AstronautAnimationReferences.h"
#include "game/ships/astronauts/figure/AstronautFigure.h"
#include "game/ships/astronauts/figure/AstronautSuitModel.h"
#include "game/space/environment/light/Daylight.h"

namespace {
using Clips = AstronautAnimationReferences;
// The order sets the keys: entry 0 answers to a, entry 3, spaceWalk, to d, and the last of the 15
// to o. These are pointers to members, looked up in the loaded references only when a key goes
// down.
constexpr Clips::Clip Clips::*clips[] = {
    &Clips::idleGround,  &Clips::idleGround2, &Clips::gravityWalk, &Clips::spaceWalk, &Clips::jump,
    &Clips::fallingSoft, &Clips::fallingHard, &Clips::idleSpace,   &Clips::swimIdle,  &Clips::swimForward,
    &Clips::landing,     &Clips::getUpBack,   &Clips::getUpFront,  &Clips::plantFlag, &Clips::jetPackControls};

// Each key builds its display from nothing: Clear removes the old figures and aims the camera,
// then Add puts up the new ones.
class AstronautStage : public Component {
public:
    Ref<SceneObject> people;
    const SuitsData suits = SuitsData::Load();

    void OnStart() override { ShowSuits(); }
    void OnFrame() override {
        if (Input::WentDown(Key::Digit0 + 1)) ShowSuits();
        if (Input::WentDown(Key::Digit0 + 2)) ShowSides();
        if (Input::WentDown(Key::Digit0 + 3)) ShowFar();
        if (Input::WentDown(Key::Digit0 + 4)) ShowSeated();
        for (std::size_t i = 0; i < std::size(clips); ++i)
            if (Input::WentDown(Key::A + int(i))) ShowClip(*(Clips::Get().*clips[i]));
    }

private:
    // Must run before Add, which hangs its figures under the fresh "People" object. The old ones
    // are destroyed at once, so two displays never stand there together.
    void Clear(const Double3& eye, const Double3& turn, double fieldOfView) {
        if (people) people->DestroyNow();
        people = object().AddChild("People");
        Camera& camera = *Camera::All().front();
        camera.transform().SetPose(eye, FromEuler(turn));
        camera.fieldOfView = fieldOfView;
    }

    AstronautSuitModel& Add(const SuitsData::Suit& suit, const Double3& place, double heading,
                            bool useBackpack = true) {
        SceneObject& stand = people->AddChild(suit.suitID);
        stand.transform.SetLocalPose(place, FromEuler({0, heading, 0}));
        AstronautSuitModel& model = AstronautFigure::AddTo(stand, useBackpack);
        model.SetSuitAndColor(suit, suit.defaultPrimaryColor, suit.defaultSecondaryColor);
        return model;
    }

    // Each suit stands twice, at headings half a turn apart, to show both sides. The exchange
    // hands out the old x and moves on by 0.8: -2, -1.2, -0.4 and so on.
    void ShowSuits() {
        Clear({0, 1.3, -11}, {2, 0, 0}, 12);
        double x = -2;
        for (const SuitsData::Suit& suit : suits.suits)
            for (const double heading : {150, -30}) Add(suit, {std::exchange(x, x + 0.8), 0, 0}, heading);
    }

    void ShowSides() {
        Clear({0, 1.3, -11}, {2, 0, 0}, 12);
        // Four figures 1.2 apart from -1.8 to 1.8, so the row is centred before the camera.
        double x = -1.8;
        for (const double heading : {180, 150, 90, 0})
            Add(suits.suits.front(), {std::exchange(x, x + 1.2), 0, 0}, heading);
    }

    // Each camera chooses the level of detail by itself: the same figure, ever farther off.
    void ShowFar() {
        Clear({0, 1.6, -8}, {3, 0, 0}, 18);
        // Suit 1 is the middle column. Columns spread with distance, and the last term shifts
        // farther figures sideways, so that they show beside the nearer ones. For suit 0, x is
        // -1.3 at distance 0, and about -1.93 at 9.
        for (std::size_t i = 0; i < suits.suits.size(); ++i)
            for (const double away : {0, 9, 26})
                Add(suits.suits[i], {(double(i) - 1) * (1.3 + away / 8) + away / 18, 0, away}, 150);
    }

    void ShowSeated() {
        Clear({0, 1.1, -11}, {2, 0, 0}, 11);
        for (std::size_t i = 0; i < suits.suits.size(); ++i)
            Add(suits.suits[i], {(double(i) - 1) * 1.1, -0.35, 0}, 165, false);
    }

    void ShowClip(const BoneClip& clip) {
        Clear({0, 1.2, -14}, {2, 0, 0}, 11);
        // Eight figures 1.5 apart, centred on 0, from -5.25 to 5.25.
        for (int i = 0; i < 8; ++i) {
            AstronautSuitModel& model = Add(suits.suits.front(), {(i - 3.5) * 1.5, 0, 0}, 120);
            Animator& animator = *model.object().Get<Animator>();
            // Switched off, as each figure is to hold the one moment set below.
            animator.SetEnabled(false);
            // A looping clip ends where it begins, so its length is cut into 8 and the end left
            // out. Any other is cut into 7, so that the last figure shows the very end. With a
            // length of 2.8, the last moment is 2.45 or 2.8.
            animator.Show(clip, clip.length * i / (clip.loops ? 8 : 7));
        }
    }
};
COMPONENT(AstronautStage)

void BuildStage(Scene& scene) {
    // The camera comes first: the next line, and later the stage, take the front of Camera::All()
    // without checking that there is one.
    scene.Add("Camera").Add<Camera>();
    Camera::All().front()->object().Add<BloomColorGrading>([](BloomColorGrading& film) {
        film.bloomThreshold = 2.2;
        film.bloomIntensity = 0.3;
    });
    Daylight::AddTo(scene).Set(Daylight::Studio, 222, 55);
    AddShape(scene.Add("Floor"), Shapes::Get("Stage"));
    scene.Add("Stage").Add<AstronautStage>();
}

AT_START { Scenes::Register("Astronauts", BuildStage); };
}
