/*
 * Checks observable values: when listeners are called, in what order and with what, and what
 * happens when a listener or the object pointed to dies. Listener writes its calls into one text,
 * so that order and arguments are compared together. Beacon announces its own end, and Panel is a
 * small tree of fields to copy and to search for references.
 */
#include "game/tools/core/Obs.h"

#include <gtest/gtest.h>

#include "engine/scene/SceneObject.h"

namespace {
struct Listener : Object {
    std::string heard;
    void Any() { heard += "any "; }
    void Now(float now) { heard += std::to_string(int(now)) + " "; }
    void Both(float before, float now) { heard += std::to_string(int(before)) + ">" + std::to_string(int(now)) + " "; }
};

struct Beacon : Object {
    Event<> onDestroy;
    Event<>& OnDestroy() { return onDestroy; }
    ~Beacon() override {
        EndLife();
        // Still possible here, as members are destroyed only after the body of the destructor.
        onDestroy();
    }
};

struct Panel {
    Float_Local height;
    Obs<Ref<Listener>> owner;
    FIELDS(Panel, height, owner)
};
}

TEST(Obs, TellsListenersAtOnceThenAtRealChangesInOrder) {
    Listener listener;
    Float_Local throttle;
    throttle.OnChange(&listener, &Listener::Both);
    throttle.OnChange(&listener, &Listener::Now);
    throttle.OnChange(&listener, &Listener::Any);
    EXPECT_EQ(listener.heard, "0>0 0 any ");

    listener.heard.clear();
    throttle = 0;
    EXPECT_EQ(listener.heard, "");
    throttle = 2;
    // The order goes by what a listener takes, not by when it was added: first those without
    // arguments, then the new value, then old and new.
    EXPECT_EQ(listener.heard, "any 2 0>2 ");

    listener.heard.clear();
    throttle.RemoveOnChange(&listener, &Listener::Now);
    // Removing a listener that is already gone does nothing.
    throttle.RemoveOnChange(&listener, &Listener::Now);
    throttle = 3;
    EXPECT_EQ(listener.heard, "any 2>3 ");
}

TEST(Obs, EveryWriteKeepsItsOwnValueWhenListenersWriteToo) {
    Int_Local stage;
    std::vector<int> heard;
    stage.OnChange([&](int now) {
        if (now == 1) stage = 2;
    });
    stage.OnChange([&](int now) { heard.push_back(now); });
    stage = 1;
    EXPECT_EQ(stage, 2);
    // The 0 comes from adding the listener. Writing 1 calls the first listener, which writes 2,
    // and that is told in full before the outer call goes on with its own 1.
    EXPECT_EQ(heard, (std::vector{0, 2, 1}));
}

TEST(Obs, DropsListenersThatAreGone) {
    Bool_Local hasControl;
    auto listener = std::make_unique<Listener>();
    hasControl.OnChange(listener.get(), &Listener::Any);
    listener.reset();
    hasControl = true;  // the sanitizer would notice a call
}

TEST(Obs, SmallStepsOfAPlaceAreNoChange) {
    Vector2_Local place(Vector2(1, 1));
    place = Vector2(1.000001f, 1);
    // The write itself is dropped, not just the call: 1.000001 is another float than 1, yet the
    // old value stays.
    EXPECT_EQ(place.Value().x, 1);
    place = Vector2(1.001f, 1);
    EXPECT_EQ(place.Value().x, 1.001f);
}

TEST(Obs, LetsGoOfWhatIsDestroyedAndTells) {
    Obs_Destroyable<Beacon> target;
    int told = 0;
    auto first = std::make_unique<Beacon>(), second = std::make_unique<Beacon>();
    target = first.get();
    target = second.get();
    target = second.get();
    // Called at once with the second beacon, which is not null and adds nothing to told.
    target.OnChange([&](Ref<Beacon>, Ref<Beacon> now) { told += now == nullptr; });
    // No longer the target, so its end must not clear the value.
    first.reset();
    EXPECT_EQ(target.Value(), second.get());
    EXPECT_EQ(told, 0);
    second.reset();
    EXPECT_EQ(target.Value(), nullptr);
    EXPECT_EQ(told, 1);
}

TEST(Obs, CopiesOfTreesTakeTheValueButNoListeners) {
    Listener owner, listener;
    Panel panel, copy;
    panel.height = 2;
    panel.owner = &owner;
    panel.height.OnChange(&listener, &Listener::Now);
    listener.heard.clear();
    Panel::Fields().Copy(&panel, &copy);
    // Would reach the listener if the copy had taken it along.
    copy.height = 5;
    EXPECT_EQ(copy.owner.Value(), &owner);
    EXPECT_EQ(listener.heard, "");
    EXPECT_EQ(panel.height, 2);

    // Points each reference it visits at one object.
    struct Remap final : RefVisitor {
        Object& target;
        explicit Remap(Object& target) : target(target) {}
        void Visit(RefSlot& slot) override { slot.Set(&target); }
    } remap(listener);
    // The reference sits inside an Obs and has to be found there too.
    Panel::Fields().VisitRefs(&copy, remap);
    EXPECT_EQ(copy.owner.Value(), &listener);
}
