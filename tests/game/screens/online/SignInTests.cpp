/*
 * Drives GoogleSignInBridge through a test bridge that answers from another thread, and checks
 * that the callbacks run on the main thread, spread over frames. The static bridge pointer
 * outlives the scene, so the test puts its own in and resets it at the end.
 */
#include <thread>

#include "game/screens/online/GoogleSignInBridge.h"
#include "tests/engine/TestScene.h"

namespace {
class TestBridge : public GoogleSignInBridge::Bridge {
public:
    void SignIn(GoogleSignInBridge::Callback callback) override {
        // Joined at once, so the answer is handed in before SignIn returns and the counts per
        // frame don't depend on timing.
        std::thread([=] { callback({true, "token", ""}); }).join();
    }
    void SignOut() override { isSignedOut = true; }
    bool isSignedOut = false;
};
}

TEST_F(SceneTest, SignInAnswersComeOnTheMainThreadTenAFrame) {
    GoogleSignInBridge& signIn = scene.Add("SignIn").Add<GoogleSignInBridge>();
    EXPECT_FALSE(GoogleSignInBridge::IsSupportedPlatform());
    EXPECT_THROW(signIn.SignIn({}), std::logic_error);
    EXPECT_THROW(signIn.SignOut(), std::logic_error);
    GoogleSignInBridge::bridge = std::make_unique<TestBridge>();
    int answers = 0;
    for (int i = 0; i < 11; ++i)
        signIn.SignIn([&](const GoogleSignInBridge::Result& result) {
            answers += result.success && result.token == "token" && Tasks::IsMainThread();
        });
    EXPECT_EQ(answers, 0);
    RunFrames(1);
    EXPECT_EQ(answers, 10);
    RunFrames(1);
    EXPECT_EQ(answers, 11);
    GoogleSignInBridge::bridge.reset();
}
