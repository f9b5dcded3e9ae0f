// The building bay without a window, in a world of its own on disk.
//
//   TestBay bay;
//   bay.Pull("Capsule", {900, 500});
//   bay.Pull("Short_Tank", bay.PlaceFor("Short_Tank", *bay.Find("Capsule"), "N:1"));
#pragma once

#include "engine/canvas/Canvas.h"
#include "engine/graphics/Camera.h"
#include "engine/input/ScriptedInput.h"
#include "engine/physics/Physics.h"
#include "engine/window/Window.h"
#include "game/screens/build/BuildInBay.h"
#include "game/screens/build/BuildManager.h"
#include "game/screens/build/BuildStaging.h"
#include "game/screens/build/PartBuilder.h"
#include "game/screens/build/symmetry/BuildSymmetry.h"
#include "game/screens/build/tools/Handle.h"
#include "game/screens/build/undo/UndoManager.h"
#include "game/ships/cameras/GameCamera.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/PartsLoader.h"
#include "game/ships/saves/PersistentSaves.h"
#include "game/ships/saves/WorldSession.h"
#include "game/tools/core/files/StorageRoots.h"
#include "game/tools/scenes/SceneLoader.h"
#include "game/tools/ui/screens/ScreenInputs.h"
#include "tests/engine/TestScene.h"

// Sets up the frame loop, the parts, a world on disk and the build scene, then offers three ways
// to act: Pull and Attach call the builder directly, PickUp and PullOff feed ScreenInputs, and
// Drag, Touch and Hold go through the scripted input and run frames. Pull runs no frame, so a test
// that looks at menus calls Run afterwards. Frame loop, window and scenes are shared, so two bays
// must not exist at once.
class TestBay {
public:
    enum class Begin { Empty, AsItWas };
    // Order matters: the frame services and the screen size are in place before a scene loads, and
    // the parts and the world before the build scene. Clearing waits until that scene has run for
    // a moment.
    explicit TestBay(Begin begin = Begin::Empty) {
        Frame::drawing = false;
        Frame::services.readInput = Input::Read;
        Frame::services.layOut = Canvas::LayOut;
        Resize(1800, 1000);
        Scene& base = Scenes::New("Base");
        base.Add("parts").Add<PartsLoader>().LoadAllPartsNow();
        base.Add("saves").Add<PersistentSaves>();
        base.Add("session").Add<WorldSession>().EnterWorld("Test", true);
        Scenes::SetActive(Scenes::Load(SceneLoader::GetSceneName(SceneType::Build)));
        Run(0.1);
        if (begin == Begin::Empty) manager().ClearBuildArea();
        Run(0.05);
    }

    // Window and script are told the same size, so that scripted pixels fit the screen.
    void Resize(int width, int height) {
        Window::Resize({width, height});
        script.Resize(width, height);
    }

    BuildManager& manager() const { return *BuildManager::main; }
    PartBuilder& builder() const { return *manager().builder; }
    UndoManager& history() const { return *UndoManager::main; }
    BuildSymmetry& symmetry() const { return *builder().symmetry; }

    // Frames are whole, so the time is rounded up: 0.02 seconds run two frames of 1/60.
    static void Run(double seconds) {
        for (double run = 0; run < seconds; run += 1 / 60.0) Frame::Run(1 / 60.0);
    }

    Part* Find(const std::string& name) const {
        for (Part* part : builder().build_Holder.parts())
            if (part->object().name == name) return part;
        return nullptr;
    }

    // With several parts of that name, such as copies made by symmetry, Find gives the first in
    // the holder and this the last; both give null if there is none.
    Part* Last(const std::string& name) const {
        Part* last = nullptr;
        for (Part* part : builder().build_Holder.parts())
            if (part->object().name == name) last = part;
        return last;
    }

    // "4 Fin " for each group
    std::vector<std::string> Stages() const {
        std::vector<std::string> stages;
        for (const auto& stage : builder().staging->target.stages) {
            std::string& names = stages.emplace_back();
            for (const auto& group : stage->groups)
                names += std::to_string(group->parts.size()) + " " + group->parts.front()->object().name + " ";
        }
        return stages;
    }

    // Pixels from the lower left corner
    Vector2 OnScreen(const Double3& place) const { return Handle::PixelOf(place); }
    // Where a new part has to be let go to hang on that point by its own facing one
    Vector2 PlaceFor(const std::string& name, Part& target, const std::string& reference) const {
        const Part& made = *PartsLoader::main->Find(name);
        const Magnet& point = *target.GetMagnetByRef(reference);
        Double3 way;
        // Picks a Regular point that faces the target's within about 26 degrees of head on. If the
        // target point lies at (0, -1), the new part's at (0, 1) and its centre of mass at (0, 0),
        // way is (0, -1) and the centre goes to (0, -2), so the two points meet.
        for (const Magnet& own : made.magnetData)
            if (own.Is(Regular) && glm::dot(own.direction, point.direction) < -0.9f)
                way = Double3(made.centerOfMass) - Double3(own.position);
        return OnScreen(target.transform().PointToWorld(Double3(point.position) + way));
    }

    // What the pointer does
    void Hold(int key, bool held) { script.SetKey(key, held), Run(0.02); }
    void Drag(Vector2 from, Vector2 to) {
        script.MoveMouse(from);
        Run(0.02);
        script.SetKey(Key::MouseLeft, true);
        // Five places from start to end with frames between, so that the move is seen on its way;
        // with from equal to to, it is a tap in place.
        for (int i = 0; i <= 4; ++i) script.MoveMouse(glm::mix(from, to, float(i) / 4)), Run(0.02);
        script.SetKey(Key::MouseLeft, false);
        Run(0.1);
    }
    void Touch(int finger, Vector2 place) { script.Touch(finger, place), Run(0.02); }
    void Lift(int finger) { script.Lift(finger), Run(0.02); }
    void Pull(const std::string& name, Vector2 to) const {
        builder().TakeNewPart(name, {900, 500});
        builder().OnDrag(to);
        builder().DropHeld(to);
    }
    void Attach(const std::string& name, const std::string& target, const std::string& reference) const {
        Pull(name, PlaceFor(name, *Find(target), reference));
    }
    // Leaves the part in hand; the caller has to drop it.
    void PickUp(const Part& part, Vector2 to) const {
        ScreenInputs& inputs = *manager().screenInputs;
        inputs.ClearInputs();
        const Vector2 from = OnScreen(part.transform().PointToWorld(Double3(part.centerOfMass)));
        inputs.OnDown({from});
        inputs.OnHold({from});
        builder().ApplyInputs(false);
        // The detour of 200 pixels makes the pointer travel even when the goal lies close to the
        // part.
        for (const Vector2 next : {from + Vector2(200, 0), to}) {
            inputs.ClearInputs();
            inputs.OnHold({next});
            builder().ApplyInputs(false);
        }
        inputs.ClearInputs();
    }

    // Where the pointer meets that part, as near as can be
    std::optional<Vector2> SpotOn(const Part& part, Vector2 near) const {
        // Searches outward in rings of eight directions, 10 pixels apart and up to 150. A hit on
        // another part does not count.
        for (float away = 0; away < 160; away += 10)
            for (double turn = 0; turn < 2 * pi; turn += pi / 4) {
                const Vector2 at = near + away * Vector2(std::cos(turn), std::sin(turn));
                const auto hit = builder().TryRaycastPart(at);
                if (hit && hit->part == &part) return at;
            }
        return {};
    }
    // Held until it comes along, then let go there
    void PullOff(Vector2 from, Vector2 to) const {
        ScreenInputs& inputs = *manager().screenInputs;
        inputs.ClearInputs();
        inputs.OnDown({from});
        builder().ApplyInputs(false);
        inputs.ClearInputs();
        Run(0.25);
        builder().OnDrag(from);
        builder().OnDrag(to);
        builder().DropHeld(to);
    }

private:
    // Being declared before script, it is built before the constructor body runs, so its reset
    // comes ahead of the services set there, and it is torn down last.
    struct Fresh {
        Fresh() { Frame::Reset(), Physics::Start(); }
        ~Fresh() { Frame::Reset(), Physics::Stop(); }
    } fresh;
    ScriptedInput script;
};

class BuildTest : public testing::Test {
protected:
    // Runs after the test body, when its bay is gone, so that the next test finds no world left
    // over on disk.
    ~BuildTest() override { StorageRoots::GetSavingFolder().DeleteFolder(); }
};
