// Tells the player once how something is done: a card beside the control it speaks of. Whoever owns it decides when;
// what was done once is never explained again on this device, in no world.
#pragma once

#include <string>

#include "engine/scene/ComponentType.h"
#include "engine/scene/SceneObject.h"
#include "game/ui/dialogs/ArrowPopup.h"

class Caption;
class RectTransform;

class HintPopup : public Component {
public:
    static HintPopup& AddTo(RectTransform& hud, const Caption& text, RectTransform& control,
                            ArrowPopup::ArrowDirection side = ArrowPopup::ArrowDirection::Up);

    void Initialize(const std::string& id);  // names its record
    void Show(bool on = true) { holder->SetActive(on); }
    void MarkAsCompleteAndClose();
    bool hasBeenShown = false;  // and done

private:
    Ref<SceneObject> holder;
    std::string hintId;
};
