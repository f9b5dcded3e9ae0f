// Menus that stand open over a screen until the player does something else, as in the building bay.
#pragma once

#include <algorithm>
#include <vector>

#include "engine/scene/ComponentType.h"

class IPopup {
public:
    virtual void Close() = 0;
    virtual bool IsOpen() const = 0;

protected:
    ~IPopup() = default;
};

class PopupManager : public Component {
public:
    static inline Ref<PopupManager> instance;
    PopupManager() { instance = this; }

    // In a scene without popups both do nothing.
    static void Register(IPopup& popup) {
        if (instance) instance->popups.push_back(&popup);
    }
    static void CloseAllPopups() {
        if (!instance) return;
        for (const Ref<IPopup>& popup : std::vector(instance->popups))
            if (popup) popup->Close();
    }
    static bool CloseOpenPopups() {  // false: there was none
        const bool isAnyOpen = IsAnyOpen();
        if (isAnyOpen) CloseAllPopups();
        return isAnyOpen;
    }
    static bool IsAnyOpen() {
        return instance &&
               std::ranges::any_of(instance->popups, [](const auto& popup) { return popup && popup->IsOpen(); });
    }

private:
    std::vector<Ref<IPopup>> popups;
};
