// A menu, dialog or whole interface: shown while it is on top of the stack of open screens.
// Being covered by another one closes it for the time being, with onClose and onOpen.
#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

enum class CloseMode { None, Current, Stack };  // how many screens a choice closes; Stack: down to the base screen

class MenuScreen : public Component {
public:
    static const FieldList& Fields();
    Ref<SceneObject> holder;  // what is shown; below this object, which stays active
    bool pauseWhileOpen = true;
    bool capturesKeys = false;  // it reads all keys and buttons itself: nothing is pressed, chosen or closed by them
    Event<> onOpen, onClose;

    void Open();
    void Close(CloseMode mode = CloseMode::Current);  // only when it is on top
    bool IsOpen() const;
    bool TakesKeys() const;  // it is on top, and was when the keys of this frame went down

    Ref<SceneObject> buttonToSelect;  // where keyboard and gamepad begin
    void SelectButton(SceneObject& button);

    static bool IsBackButtonPressed();  // Escape, or the right gamepad button: in this frame

    // Scene managers look at the back button first, so that a dialog doesn't close before they have seen it.
    static constexpr int callOrder = 100;
    void OnStart() override;
    void OnFrame() override;

private:
    friend class ScreenManager;
    void SetOpen();
    void SetClosed();
    void FadeIn() const;  // over the one that opened it
    long openedFrame = -1;
};
