/*
 * Plays a config server to the version checker and to RemoteConfig, and looks at what the player
 * is shown and which values the game reads. Check serves a config and starts a fresh checker; the
 * tests then run frames until a request, a message or a value turns up.
 */
#include "game/screens/online/DemoVersionChecker.h"
#include "game/screens/online/RemoteConfig.h"
#include "tests/game/screens/online/OnlineTest.h"

namespace {
constexpr const char* outdated = "A newer version of the game is out.|Close";
}

class VersionTest : public OnlineTest {
protected:
    // The key is static and outlives the test; left set, it would make the next test a phone too.
    ~VersionTest() override { DemoVersionChecker::platformKey = ""; }
    // As a phone with build 1, which asks again after a second or two
    void Check(const std::string& config) {
        server.Put("/config.json", config);
        // The checker of the previous config goes first, so that a single one asks the server.
        if (checker) checker->object().DestroyNow();
        checker = scene.Add("DemoVersion").Add<DemoVersionChecker>();
        checker->intervalSeconds = 2;
        // Empties the list, so that requests found later were made after this config was put up.
        server.TakeRequests();
    }
    Ref<DemoVersionChecker> checker;
};

TEST_F(VersionTest, APhoneHearsOfANewerVersionUntilItHasIt) {
    RunFrames(2);
    DemoVersionChecker::platformKey = "android_demo_version";
    // The same build, an older one, a missing key and text that is no JSON must all leave the
    // screen empty.
    for (const char* config : {"{\"android_demo_version\": 1}", "{\"android_demo_version\": 0}", "{}", "broken"}) {
        Check(config);
        EXPECT_TRUE(Until([&] { return !server.TakeRequests().empty(); }));
        Pass();
        EXPECT_EQ(Shown(), "") << config;
    }
    Check("{\"android_demo_version\": 2}");
    ASSERT_TRUE(Until([&] { return Shown() == outdated; }));
    // Three seconds outlast the interval of 2, so the checker has had time to ask again.
    Wait(3);
    EXPECT_EQ(manager->StackCount(), 2);  // it isn't opened twice
    Answer("Close");
    EXPECT_EQ(Shown(), "");
    EXPECT_TRUE(Until([&] { return Shown() == outdated; }));
}

TEST_F(VersionTest, ADesktopNeverAsks) {
    RunFrames(2);
    Pass();
    Check("{\"android_demo_version\": 2}");
    Pass();
    EXPECT_TRUE(server.TakeRequests().empty());
}

TEST_F(VersionTest, FetchedValuesCountOnceTheyAreActivated) {
    EXPECT_EQ(RemoteConfig::GetString("test_value", "nobody"), "nobody");
    server.Put("/config.json", R"({"test_value": "bob", "number": 12, "half": "0.5", "yes": true})");
    Choose(true, false);
    ASSERT_TRUE(Until([] { return RemoteConfig::GetString("test_value", "nobody") == "not bob"; }));
    std::optional<bool> worked;
    const auto renew = [&] {
        worked.reset();
        RemoteConfig::FetchAndActivate([&](bool success) { worked = success; });
        // True only if an answer came before Until gave up and that answer was a success.
        return Until([&] { return worked.has_value(); }) && *worked;
    };
    EXPECT_TRUE(renew());
    EXPECT_EQ(RemoteConfig::GetString("test_value", "nobody"), "bob");
    EXPECT_EQ(RemoteConfig::GetLong("number", 0), 12);
    // The config holds this number as a string, and it is still read as one.
    EXPECT_EQ(RemoteConfig::GetDouble("half", 0), 0.5);
    EXPECT_TRUE(RemoteConfig::GetBool("yes", false));
    // "bob" is no number, so the caller's default comes back, as it does for a missing key.
    EXPECT_EQ(RemoteConfig::GetLong("test_value", 3), 3);
    EXPECT_EQ(RemoteConfig::GetLong("missing", 4), 4);
    server.Say("/config.json", "HTTP/1.1 500 Oh\r\nContent-Length: 0\r\n\r\n");
    EXPECT_FALSE(renew());
}
