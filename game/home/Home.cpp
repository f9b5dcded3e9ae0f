// The home scene. First form: says why the player was sent there.
#include "game/app/PlainScreen.h"
#include "game/app/SceneLoader.h"

namespace {
void BuildHome(Scene& scene) {
    PlainScreen screen(scene);
    screen.AddImage(Sprite::Icon("emblem")).rect().Pin({0, 1}, {44, 40}, {132, 132});
    TextElement& reason = screen.AddText(std::exchange(SceneLoader::reasonForHome, ""), 40);
    reason.wrap = true;
    reason.rect().Fill(200);
}

const bool known = (SceneLoader::Register(SceneType::Home, BuildHome), true);
}
