/*
 * Both components compare the orientation with the one they applied last, and act only when it
 * differs. An empty `shown` equals neither orientation, so the first check always applies one.
 */
#include "game/tools/ui/screens/ScreenModeLayout.h"

#include "engine/canvas/RectTransform.h"
#include "engine/input/Input.h"

DEFINE_FIELDS(ScreenModeLayout, horizontalLayoutGroup, verticalLayoutGroup, layouts)
COMPONENT(ScreenModeLayout)
COMPONENT(ScreenModePlace)

void ScreenModeLayout::OnFrame() {
    if (shown != Screen::IsPortrait()) SetScreenMode(Screen::IsPortrait());
}

void ScreenModeLayout::SetScreenMode(bool portrait) {
    shown = portrait;
    // Both groups must be set, whichever is shown: the pieces move to one, and the other is
    // switched off.
    SceneObject& group = portrait ? *verticalLayoutGroup : *horizontalLayoutGroup;
    for (const auto& piece : layouts) piece->SetParent(&group);
    verticalLayoutGroup->SetActive(portrait);
    horizontalLayoutGroup->SetActive(!portrait);
}

void ScreenModePlace::AddTo(RectTransform& rect, const Place& landscape, const Place& portrait) {
    ScreenModePlace* old = rect.object().Get<ScreenModePlace>();
    ScreenModePlace& places = old ? *old : rect.object().Add<ScreenModePlace>();
    places.landscape = landscape;
    places.portrait = portrait;
    // Without this, Update would return early and ignore the new places while the orientation
    // stays the same.
    places.shown.reset();
    places.Update();
}

void ScreenModePlace::Update() {
    if (shown == Screen::IsPortrait()) return;
    shown = Screen::IsPortrait();
    const auto& [corner, distance, size] = *shown ? portrait : landscape;
    object().Get<RectTransform>()->Pin(corner, distance, size);
}
