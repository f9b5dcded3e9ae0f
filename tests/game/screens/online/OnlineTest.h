// A title screen with a web server beside it, for a player who said yes.
#pragma once

#include <chrono>

#include "game/screens/online/Online.h"
#include "game/tools/core/GameInit.h"
#include "game/tools/core/files/StorageRoots.h"
#include "game/tools/core/scene/SceneState.h"
#include "tests/engine/http/WebServer.h"
#include "tests/game/tools/ui/UiTest.h"

// Works on real files and global state, so both the constructor and the destructor clear the
// saving folder. A test starts with the player's consent but without events; another choice is
// made with Choose.
class OnlineTest : public UiTest {
protected:
    OnlineTest() {
        StorageRoots::GetSavingFolder().DeleteFolder();
        SceneState::homeScreen = *base;
        Choose(true, false);
    }
    ~OnlineTest() override {
        StorageRoots::GetSavingFolder().DeleteFolder();
        // Started again after the folder is gone, so that the next test does not inherit this
        // server's address or the consent.
        Online::Start();
        GameInit::SessionCount = 0;
    }
    // Writes the settings as the game would find them and starts Online from them. If allowed, it
    // waits for the first request and takes it away, so that it is not mistaken for one a test has
    // caused.
    void Choose(bool allowed, bool events) {
        const auto word = [](bool yes) { return yes ? "true" : "false"; };
        StorageRoots::GetSettingsFolder()
            .GetFile("Online.json")
            .WriteText("{\"address\": \"" + server.address() + "/\", \"allowed\": " + word(allowed) +
                       ", \"events\": " + word(events) + "}");
        Online::Start();
        if (allowed) Until([this] { return !server.TakeRequests().empty(); });  // it asks for the values
    }
    // Frames until it is so, 5 s at most
    bool Until(const std::function<bool()>& isSo) {
        for (int i = 0; i < 5000; ++i) {
            if (isSo()) return true;
            RunFrames(1);
            // Frames alone would rush by; the pause gives the server and other threads time to
            // answer.
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return false;
    }
    void Pass() {  // time for what should not come
        for (int i = 0; i < 50; ++i) {
            RunFrames(1);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }

    // The dialog on top, by its texts: "Moon|Close|Watch video"; none: empty
    std::string Shown() const {
        std::string texts;
        // The title screen itself is the first on the stack, so a dialog needs a second one.
        if (manager->StackCount() < 2) return texts;
        // Empty texts are joined too: a dialog without a message reads "News 1||Close|Play".
        manager->currentScreen->object().ForEachBelow<TextElement>(
            [&](const TextElement& element) { texts += (texts.empty() ? "" : "|") + element.text; });
        return texts;
    }
    void Answer(const std::string& text) {
        UIButton* found = nullptr;
        manager->currentScreen->object().ForEachBelow<UIButton>([&](UIButton& button) {
            const TextElement* caption = button.object().GetBelow<TextElement>();
            if (caption && caption->text == text) found = &button;
        });
        ASSERT_TRUE(found) << text << " in " << Shown();
        found->OnSubmit();
        RunFrames(2);
    }

    // A member, so it is already running when the constructor's body writes its address into the
    // settings.
    WebServer server;
};
