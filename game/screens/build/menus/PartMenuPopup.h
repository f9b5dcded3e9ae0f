// Tells what a part is, beside its picture in the building bay's part list. It grows out of the picture and follows it
// while the list scrolls.
#pragma once

#include <string>

#include "engine/scene/ComponentType.h"
#include "game/tools/ui/screens/PopupManager.h"

class PartMenu;
class RectTransform;
class ScaleAnimation;

class PartMenuPopup : public Component, public IPopup {
public:
    static inline Ref<PartMenuPopup> main;
    static PartMenuPopup& AddTo(RectTransform& bay);

    static void PartIconTappedOn(const std::string& part, RectTransform& picture);  // again: closes it
    static void OnPickListLoaded();
    void Close() override;
    bool IsOpen() const override;

    void OnLateFrame() override;

private:
    void OpenAt(const std::string& part, RectTransform& icon);
    void FollowIcon();

    Ref<PartMenu> partMenu;
    Ref<RectTransform> partMenuTransform, arrow;
    Ref<ScaleAnimation> growth;
    Ref<RectTransform> anchorIcon;
};
