// Says over each part what is wrong with it.
#pragma once

#include <functional>

#include "engine/scene/ComponentType.h"

class BuildNode;
class Part;
class RectTransform;
class TextElement;

class BuildWarnings : public Component {
public:
    static BuildWarnings& AddTo(RectTransform& bay);

    void UpdateWarnings(const std::vector<BuildNode*>& nodes);  // of the active grid
    void UpdateUI();                                            // every frame: they stay with their parts
    void Clear();

    static std::vector<std::string> GetWarnings(const BuildNode& node);

private:
    struct Label {
        Ref<RectTransform> pill;
        Ref<TextElement> text;
        Ref<Part> part;
    };
    Label AddLabel();
    std::vector<Label> labels;  // those without a part sleep
};
