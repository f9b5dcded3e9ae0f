// A small web server on this computer. It knows files by path, notes what it was asked, and can be rude.
#pragma once

#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

class WebServer {
public:
    WebServer();
    ~WebServer();

    std::string address() const { return "http://127.0.0.1:" + std::to_string(port); }
    void Put(const std::string& path, const std::string& content);
    void Say(const std::string& path, const std::string& answer);  // word for word, then it hangs up
    void KeepSilent(const std::string& path);

    // "GET /news.txt", "POST /events a=1&b=2"; without what follows a "?"
    std::vector<std::string> TakeRequests();

private:
    void Accept();
    void Serve(int connection);

    int listener, port;
    std::mutex lock;
    std::map<std::string, std::string> answers;
    std::vector<std::string> requests;
    std::vector<int> connections;
    std::vector<std::thread> threads;
    std::thread accepting;
};
