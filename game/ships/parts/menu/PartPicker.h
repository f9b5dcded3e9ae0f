// Asks the player to tap one part of his rocket: the flight's part menu becomes a bar with a title and Cancel, the
// parts in question are outlined, and every tap goes to whoever asked. He ends the pick himself.
//
//   PartPicker::StartPicking({.title = "Choose a seat", .candidates = seats, .onPick = [](Part* seat) { ... }});
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/graphics/Colour.h"
#include "engine/scene/Ref.h"

class Part;
class PartMenu;

class PartPicker {
public:
    struct PickRequest {
        std::string title;
        std::function<void(PartMenu&)> drawExtra{};  // rows below the title
        Part* sourcePart = nullptr;                  // where it starts from: outlined in white
        std::vector<Part*> candidates{};
        std::function<bool(const Part&)> isValid{};  // none: all are
        std::function<void(Part*)> onPick{};         // none: a tap beside all parts
        std::function<void()> onEnd{};
    };
    static void StartPicking(PickRequest request);  // ends the one before
    static void Close();

private:
    static void EndPicking();
    static void OutlinePart(Part& part, const Colour& colour);

    static inline std::optional<PickRequest> currentRequest;
    static inline std::vector<Ref<Part>> outlinedParts;
};
