// What all title screens have: the emblem, the name and the version.
#pragma once

class MenuScreen;
class RectTransform;

struct TitleFrame {
    static RectTransform& AddTo(MenuScreen& screen);  // returns the place for its shelf
};
