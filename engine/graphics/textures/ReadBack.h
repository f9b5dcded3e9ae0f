// Brings results back from the graphics card without waiting for it. The answer comes on the main thread,
// at the start of a later frame, in the order of asking; it is dropped when the asker is gone by then.
//
//   ReadBack::Of(*visibleIds, this, [](ReadBack::Data data) { const auto ids = data.As<int>(); ... });
#pragma once

#include <cstring>
#include <functional>
#include <span>
#include <vector>

#include "engine/graphics/textures/Texture.h"
#include "engine/scene/Ref.h"

class GpuBuffer;

class ReadBack {
public:
    struct Data {
        std::span<const std::byte> bytes;
        template <class T> std::vector<T> As() const {
            std::vector<T> list(bytes.size() / sizeof(T));
            std::memcpy(list.data(), bytes.data(), list.size() * sizeof(T));
            return list;
        }
    };
    using Answer = std::function<void(Data)>;

    struct Area {
        int x = 0, y = 0, width = 0, height = 0;  // 0: all
    };

    // The asker is a scene, object or component, or none for an answer that comes in any case.
    static void Of(const GpuBuffer& buffer, const Object* asker, Answer answer);
    // In the texture's own format, lowest row first.
    static void Of(const Texture& texture, Slice slice, Area area, const Object* asker, Answer answer);

    static void Report();  // what is ready; once a frame
    static void Finish();  // waits for the card and reports everything asked for so far
};
