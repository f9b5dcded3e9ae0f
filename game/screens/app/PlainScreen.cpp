/*
 * Lays a dark ground over a new canvas and sets pictures and lines of text on it in one light
 * colour. Add makes each element; the callers then change what differs.
 */
#include "game/screens/app/PlainScreen.h"

#include "engine/canvas/Canvas.h"

namespace {
const Colour ink = Colour::FromHex("#0B1118"), paper = Colour::FromHex("#F4EFE4");
}

template <class T> T& PlainScreen::Add() {
    SceneObject& object = screen->object().AddChild("");
    // Goes on before the element, whose rect() is used as soon as Add returns.
    object.Add<RectTransform>();
    T& element = object.Add<T>();
    element.colour = paper;
    return element;
}

PlainScreen::PlainScreen(Scene& scene) : screen(Canvas::New(scene).rect()) {
    ImageElement& ground = Add<ImageElement>();
    ground.colour = ink;
    ground.rect().Fill();
}

ImageElement& PlainScreen::AddImage(Sprite sprite, float opacity) {
    ImageElement& image = Add<ImageElement>();
    image.sprite = std::move(sprite);
    image.colour = paper.WithAlpha(opacity);
    return image;
}

TextElement& PlainScreen::AddText(std::string text, float size) {
    TextElement& element = Add<TextElement>();
    element.text = std::move(text);
    // Words from elsewhere, such as a problem's message in Loader, appear as they stand.
    element.hasTags = false;
    element.size = size;
    element.align = TextElement::Align::Centre;
    return element;
}
