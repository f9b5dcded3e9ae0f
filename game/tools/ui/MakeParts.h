// What the builders of Make are built from.
#pragma once

#include "game/tools/ui/Make.h"

namespace MakeParts {
constexpr float aboveLamp = 5;  // how much higher the icon of a key with a lamp stands

inline RectTransform& Add(RectTransform& parent, const std::string& name) {
    RectTransform& rect = parent.object().AddChild(name).Add<RectTransform>();
    rect.Fill();
    return rect;
}

// Keeps its place where a row or column arranges the others.
inline RectTransform& AddFree(RectTransform& parent, const std::string& name) {
    RectTransform& rect = Add(parent, name);
    rect.object().Add<LayoutItem>().ignored = true;
    return rect;
}

inline ImageElement& Paint(RectTransform& rect, const Sprite& sprite, const Colour& colour) {
    ImageElement& image = rect.object().Add<ImageElement>();
    image.sprite = sprite;
    image.colour = colour;
    return image;
}

// What keys and gamepad are on wears an amber ring: outside of filled buttons, which it wouldn't stand out from.
inline void AddGlow(RectTransform& button, float radius, Make::Purpose purpose = Make::Plain) {
    RectTransform& glow = AddFree(button, "Glow");
    Paint(glow, Sprite::Box(radius), purpose == Make::Main ? Look::ink : Look::White(1));
    RectTransform& ring = Add(glow, "Ring");
    const float outside = purpose == Make::Plain ? 0 : 6;
    ring.Fill(-outside);
    Paint(ring, Sprite::Ring(radius + outside, 4), Look::amber);
    glow.object().SetActive(false);
}
inline void AddEdge(RectTransform& button, float radius) {
    Paint(AddFree(button, "Edge"), Sprite::Ring(radius, 2), Look::White(0.2f)).object().SetActive(false);
}

inline void AddLamp(RectTransform& key, const char* name, const Colour& colour, float above) {
    RectTransform& lamp = AddFree(key, name);
    lamp.Pin(Corner::bottom, {0, above}, {36, 6});
    Paint(lamp, Sprite::Disc(), colour);
}
// Marks the chosen one of several.
inline void AddOutline(RectTransform& button, float radius, float inset = 0) {
    RectTransform& outline = AddFree(button, "Outline");
    outline.Fill(inset);
    Paint(outline, Sprite::Box(radius - inset), Look::lift).object().SetActive(false);
    AddLamp(outline, "Lit", Look::amber, 4);
}

// Rows and columns may give more room across, but keep the height.
inline void SetSize(RectTransform& rect, Vector2 size) {
    rect.Pin(Corner::centre, {0, 0}, size);
    rect.object().Add<LayoutItem>().height = size.y;
}

// As wide as there is room
inline RectTransform& AddWide(RectTransform& parent, const std::string& name, float height) {
    RectTransform& rect = Add(parent, name);
    rect.SetAnchors({0, 0.5f}, {1, 0.5f});
    rect.SetSizeDelta({0, height});
    rect.object().Add<LayoutItem>().height = height;
    return rect;
}

float SettingHeight();

inline Colour FillOf(Make::Purpose purpose) {
    switch (purpose) {
        case Make::Main: return Look::paper;
        case Make::Destroys: return Look::coral;
        case Make::Burns: return Look::amber;
        default: return Look::lift;
    }
}
}
