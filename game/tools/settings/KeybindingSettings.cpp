/*
 * Holds the default keys for keyboard and controller, loads and saves each set in its own file,
 * and lists the bindings that work in a given place. Both sets start from Shared and are then
 * filled in per device. The order of the field list carries meaning: WorkingIn divides it at two
 * named fields, so moving a field can change where its key works.
 */
#include "game/tools/settings/KeybindingSettings.h"

#include "game/tools/core/files/StorageRoots.h"
#include "game/tools/settings/Settings.h"
#include "game/tools/settings/SettingsFile.h"

// Their order decides where a key works: the first ones everywhere, from selectAll on in the building bay alone, from
// toggleIgnition on everywhere else.
DEFINE_FIELDS(KeybindingSettings, cameraZoom, enableTriggerZoom, saveLoad, selectAll, copyPaste, duplicate,
              deleteSelected, undo, redo, rotatePart, flipPart, toggleIgnition, adjustThrottle, minMaxThrottle,
              activateStage, toggleRCS, pitch, yaw, roll, dockingForward, dockingHorizontal, dockingVertical,
              dockingSyncVelocity, roverSteering, roverDriving, astronautHorizontal, astronautForward,
              astronautVertical, astronautJump, astronautToggleThrusters, astronautSyncVelocity, toggleMap, timewarp,
              switchRocket, refreshPlanetA, refreshPlanetB, freeCameraStrafe, freeCameraForward, freeCameraVertical)

namespace {
using Pair = KeybindingSettings::Pair;

FilePath File(bool controller) {
    const char* name = controller ? "KeybindingSettings_Controller.txt" : "KeybindingSettings_Keyboard.txt";
    return StorageRoots::GetSettingsFolder().GetFile(name);
}

KeyBinding On(int key) { return KeyBinding::FromKey(key); }
KeyBinding Ctrl(int key) { return KeyBinding::WithCtrl(key); }
KeyBinding Pad(int button) { return On(Key::Gamepad0 + button); }
// The lesser direction comes first, as in "sw" for pitch or "ad" for yaw.
Pair Keys(int less, int more) { return {On(less), On(more)}; }
Pair Letters(const char* two) { return Keys(two[0], two[1]); }

// These pairs name the two ends of one axis instead of two keys, false first and true second.
const Pair triggers{KeyBinding(false, "Roll", "Trigger-Left"), KeyBinding(true, "Roll", "Trigger-Right")};
const Pair upright{KeyBinding(false, "Vertical", "Stick-L-Down"), KeyBinding(true, "Vertical", "Stick-L-Up")};
const Pair sideways{KeyBinding(false, "Horizontal", "Stick-L-Left"), KeyBinding(true, "Horizontal", "Stick-L-Right")};

// What both devices begin with
KeybindingSettings Shared() {
    KeybindingSettings keys;
    keys.cameraZoom = triggers;
    keys.enableTriggerZoom = Pad(6);
    keys.saveLoad = Keys(Key::F5, Key::F9);
    keys.duplicate = Ctrl('d');
    keys.minMaxThrottle = Letters("xz");
    keys.timewarp = Keys(Key::Comma, Key::Period);
    keys.switchRocket = Keys(Key::LeftBracket, Key::RightBracket);
    return keys;
}

KeybindingSettings Keyboard() {
    KeybindingSettings keys = Shared();
    const Pair updown = Keys(Key::LeftControl, Key::LeftShift);
    keys.selectAll = Ctrl('a');
    keys.copyPaste = {Ctrl('c'), Ctrl('v')};
    keys.deleteSelected = On(Key::Delete);
    keys.undo = Ctrl('z');
    keys.redo = Ctrl('y');
    // Four bindings in the order up, left, down, right; Controller keeps the same order with the
    // stick.
    keys.flipPart = {On('w'), On('a'), On('s'), On('d')};
    keys.rotatePart = keys.roll = Letters("qe");
    keys.pitch = keys.dockingForward = keys.roverDriving = keys.astronautForward = Letters("sw");
    keys.yaw = keys.dockingHorizontal = keys.roverSteering = keys.astronautHorizontal = Letters("ad");
    keys.adjustThrottle = keys.dockingVertical = keys.astronautVertical = updown;
    // One key may serve several fields. Space stands in four of them, so WorkingIn(false) returns
    // it four times with these defaults.
    keys.toggleIgnition = keys.astronautJump = On(Key::Space);
    keys.dockingSyncVelocity = keys.astronautSyncVelocity = On(Key::Space);
    keys.activateStage = On(Key::Return);
    keys.toggleRCS = keys.astronautToggleThrusters = On('r');
    keys.toggleMap = On('m');
    keys.refreshPlanetA = On('o');
    keys.refreshPlanetB = On('p');
    keys.freeCameraStrafe = Letters("ad");
    keys.freeCameraForward = Letters("ws");
    keys.freeCameraVertical = Keys(Key::Up, Key::Down);
    return keys;
}

KeybindingSettings Controller() {
    // What is not set below stays as Shared left it, so saveLoad keeps F5 and F9 here too. The
    // planet refresh and free camera fields get no binding of their own.
    KeybindingSettings keys = Shared();
    keys.selectAll = Pad(6);
    keys.copyPaste = {Pad(1), Pad(2)};
    keys.deleteSelected = Pad(3);
    keys.undo = Pad(4);
    keys.redo = Pad(5);
    keys.flipPart = {upright[1], sideways[0], upright[0], sideways[1]};
    keys.rotatePart = keys.roll = keys.dockingVertical = keys.astronautVertical = triggers;
    keys.pitch = keys.dockingForward = keys.roverDriving = keys.astronautForward = upright;
    keys.yaw = keys.dockingHorizontal = keys.roverSteering = keys.astronautHorizontal = sideways;
    // The same buttons as undo and redo, which work in the building bay alone, while the throttle
    // works everywhere else.
    keys.adjustThrottle = {Pad(4), Pad(5)};
    keys.toggleIgnition = keys.astronautJump = Pad(1);
    keys.activateStage = keys.dockingSyncVelocity = keys.astronautSyncVelocity = Pad(3);
    keys.toggleRCS = keys.astronautToggleThrusters = Pad(2);
    keys.toggleMap = Pad(7);
    return keys;
}
}

KeybindingSettings KeybindingSettings::Defaults(bool controller) { return controller ? Controller() : Keyboard(); }

std::vector<KeyBinding> KeybindingSettings::WorkingIn(bool buildingBay) const {
    // Found by name, so renaming either field means changing the text here as well.
    const Field *firstOfBay = Fields().Find("selectAll"), *firstOfFlight = Fields().Find("toggleIgnition");
    std::vector<KeyBinding> all;
    for (const Field& field : Fields().all) {
        // Compares places in the field list. saveLoad comes before both marks and works
        // everywhere; undo lies between them and works in the bay alone; pitch lies after both and
        // works only elsewhere.
        const bool worksInBay = &field < firstOfFlight, worksElsewhere = &field < firstOfBay || !worksInBay;
        if (!(buildingBay ? worksInBay : worksElsewhere)) continue;
        // The cast drops const because the accessor takes a changeable object; the bindings are
        // only read.
        const auto* first = static_cast<const KeyBinding*>(field.in(const_cast<KeybindingSettings*>(this)));
        // A field is read as a row of bindings lying side by side: one, a pair, or else four as in
        // flipPart. A field of another length would need its own case, or the copy would run past
        // its end or stop short.
        const int count = field.type == &FieldTypeOf<KeyBinding>() ? 1 : field.type == &FieldTypeOf<Pair>() ? 2 : 4;
        all.insert(all.end(), first, first + count);
    }
    return all;
}

KeybindingSettings KeybindingSettings::Load(bool controller) {
    // The defaults come first, so a binding that reading does not fill keeps its default.
    KeybindingSettings keys = Defaults(controller);
    SettingsFile::Read(File(controller), keys);
    return keys;
}

void KeybindingSettings::Save(const KeybindingSettings& keyboard, const KeybindingSettings& controller) {
    // Both sets are in use before their files are written, and both files are written even if only
    // one set changed.
    Settings::Use(keyboard, controller);
    SettingsFile::Write(File(false), keyboard);
    SettingsFile::Write(File(true), controller);
}
