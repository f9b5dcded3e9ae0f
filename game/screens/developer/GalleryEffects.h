// Plays every effect and flame beside the gallery's pad, one after another, for whoever tunes them.
// N and B choose the next or the one before, V changes between air and vacuum, L between day and night.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"

class TextElement;

class GalleryEffects : public Component {
public:
    Ref<SceneObject> site;
    std::function<void(bool night)> setNight;

    void OnStart() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    void Choose(int step);
    void Play();

    std::vector<std::string> names;  // of effects, then flames
    std::size_t flames = 0;          // how many of them are flames
    std::size_t chosen = 0;
    bool inVacuum = false, isNight = false;
    double playedAt = 0;
    Ref<SceneObject> shown;
    Ref<TextElement> label;
};
