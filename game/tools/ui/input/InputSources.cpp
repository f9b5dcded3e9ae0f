/*
 * Turns key bindings into sources for axes and buttons. An axis gets two, one worth -1 and one
 * worth 1 while its key steers; a button gets one that reports down, up and held. The sources keep
 * pointers and ask the bindings anew at each call, so the bindings must outlive them.
 */
#include "game/tools/ui/input/InputSources.h"

#include <algorithm>

#include "game/tools/settings/Settings.h"
#include "game/tools/ui/input/InputAxis.h"
#include "game/tools/ui/input/KeyBinding.h"

namespace {
// A gamepad's triggers steer nothing while they zoom the camera.
bool IsZooming(const KeyBinding& key) {
    const KeybindingSettings& pad = Settings::controllerBindings();
    // A binding is matched by key, axis name and sign, so a trigger is muted only in the direction
    // that zooms.
    return pad.enableTriggerZoom.IsHeld() && std::ranges::any_of(pad.cameraZoom, [&](const KeyBinding& zoom) {
               return zoom.key == key.key && zoom.axisName == key.axisName && zoom.axisPositive == key.axisPositive;
           });
}

bool IsSteering(const KeyBinding& key) { return key.IsHeld() && !IsZooming(key); }
}

void InputSources::BindKeysToAxes(const std::vector<std::pair<const std::array<KeyBinding, 2>*, InputAxis*>>& axes) {
    for (const auto& [keys, axis] : axes) {
        axis->AddSource([keys = keys] { return IsSteering((*keys)[0]) ? -1.0f : 0.0f; });
        axis->AddSource([keys = keys] { return IsSteering((*keys)[1]) ? 1.0f : 0.0f; });
    }
}

void InputSources::BindKeysToButtons(const std::vector<std::pair<const KeyBinding*, KeyInput*>>& keys) {
    for (const auto& [binding, key] : keys)
        key->AddSource([binding = binding] {
            return KeyInput::State{binding->IsDown(), binding->IsUp(), binding->IsHeld()};
        });
}
