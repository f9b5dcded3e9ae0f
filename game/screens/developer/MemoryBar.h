// How much of the machine's memory is taken, by all programs and by this one. The loader shows it in development mode.
#pragma once

#include "engine/scene/ComponentType.h"

class ImageElement;
class TextElement;

class MemoryBar : public Component {
public:
    Ref<ImageElement> allocatedMemoryBar;
    Ref<TextElement> allocatedMemoryText;
    void OnFrame() override;
};
