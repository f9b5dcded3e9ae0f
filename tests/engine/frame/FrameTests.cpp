/*
 * Pins down the order of calls within Frame::Run by letting components, services and a routine
 * write into one shared diary. Components are added first, then Run drives them through physics,
 * frame and late callbacks, and the diary is compared line by line. Further tests count physics
 * steps against scaled time, load and unload a scene in the background, and let one callback
 * throw.
 */
#include "engine/frame/Frame.h"

#include <gmock/gmock.h>

#include "tests/engine/TestScene.h"

namespace {
using testing::ElementsAre;

// Outlives a single test, so the FrameTest constructor empties it.
std::vector<std::string> diary;

class Diarist : public Component {
public:
    std::string name;
    void OnCreated() override { Note("created"); }
    void OnEnabled() override { Note("enabled"); }
    void OnStart() override { Note("start"); }
    void OnPhysicsStep() override { Note("step"); }
    void OnFrame() override { Note("frame"); }
    void OnLateFrame() override { Note("late"); }
    void OnDisabled() override { Note("disabled"); }
    void OnDestroyed() override { Note("destroyed"); }

protected:
    void Note(const char* what) { diary.push_back(name + " " + what); }
};

class EarlyDiarist : public Diarist {
public:
    // Lower comes first: at -10, "world" steps before "rocket" although it was added later.
    // Creation ignores this and follows the order of adding.
    static constexpr int callOrder = -10;
};

class FrameTest : public SceneTest {
protected:
    FrameTest() { diary.clear(); }
    template <class T = Diarist> T& Add(const char* name) {
        // The name is set in the callback, which runs before OnCreated; set afterwards, the first
        // notes would lack it.
        return scene.Add(name).Add<T>([&](T& made) { made.name = name; });
    }
};

// Goes on at three points: after the OnFrame calls, after a physics step and at the very end of a
// frame. Started before a frame, it needs two of them to finish.
Task<> Write(const char* what) {
    co_await NextFrame();
    diary.push_back(std::string("routine ") + what);
    co_await NextPhysicsStep();
    diary.push_back("routine after step");
    co_await EndOfFrame();
    diary.push_back("routine at the end");
}
}

TEST_F(FrameTest, CallsEverythingInItsPlace) {
    Frame::services.moveBodies = [] { diary.push_back("solver"); };
    Frame::services.reportContacts = [] { diary.push_back("contacts"); };
    Frame::services.layOut = [] { diary.push_back("layout"); };
    Frame::services.draw = [] { diary.push_back("draw"); };
    Diarist& rocket = Add("rocket");
    Add<EarlyDiarist>("world");
    EXPECT_THAT(diary, ElementsAre("rocket created", "rocket enabled", "world created", "world enabled"));

    diary.clear();
    Tasks::Start(Write("due"));
    Frame::Run(0.02);
    // OnStart comes right before a component's own first step, not for everybody ahead of the
    // first step.
    EXPECT_THAT(diary, ElementsAre("world start", "world step", "rocket start", "rocket step", "solver", "contacts",
                                   "world frame", "rocket frame", "routine due", "world late", "rocket late", "layout",
                                   "draw"));

    diary.clear();
    rocket.object().Destroy();  // works until the sweep after the step
    Frame::Run(0.02);
    EXPECT_THAT(diary,
                ElementsAre("world step", "rocket step", "solver", "contacts", "routine after step", "rocket disabled",
                            "rocket destroyed", "world frame", "world late", "layout", "draw", "routine at the end"));
}

TEST_F(FrameTest, RunsPhysicsStepsByScaledTime) {
    int steps = 0;
    Frame::services.moveBodies = [&] { ++steps; };
    const struct {
        double scale, frame;
        // 50 frames of 0.02 s make one second and 50 steps, at double speed 100. A frame of 30 s
        // would need 1500 steps but gets 5, so a long halt cannot pile up work.
        int frames, steps;
    } cases[] = {{1, 0.02, 50, 50}, {2, 0.02, 50, 100}, {0, 0.02, 50, 0}, {1, 1 / 60.0, 60, 50}, {1, 30, 1, 5}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.scale);
        Frame::Reset();
        Frame::services.moveBodies = [&] { ++steps; };
        steps = 0;
        Clock::timeScale = one.scale;
        RunFrames(one.frames, one.frame);
        EXPECT_EQ(steps, one.steps);
    }
}

TEST_F(FrameTest, LoadsASceneWithEveryCreatedBeforeAnyStart) {
    Scenes::Register("Pad", [](Scene& pad) {
        for (const char* name : {"a", "b"}) pad.Add(name).Add<Diarist>([&](Diarist& made) { made.name = name; });
    });
    const auto load = Scenes::LoadInBackground("Pad");
    // Holds the load at 0.9 with nothing created yet; once allowed, a single frame creates,
    // enables and starts both.
    load->allowActivation = false;
    RunFrames(3, 0.001);
    EXPECT_EQ(load->progress(), 0.9);
    EXPECT_TRUE(diary.empty());
    load->allowActivation = true;
    // The four short frames add up to 0.004 s, too little for a physics step, hence no "step" in
    // the diary.
    Frame::Run(0.001);
    EXPECT_TRUE(load->IsDone());
    EXPECT_THAT(diary, ElementsAre("a created", "a enabled", "b created", "b enabled", "a start", "a frame", "b start",
                                   "b frame", "a late", "b late"));
    bool gone = false;
    Scenes::Unload(*load->scene(), [&] { gone = true; });
    Frame::Run(0.001);
    EXPECT_TRUE(gone);
    EXPECT_EQ(Scenes::Find("Pad"), nullptr);
}

namespace {
class Failing : public Diarist {
public:
    void OnFrame() override { throw std::runtime_error("no fuel"); }
};
}

TEST_F(FrameTest, OneFailingCallbackCostsTheOthersNothing) {
    int errors = 0;
    const int listener = Log::Listen([&](const LogLine& line) { errors += line.level == LogLevel::Exception; });
    Add<Failing>("a");
    Add("b");
    diary.clear();
    Frame::Run(0.001);
    Log::StopListening(listener);
    EXPECT_EQ(errors, 1);
    // "a late" is there: a component that threw still gets its later callback.
    EXPECT_THAT(diary, ElementsAre("a start", "b start", "b frame", "a late", "b late"));
}
