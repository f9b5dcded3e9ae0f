// `record FILE` in driving scripts: writes what is heard from then on, in the script's own time.
#include "engine/scene/AtStart.h"
#include "engine/sound/Sound.h"
#include "game/tools/driving/DrivingScript.h"

namespace {
Task<> Record(DrivingScript&, DrivingScript::Command command) {
    Sound::Record(command.words[1]);
    co_return;
}

AT_START { DrivingScript::AddCommand({"record", "record FILE", 1, 1, {}, Record}); };
}
