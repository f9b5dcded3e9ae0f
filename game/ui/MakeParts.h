// What the builders of Make are built from.
#pragma once

#include "game/ui/Make.h"

namespace MakeParts {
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

inline void AddGlow(RectTransform& button, float radius, Make::Purpose purpose = Make::Plain) {
    const Colour colour = purpose == Make::Main ? Look::ink.WithAlpha(Look::glow.a) : Look::glow;  // it shows on paper
    Paint(AddFree(button, "Glow"), Sprite::Box(radius), colour).object().SetActive(false);
}
inline void AddEdge(RectTransform& button, float radius) {
    Paint(AddFree(button, "Edge"), Sprite::Ring(radius, 2), Look::White(0.2f)).object().SetActive(false);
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

inline Colour FillOf(Make::Purpose purpose) {
    switch (purpose) {
        case Make::Main: return Look::paper;
        case Make::Destroys: return Look::coral;
        case Make::Burns: return Look::amber;
        default: return Look::lift;
    }
}
}
