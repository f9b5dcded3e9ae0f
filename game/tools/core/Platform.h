// What the game is played on decides which controls it shows. Everyone asks here.
#pragma once

#include <string_view>

enum class PlatformType { Mobile, Steam_PC, Steam_SteamDeck, Switch };

class Platform {
public:
    // The one switch. "Mobile" shows the phone's layout, for mouse and keys just as well. Throws for an unknown name.
    static void Use(std::string_view name);
    static PlatformType Current() { return current; }

    static bool IsMobile() { return current == PlatformType::Mobile; }
    static bool IsPC() { return current == PlatformType::Steam_PC; }
    static bool IsHandheld() { return !IsMobile() && !IsPC(); }
    // Canvas units along the longer side of the screen: a mouse meets smaller keys than a thumb.
    static float GetReferenceResolution() { return IsPC() ? 2560 : 1800; }

private:
    static inline PlatformType current = PlatformType::Steam_PC;
};
