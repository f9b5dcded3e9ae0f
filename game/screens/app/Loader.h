// What the player sees first: the emblem and a bar, while the solar system and the parts are made ready.
// Its scene stays until the first real one is there.
#pragma once

#include "engine/scene/ComponentType.h"
#include "engine/tasks/Task.h"
#include "game/tools/scenes/SceneLoader.h"

class ImageElement;
class TextElement;

class Loader : public Component {
public:
    static inline Ref<Loader> main;  // none once the game has begun
    Loader() { main = this; }

    static inline SceneType lastScene = SceneType::Home;  // where the way ends
    static inline Event<> onLoaderFinished;

    Ref<ImageElement> loadingBar;
    Ref<TextElement> loadingText;

    void OnStart() override { Start(LoadingRoutine()); }

private:
    Task<> LoadingRoutine();
    Task<> LoadEverything();
    Task<> Show(std::string step, float progress);
};
