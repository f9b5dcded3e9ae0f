/*
 * Keeps a list of named questions, filled through Add, and answers them with one JSON object when
 * asked.
 */
#include "game/tools/driving/GameState.h"

#include <nlohmann/json.hpp>

namespace {
std::vector<std::pair<std::string, std::function<void(Json&)>>>& Questions() {
    // Built at the first call, so Add works even from initialisers of other source files that run
    // before this one's.
    static std::vector<std::pair<std::string, std::function<void(Json&)>>> questions;
    return questions;
}
}

void GameState::Add(std::string name, std::function<void(Json&)> ask) {
    std::erase_if(Questions(), [&](const auto& question) { return question.first == name; });
    Questions().emplace_back(std::move(name), std::move(ask));
}

Json GameState::Read() {
    Json state = Json::object();
    for (const auto& [name, ask] : Questions()) {
        Json answer;
        ask(answer);
        if (!answer.is_null()) state[name] = std::move(answer);
    }
    return state;
}

std::string GameState::ToLine() { return WriteJson(Read(), false); }
