// What is written on the attitude ball, as one picture: a word a row, the first at the foot.
// The ball's shader knows the order.
#pragma once

#include <memory>

class Texture;

class NavballLetters {
public:
    static std::shared_ptr<Texture> Paint();
};
