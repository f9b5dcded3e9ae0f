#include "game/ships/saves/SaveAlarm.h"

#include "engine/files/SafeWriter.h"
#include "engine/frame/Clock.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/MsgDrawer.h"

COMPONENT(SaveAlarm)

namespace {
constexpr double reminderTime = 10;  // seconds
}

void SaveAlarm::OnFrame() {
    if (!MsgDrawer::main) return;
    const auto trouble = SafeWriter::Trouble();
    if (trouble && Clock::unscaledTime >= nextWarning) {
        nextWarning = Clock::unscaledTime + reminderTime;
        hasWarned = true;
        MsgDrawer::ShowMsg(Loc::Nothing_Can_Be_Saved().Inject(*trouble, "reason"));
    }
    if (trouble || !hasWarned) return;
    hasWarned = false;
    nextWarning = 0;
    MsgDrawer::ShowMsg(Loc::Saving_Works_Again());
}
