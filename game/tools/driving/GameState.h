// What can be asked of a running game from outside: one line of JSON. Each subject adds its own answers.
#pragma once

#include <functional>
#include <string>

#include "engine/fields/Json.h"

class GameState {
public:
    // Asked anew every time; leaves `answer` alone when there is nothing to say.
    static void Add(std::string name, std::function<void(Json& answer)> ask);
    static Json Read();
    static std::string ToLine();
};
