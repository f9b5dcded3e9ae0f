// A pattern in which the second colour of a part shows on the first one.
#pragma once

#include <memory>
#include <string>

#include "engine/fields/Fields.h"

class Texture;

// Which coordinates of a surface carry it
enum class SkinUVChannel { UV_Channel_1, UV_Channel_2, UV_Channel_3 };  // in tiles; once round and once up; none yet

struct PatternTexture {
    std::string name;  // also of its picture in content/paint
    bool usesSecondColor = true;
    SkinUVChannel skin_UV_Channel = SkinUVChannel::UV_Channel_1;
    std::shared_ptr<Texture> patternTexture;  // white where the second colour shows; also its own thumbnail

    FIELDS(PatternTexture, name, usesSecondColor, skin_UV_Channel)
};
