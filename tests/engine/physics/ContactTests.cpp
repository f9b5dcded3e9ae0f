/*
 * Follows contacts from the first touch to the last: which handlers are called, how often and with
 * which numbers. Fall runs frames with gravity on the bodies it is given, while Frame::Run alone
 * leaves them without weight; several tests depend on that difference. The later tests cover
 * filters and ignored pairs, which let bodies through, and ground whose pieces or triangles meet
 * in seams that moving bodies must not feel.
 */
#include <gmock/gmock.h>

#include "tests/engine/physics/TestBodies.h"

namespace {
using testing::ElementsAre;

class ContactTest : public BodiesTest {
protected:
    // Writes down "enter foot", "exit foot"...
    void Watch(RigidBody& body) {
        const auto note = [this](const char* what) {
            // Keeps the bare pointer, which is fine for the string literals passed below. The
            // handler writes to the test's own diary, so it must not be called after the test has
            // ended.
            return [this, what](const Contact& contact) {
                diary.push_back(std::string(what) + (contact.own ? contact.own->object().name : "nothing"));
            };
        };
        body.onContactEnter.Add(note("enter "));
        body.onContactExit.Add(note("exit "));
        body.onContactStay.Add([this](const Contact&) { ++stays; });
    }
    std::vector<std::string> diary;
    int stays = 0;
};
}

TEST_F(ContactTest, ComesOnceForEachPairWithTheSpeedOfTheImpact) {
    AddSlab();
    RigidBody& body = AddBody({0, 5, 0}, {0.1, 0.1, 0.1});
    // These reach 0.2 m down and the middle box just 0.05, so the two sides land together and the
    // middle never touches.
    for (const double x : {-1, 1}) AddBox(body.object().AddChild(x < 0 ? "left" : "right"), {0.2, 0.4, 0.2}, {x, 0, 0});
    Watch(body);
    std::vector<Contact> impacts;
    body.onContactEnter.Add([&](const Contact& contact) { impacts.push_back(contact); });
    body.SetVelocity({3, -20, 0});
    while (impacts.empty() && Clock::time < 1) Frame::Run(0.02);
    ASSERT_EQ(impacts.size(), 2);
    for (const Contact& impact : impacts) {
        // The speed is that of the ground as seen from the body, taken before the impact is
        // solved. Without gravity in the loop above, it is still exactly the speed that was set.
        EXPECT_NEAR(Double3::Distance(impact.relativeVelocity, {-3, 20, 0}), 0, 1e-9);  // the ground comes up
        EXPECT_NEAR(impact.points[0].normal.y, 1, 1e-6);
        EXPECT_NEAR(impact.points[0].position.y, 0, 0.02);
    }
    body.SetVelocity({});
    Fall({&body}, 5);
    stays = 0;
    Fall({&body}, 1);
    // Two pairs, each reported once in each of the fifty steps of a second. The diary shows that
    // no pair was entered a second time meanwhile.
    EXPECT_EQ(stays, 2 * 50);
    EXPECT_THAT(diary, ElementsAre("enter left", "enter right"));
    // Two steps at nearly 10 m/s lift the body by almost 0.4 m, enough to end both contacts.
    body.SetVelocity({0, 10, 0});
    Fall({&body}, 0.04);
    EXPECT_THAT(diary, ElementsAre("enter left", "enter right", "exit left", "exit right"));
}

TEST_F(ContactTest, PiecesThatGoTakeTheirContactsWithThem) {
    AddSlab();
    RigidBody& body = AddBody({0, 1, 0}, {0.1, 0.1, 0.1});
    for (const double x : {-1, 1}) AddBox(body.object().AddChild(x < 0 ? "left" : "right"), {0.2, 2, 0.2}, {x, 0, 0});
    Watch(body);
    Fall({&body}, 1);
    ASSERT_GT(stays, 0);
    stays = 0;
    body.object().children().front()->Destroy();
    // The right box still stands on the slab, but it too must fall silent, for a kinematic body
    // gets no contacts with resting ground.
    body.SetKinematic(true);  // nobody looks for new ones
    Fall({}, 0.1);
    EXPECT_EQ(stays, 0);
}

TEST_F(ContactTest, CarriesExactlyTheWeight) {
    AddSlab();
    RigidBody& body = AddBody({0, 0.5, 0});
    body.SetMass(7);
    Double3 carried;
    Fall({&body}, 5);
    // Added after five seconds of rest, so that the impulse of the landing doesn't count.
    body.onContactStay.Add([&](const Contact& contact) {
        for (const ContactPoint& point : contact.points) carried += point.impulse;
    });
    Fall({&body}, 1);
    // Over one second the impulses add up to weight times time: 7 * 9.8 = 68.6 Ns upwards.
    EXPECT_NEAR(Double3::Distance(carried, gravity * -7), 0, 0.01);
}

TEST_F(ContactTest, EndsWhenWhatItTouchesGoes) {
    Collider& slab = AddSlab();
    RigidBody& body = AddBody({0, 0.5, 0});
    Watch(body);
    Fall({&body}, 0.5);
    slab.SetEnabled(false);
    // A frame has to run while the slab is off, or nobody would see the contact end. It brings no
    // gravity, so the body stays where it is.
    Frame::Run(0.02);
    slab.SetEnabled(true);
    Fall({&body}, 0.5);
    slab.object().DestroyNow();
    Frame::Run(0.02);
    EXPECT_THAT(diary, ElementsAre("enter body", "exit body", "enter body", "exit body"));
}

TEST_F(ContactTest, AMoveOfTheWholeWorldGoesUnnoticed) {
    Collider& slab = AddSlab();
    RigidBody &standing = AddBody({0, 0.5, 0}), &sliding = AddBody({5, 0.5, 0});
    // Multiplied by 0, the slab's friction has no effect, so a change of speed could come just
    // from the shift.
    sliding.object().Get<Collider>()->surface = SurfaceMaterial{0, 0, FrictionCombine::Multiply};
    sliding.SetVelocity({0, 0, 20});
    Fall({&standing, &sliding}, 1);
    // Watched from here on, after both have landed, so the diary must stay empty: a contact that
    // broke and came back would write an exit and an enter.
    Watch(standing);
    Watch(sliding);
    const Double3 before = sliding.velocity(), shift(2000, -3000, 5000);
    for (SceneObject* object : {&standing.object(), &slab.object(), &sliding.object()})
        object->transform.SetPosition(object->transform.position() + shift);
    Fall({&standing, &sliding}, 1);
    EXPECT_TRUE(diary.empty());
    EXPECT_LT(standing.velocity().magnitude(), 1e-6);
    EXPECT_NEAR(Double3::Distance(sliding.velocity(), before), 0, 1e-4);
    // Two seconds at 20 m/s, one before the shift and one after it, make 40 m along z.
    EXPECT_NEAR(Double3::Distance(sliding.transform().position(), shift + Double3(5, 0.5, 40)), 0, 0.02);
}

TEST_F(ContactTest, AHandlerMaySplitABody) {
    AddSlab();
    RigidBody& rocket = AddBody({0, 3, 0});
    SceneObject& upper = rocket.object().AddChild("upper");
    upper.transform.SetLocalPosition({0, 2, 0});
    AddBox(upper, Double3::one);
    RigidBody* stage = nullptr;
    rocket.onContactEnter.Add([&](const Contact& contact) {
        // The upper part is split off once; later contacts must not do it again.
        if (stage) return;
        // Let go first, so that the new body is no longer below the rocket and takes the box over
        // with it. All this happens while contacts are still being reported.
        upper.SetParent(nullptr);
        stage = &upper.Add<RigidBody>();
        stage->SetVelocity({0, 8, 0});
        contact.own->object().Destroy();
    });
    rocket.SetVelocity({0, -10, 0});
    for (int i = 0; i < 50; ++i) Frame::Run(0.02);
    ASSERT_TRUE(stage);
    EXPECT_EQ(scene.FindRoot("body"), nullptr);
    EXPECT_NEAR(stage->velocity().y, 8, 1e-9);
    EXPECT_EQ(stage->object().Get<Collider>()->body(), stage);
    // The rocket hits after 2.5 m, when the upper part is at about 2.5 m. It then climbs at 8 m/s
    // for the rest of the second, well above 5.
    EXPECT_GT(upper.transform.position().y, 5);
}

TEST_F(ContactTest, AFilterLetsALegSinkIn) {
    AddSlab();
    RigidBody& lander = AddBody({0, 1.5, 0});
    BoxCollider& leg = AddBox(lander.object().AddChild("leg"), {0.2, 0.2, 0.2}, {0, -1, 0});
    leg.filter = [&](ContactCandidates& pair) {
        EXPECT_EQ(&pair.own, &leg);
        // Drops the points that would carry the leg from below and keeps those at its sides.
        // Unfiltered, the leg would hold the lander at 1.1 m, for it reaches that far below the
        // middle.
        for (auto& point : pair.points) point.dropped = point.normal.y > 0.9;
    };
    Watch(lander);
    Fall({&lander}, 2);
    EXPECT_NEAR(lander.transform().position().y, 0.5, 0.01);  // down on its hull
    // The leg is missing here: a pair whose points are all dropped isn't reported as a contact.
    EXPECT_THAT(diary, ElementsAre("enter body"));
}

TEST_F(ContactTest, OfTwoFiltersEitherLetsThrough) {
    Collider& slab = AddSlab();
    RigidBody &isLetIn = AddBody({0, 0.5, 0}), &sinksIn = AddBody({3, 0.5, 0}), &stays = AddBody({-3, 0.5, 0});
    const auto drop = [](ContactCandidates& pair) {
        for (auto& point : pair.points) point.dropped = true;
    };
    // One body is let in by the slab's filter alone, one sinks by its own filter alone, and for
    // the third both filters run and neither drops a point.
    slab.filter = [&](ContactCandidates& pair) {
        if (pair.other.body() == &isLetIn) drop(pair);
    };
    for (RigidBody* body : {&isLetIn, &stays}) body->object().Get<Collider>()->filter = [](ContactCandidates&) {};
    sinksIn.object().Get<Collider>()->filter = drop;
    Fall({&isLetIn, &sinksIn, &stays}, 1);
    // A second of free fall is 4.9 m, from 0.5 down to about -4.4.
    EXPECT_LT(isLetIn.transform().position().y, -4);
    EXPECT_LT(sinksIn.transform().position().y, -4);
    EXPECT_NEAR(stays.transform().position().y, 0.5, 0.01);
}

TEST_F(ContactTest, IgnoredPairsPassThroughEachOther) {
    Collider& slab = AddSlab();
    RigidBody &ghost = AddBody({0, 0.5, 0}), &stone = AddBody({5, 0.5, 0});
    Fall({&ghost, &stone}, 1);
    Physics::IgnoreContact(slab, *ghost.object().Get<Collider>());
    Fall({&ghost, &stone}, 1);
    // It falls freely for just the second after the pair was ignored, while the stone beside it
    // keeps standing on the same slab.
    EXPECT_NEAR(ghost.velocity().y, -9.8, 0.01);
    EXPECT_EQ(stone.velocity(), Double3::zero);
    stone.SetSolid(false);
    Fall({&stone}, 1);
    EXPECT_NEAR(stone.velocity().y, -9.8, 0.01);
}

TEST_F(ContactTest, AWalkerKeepsItsFeetOnTheGround) {
    AddTerrain([](double x, double z) { return 0.5 * std::sin(x / 3) * std::cos(z / 4); }, 40, 2);
    SceneObject& person = scene.Add("person");
    person.transform.SetPosition({-30, 1.5, 1});
    person.Add<CapsuleCollider>([](CapsuleCollider& made) { made.radius = 0.3, made.height = 1.8; });
    RigidBody& body = person.Add<RigidBody>();
    body.SetTurning(false);
    Watch(body);
    Fall({&body}, 1);
    stays = 0;
    for (int i = 0; i < 500; ++i) {
        // The vertical speed is kept as the ground and gravity left it; setting it to 0 would lift
        // the walker off wherever the ground falls away.
        const double climb = body.velocity().y;
        body.SetVelocity({5, climb, 0});
        Fall({&body}, 0.02);
    }
    // Ten seconds at 5 m/s lead from -30 to about 20, up and down the waves.
    EXPECT_GT(person.transform.position().x, 15);
    EXPECT_EQ(std::count(diary.begin(), diary.end(), "exit person"), 0);
}

// Real ground comes in pieces. Two of them meet in a ridge, a valley or a plane, each with corners of its own.
class SeamTest : public BodiesTest {
protected:
    void AddPieces(int count, double length, double slope) {
        for (int i = 0; i < count; ++i) {
            // Even pieces rise from 0 and odd ones fall back to 0. With a length of 20 and a slope
            // of 0.1, the first goes from 0 to 2 and the second from 2 to 0.
            const float rise = float((i % 2 ? -1 : 1) * slope * length), from = i % 2 ? float(slope * length) : 0;
            const auto mesh = std::make_shared<MeshData>();
            mesh->positions = {{0, from, -20}, {0, from, 20}, {length, from + rise, 20}, {length, from + rise, -20}};
            mesh->subMeshes = {{0, 1, 2, 0, 2, 3}};
            SceneObject& object = scene.Add("piece");
            object.transform.SetPosition({i * length, 0, 0});
            object.Add<MeshCollider>([&](MeshCollider& made) { made.mesh = mesh; });
        }
    }
};

TEST_F(SeamTest, ARidgeBetweenTwoPiecesCarriesWhatLiesOnIt) {
    for (const double angle : {0.2, 1.0, 5.0, 20.0}) {
        SCOPED_TRACE(angle);
        AddPieces(2, 20, std::tan(angle * degrees));
        const double top = 20 * std::tan(angle * degrees);
        // The box starts 0.1 m above the ridge, half its height being 0.5.
        RigidBody& box = AddBody({20, top + 0.6, 5});
        SceneObject& object = scene.Add("ball");
        object.transform.SetPosition({20, top + 0.6, -5});
        object.Add<SphereCollider>();
        RigidBody& ball = object.Add<RigidBody>();
        Fall({&box, &ball}, 1.5);
        for (const RigidBody* body : {&box, &ball}) {
            const Double3 place = body->transform().position();
            // The bodies may slide down either side, so the height is compared with the ground
            // below the place where each ended up.
            EXPECT_GT(place.y, top - std::abs(place.x - 20) * std::tan(angle * degrees) + 0.45) << body->object().name;
        }
        // The next angle needs empty space, so the bodies and then each piece are taken away.
        for (SceneObject* gone : {&box.object(), &object}) gone->Destroy();
        while (SceneObject* piece = scene.FindRoot("piece")) piece->DestroyNow();
    }
}

TEST_F(SeamTest, ACapsuleSlidesOverTwentySeamsWithoutAJolt) {
    AddPieces(22, 2, 0);
    SceneObject& object = scene.Add("capsule");
    object.transform.SetPosition({1, 1, 0});
    object.Add<CapsuleCollider>().surface = SurfaceMaterial{.staticFriction = 0, .dynamicFriction = 0};
    RigidBody& capsule = object.Add<RigidBody>();
    // Kept upright, so that no tipping mixes with the jolts that are measured.
    capsule.SetTurning(false);
    // Lets the capsule land first, or the landing would count as a jolt.
    Fall({&capsule}, 0.2);
    capsule.SetVelocity({10, 0, 0});
    double highest = 0, slowest = 10;
    // Four seconds at 10 m/s lead from x = 1 to 41, over the twenty seams at 2, 4 and so on up to
    // 40.
    for (int i = 0; i < 40 * 5; ++i) {
        Fall({&capsule}, 0.02);
        highest = std::max(highest, std::abs(capsule.velocity().y));
        slowest = std::min(slowest, capsule.velocity().x);
    }
    EXPECT_GT(object.transform.position().x, 39);
    EXPECT_LT(highest, 0.1);
    EXPECT_GT(slowest, 9.8);
}
