/*
 * Watches SafeWriter for trouble, warns the player about it frame by frame, and holds up quitting
 * while it lasts. OnCreated hooks AskIfUnsaved into closing the window; other ways out can call it
 * themselves.
 */
#include "game/ships/saves/SaveAlarm.h"

#include "engine/files/SafeWriter.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Frame.h"
#include "game/ships/saves/PersistentSaves.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/MsgDrawer.h"
#include "game/tools/ui/dialogs/ConfirmMenu.h"
#include "game/tools/ui/screens/ScreenManager.h"

COMPONENT(SaveAlarm)

namespace {
constexpr double reminderTime = 10;  // seconds
}

bool SaveAlarm::AskIfUnsaved(const std::function<void()>& leave) {
    SafeWriter::Finish();
    // Earlier trouble may be over by now, so the world is written once more before the player is
    // bothered with a question.
    if (SafeWriter::Trouble()) PersistentSaves::main->WriteWorldAgain(), SafeWriter::Finish();
    const auto trouble = SafeWriter::Trouble();
    if (!trouble) return false;
    ConfirmMenu::Open({.text = Loc::Nothing_Can_Be_Saved().Inject(*trouble, "reason").ToString(),
                       .confirmText = Loc::Exit,
                       .confirmAction = leave,
                       .purpose = Make::Destroys});
    return true;
}

void SaveAlarm::OnCreated() {
    // True lets the program quit. The flag is set before AskToQuit, so the player isn't asked
    // twice.
    Frame::quitHandlers.push_back([alarm = Ref(this)] {
        if (!alarm || alarm->quitsUnsaved || !ScreenManager::main) return true;
        return !AskIfUnsaved([alarm] {
            alarm->quitsUnsaved = true;
            Frame::AskToQuit();
        });
    });
}

void SaveAlarm::OnFrame() {
    if (!MsgDrawer::main) return;
    const auto trouble = SafeWriter::Trouble();
    if (trouble && Clock::unscaledTime >= nextWarning) {
        // Trouble first seen at 100 s is told at once, then again at 110 s.
        nextWarning = Clock::unscaledTime + reminderTime;
        hasWarned = true;
        MsgDrawer::ShowMsg(Loc::Nothing_Can_Be_Saved().Inject(*trouble, "reason"));
    }
    if (trouble || !hasWarned) return;
    hasWarned = false;
    // New trouble is then told without waiting out the old interval.
    nextWarning = 0;
    MsgDrawer::ShowMsg(Loc::Saving_Works_Again());
}
