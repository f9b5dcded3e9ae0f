// Asks web servers while the game goes on. Only http and https. A request fails after `patience`, or beyond 8 MB.
//
//   const HttpAnswer answer = co_await Http::Get("https://example.org/news.json");
//   if (answer.arrived) Show(answer.text);
//
// The answer comes on the main thread. When the waiting task stops, so does the request.
#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/tasks/Task.h"

struct HttpAnswer {
    bool arrived = false;
    std::string text;
    std::string problem;  // why it failed, in a few words
    HttpAnswer() {}
};

using HttpForm = std::vector<std::pair<std::string, std::string>>;  // names and values

class Http {
public:
    static Task<HttpAnswer> Get(std::string address);
    static Task<HttpAnswer> Post(std::string address, HttpForm form);

    static inline double patience = 10;  // seconds
};
