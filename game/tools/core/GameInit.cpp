#include "game/tools/core/GameInit.h"

#include <clocale>

#include "engine/files/Preferences.h"

void GameInit::BeforeFirstScene() {
    std::setlocale(LC_ALL, "C.UTF-8");  // numbers and dates read the same in every language
    static bool sessionCounted = false;
    if (sessionCounted) return;
    sessionCounted = true;
    SessionCount = int(Preferences::GetInt("SessionCount", -1)) + 1;
    Preferences::SetInt("SessionCount", SessionCount);
}
