/*
 * Sends requests to a small server on this computer and checks good answers, redirects, broken
 * answers and silence. Ask is a task that stores its answer and then counts it; WaitForAnswer runs
 * frames, so that the task can go on, until the count rises. Both fields are shared by the
 * requests of a test, so wait for one answer before asking for the next.
 */
#include "engine/http/Http.h"

#include <chrono>

#include "tests/engine/TestScene.h"
#include "tests/engine/http/WebServer.h"

class HttpTest : public SceneTest {
protected:
    // The patience is static and one test shortens it, so the next test gets 10 back.
    ~HttpTest() override { Http::patience = 10; }
    Task<> Ask(std::string address, HttpForm form = {}) {
        if (form.empty()) answer = co_await Http::Get(address);
        else answer = co_await Http::Post(address, form);
        ++answers;
    }
    void WaitForAnswer() {
        // Sleeps at least 1 ms a frame to give the server's threads time. The limit turns an
        // answer that stays away into a failed comparison instead of a hang.
        for (int i = 0; i < 5000 && !answers; ++i) {
            RunFrames(1);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        // Left at one, the next wait would return at once with the old answer.
        answers = 0;
    }
    WebServer server;
    HttpAnswer answer;
    int answers = 0;
};

TEST_F(HttpTest, GetsWhatAServerHasAndSurvivesWhatItSays) {
    const std::string start = "HTTP/1.1 200 OK\r\n";
    server.Put("/news", "good news");
    server.Say("/moved", "HTTP/1.1 302 Found\r\nContent-Length: 0\r\nLocation: /news\r\n\r\n");
    // A redirect from the web to a file on the disk must end as a problem, not with the file's
    // text.
    server.Say("/file", "HTTP/1.1 302 Found\r\nContent-Length: 0\r\nLocation: file:///etc/hostname\r\n\r\n");
    // Promises 100 bytes, sends 7 and hangs up. What did arrive must not pass for a whole answer.
    server.Say("/cut", start + "Content-Length: 100\r\n\r\nhalf of");
    server.Say("/endless", start + "\r\n" + std::string(9 << 20, 'x'));
    server.KeepSilent("/silent");
    const struct {
        std::string address;
        const char* text;  // none: a problem
    } cases[] = {
        {server.address() + "/news", "good news"}, {server.address() + "/moved", "good news"},
        {server.address() + "/file", nullptr},     {server.address() + "/cut", nullptr},
        {server.address() + "/endless", nullptr},  {server.address() + "/silent", nullptr},
        {server.address() + "/missing", nullptr},  {"file:///etc/hostname", nullptr},
        {"http://127.0.0.1:1/", nullptr},          {"", nullptr},
    };
    for (const auto& [address, text] : cases) {
        SCOPED_TRACE(address);
        Http::patience = address.ends_with("/silent") ? 0.2 : 10;
        Tasks::Start(Ask(address));
        WaitForAnswer();
        EXPECT_EQ(answer.arrived, text != nullptr);
        EXPECT_EQ(answer.problem.empty(), text != nullptr);
        // Where a problem is expected the text is compared with itself, so whatever is left in it
        // passes.
        EXPECT_EQ(answer.text, text ? text : answer.text);
    }
}

TEST_F(HttpTest, SendsFormsThatReadBackAsTheyWere) {
    server.Put("/events", "");
    const HttpForm form = {{"a&b", "1=2"}, {"%name%", "Grüße +"}};
    Tasks::Start(Ask(server.address() + "/events", form));
    WaitForAnswer();
    EXPECT_TRUE(answer.arrived);
    // Unescaped, the & in the first name would begin another field. The ü becomes two escapes, as
    // it has two bytes in UTF-8, and the real plus becomes %2B, since forms may use a bare one for
    // a space.
    const std::vector<std::string> wanted = {"POST /events a%26b=1%3D2&%25name%25=Gr%C3%BC%C3%9Fe%20%2B"};
    EXPECT_EQ(server.TakeRequests(), wanted);
}

TEST_F(HttpTest, WhoIsGoneGetsNoAnswer) {
    server.KeepSilent("/silent");
    SceneObject& owner = scene.Add("Owner");
    Tasks::Start(Ask(server.address() + "/silent"), &owner);
    while (server.TakeRequests().empty()) RunFrames(1);
    // The server has noted the request by now, so the owner goes while the answer is still
    // awaited.
    owner.Destroy();
    RunFrames(2);
    Tasks::Start(Ask(server.address() + "/missing"));
    WaitForAnswer();
    // This is the answer to the second request. Had the first lived on, its own end could have
    // been counted instead.
    EXPECT_EQ(answer.problem, "the server answers 404");
}
