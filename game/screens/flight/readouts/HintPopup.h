// Tells the player once how something is done: a card beside the control it speaks of. Whoever owns it decides when;
// what was done once is never explained again on this device, in no world.
#pragma once

#include <string>

#include "engine/scene/ComponentType.h"
#include "engine/scene/SceneObject.h"
#include "game/tools/ui/dialogs/ArrowPopup.h"

class Caption;
class RectTransform;

class HintPopup : public Component {
public:
    static HintPopup& AddTo(RectTransform& hud, const Caption& text, RectTransform& control,
                            ArrowPopup::ArrowDirection side = ArrowPopup::ArrowDirection::Up);

    void Initialize(const std::string& id);       // names its record
    void Show(bool on = true) { isWanted = on; }  // as long as nothing else is open or lies there
    void MarkAsCompleteAndClose();
    bool hasBeenShown = false;  // and done

    void OnFrame() override;

private:
    bool FindRoom();

    Ref<SceneObject> holder;
    Ref<RectTransform> card;
    Ref<ArrowPopup> popup;
    bool isWanted = false;
    std::string hintId;
};
