// Keys beside a selected fairing: layers, nose, a look inside. First form: it has none.
#pragma once

#include <vector>

#include "engine/scene/ComponentType.h"

class FairingModule;
class RectTransform;

class FairingEditMenu : public Component {
public:
    static FairingEditMenu& AddTo(RectTransform& bay);

    void Show(const std::vector<FairingModule*>&) {}  // the selected one, then its copies
    void Close() {}
    void UpdateUI() {}  // every frame: it stays beside the fairing
};
