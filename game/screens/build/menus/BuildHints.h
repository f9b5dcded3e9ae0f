// Tells new builders how parts come out of the list, and that several can be placed at once.
#pragma once

#include "engine/scene/ComponentType.h"

class BuildNode;
class HintPopup;
class RectTransform;

class BuildHints : public Component {
public:
    static inline Ref<BuildHints> main;
    static BuildHints& AddTo(RectTransform& bay, RectTransform& partList, RectTransform& symmetryKey);

    void OnFrame() override;
    static void OnPartPicked();
    static void OnPartPlaced(BuildNode& node);
    static void OnSymmetryMenuOpened();

private:
    Ref<HintPopup> pickPartsHint, symmetryButtonHint;
};
