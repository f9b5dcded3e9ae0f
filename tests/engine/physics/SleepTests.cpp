/*
 * Checks when resting bodies fall asleep, what wakes them and what still works while they sleep.
 * The fixture stacks two boxes on a slab and lets them settle; a test then changes something, runs
 * more steps and looks at where a box went. Gravity is handed to the bodies before each step, also
 * while they sleep, so it must not count as a disturbance by itself.
 */
#include "engine/physics/solver/World.h"
#include "tests/engine/physics/TestBodies.h"

// One box stands on another, both on a slab, until they sleep.
class SleepTest : public BodiesTest {
protected:
    struct Heap {
        Collider& slab;
        RigidBody &lower, &upper;
    };
    // The slab's top is at y = 0 and the boxes are 1 high, so centres at 0.5 and 1.5 leave no gap
    // to fall through.
    Heap MakeHeap() {
        const Heap heap{AddSlab(), AddBody({0, 0.5, 0}), AddBody({0, 1.5, 0})};
        Fall({&heap.lower, &heap.upper}, 4);
        EXPECT_TRUE(Sleeps(heap.lower) && Sleeps(heap.upper));
        return heap;
    }
    static bool Sleeps(const RigidBody& body) { return !BodyState::Of(body).solved.isActive(); }
    static void Move(const Component& thing, const Double3& way) {
        thing.transform().SetPosition(thing.transform().position() + way);
    }
};

TEST_F(SleepTest, WhatConcernsOneOfThemWakesThem) {
    RigidBody* other = nullptr;
    const struct {
        const char* name;
        std::function<void(const Heap&)> happens;
        bool moves;  // the upper one
    } cases[] = {
        {"nothing", [](const Heap&) {}, false},
        {"the ground goes", [](const Heap& heap) { heap.slab.object().DestroyNow(); }, true},
        {"the ground is replaced",
         [&](const Heap& heap) {
             // No step runs between the two calls, so the boxes meet a new slab at the same height
             // and should stay where they are.
             heap.slab.object().DestroyNow();
             AddSlab();
         },
         false},
        {"the ground sinks",
         [](const Heap& heap) {
             Move(heap.slab, {0, -2, 0});
         },
         true},
        {"the lower one goes", [](const Heap& heap) { heap.lower.object().DestroyNow(); }, true},
        {"the lower one is carried off",
         [](const Heap& heap) {
             // The slab reaches 100 to each side, so the lower one still has ground at x = 9,
             // while the upper one has lost its support.
             Move(heap.lower, {9, 0, 0});
         },
         true},
        {"the lower one loses its shape", [](const Heap& heap) { heap.lower.object().Get<Collider>()->DestroyNow(); },
         true},
        {"nothing touches the lower one any more", [](const Heap& heap) { heap.lower.SetSolid(false); }, true},
        {"the lower one is pushed away",
         [](const Heap& heap) {
             heap.lower.AddForce({8, 0, 0}, ForceMode::VelocityChange);
         },
         true},
        {"somebody runs into the upper one",
         [&](const Heap&) {
             // Its right side starts at -1.5 and the upper one's left side is at -0.5: a gap of 1,
             // which speed 10 crosses in about 0.1 seconds.
             other = &AddBody({-2, 1.5, 0});
             other->SetVelocity({10, 0, 0});
         },
         true},
    };
    for (const auto& [name, happens, moves] : cases) {
        SCOPED_TRACE(name);
        const Heap heap = MakeHeap();
        // Some cases destroy the lower one; the reference then turns false, where heap.lower would
        // dangle.
        const Ref<RigidBody> lower = heap.lower;
        const Double3 before = heap.upper.transform().position();
        happens(heap);
        for (int step = 0; step < 50; ++step) {
            if (lower) lower->AddForce(gravity * Clock::stepLength, ForceMode::VelocityChange);
            // Half a step makes Fall run exactly one: time 0 is below it, a whole step no longer
            // is. The lower one got its gravity just before, in time for the same step.
            Fall({&heap.upper}, Clock::stepLength / 2);
        }
        EXPECT_EQ(Double3::Distance(heap.upper.transform().position(), before) > 0.05, moves);
        for (SceneObject* gone : scene.roots()) gone->DestroyNow();
    }
}

TEST_F(SleepTest, SleepersGoOnTouchingAndMoveWithTheWorld) {
    const Heap heap = MakeHeap();
    int touches = 0;
    heap.upper.onContactStay.Add(&heap.upper, [&](const Contact&) { ++touches; });
    Fall({&heap.lower, &heap.upper}, 1);
    // One call for each step of about 0.02 seconds, although both sleep.
    EXPECT_EQ(touches, 50);
    for (const Component* thing : std::initializer_list<const Component*>{&heap.slab, &heap.lower, &heap.upper})
        Move(*thing, {1000, 0, 0});
    Fall({&heap.lower, &heap.upper}, 1);
    EXPECT_EQ(touches, 100);
    EXPECT_LT(Double3::Distance(heap.upper.transform().position(), {1000, 1.5, 0}), 0.02);
}

// As on a small moon: no push there makes anything faster than a tremble within a step.
TEST_F(SleepTest, WhatHardlyWeighsAnythingGivesWayToAGentlePush) {
    AddSlab();
    RigidBody& box = AddBody({0, 0.5, 0});
    const auto fall = [&](const Double3& push) {
        for (int step = 0; step < 250; ++step) {
            box.AddForce((gravity * 0.0005 + push) * Clock::stepLength, ForceMode::VelocityChange);
            Frame::Run(Clock::stepLength);
        }
    };
    fall({});
    ASSERT_TRUE(Sleeps(box));
    // Without friction, 0.1 over about 5 seconds would carry it 0.1 * 25 / 2 = 1.25, so 0.5 leaves
    // room for some. A single step adds merely 0.002 to its speed.
    fall({0.1, 0, 0});
    EXPECT_GT(box.transform().position().x, 0.5);
}
