// How scripts play in the building bay, with the pointer alone:
//
//   place Capsule                        # out of the list, into the empty bay
//   place Heat_Shield "Capsule N:1"      # to that attachment point
//   place Fin "Medium_Tank 0.625"        # to its side that faces the camera, so high above its foot
//   tap "Medium_Tank 1"                  # the part itself, the first of that name
//
// `state` tells what stands there.
#include <sstream>

#include <nlohmann/json.hpp>

#include "engine/canvas/Canvas.h"
#include "engine/canvas/RectTransform.h"
#include "engine/input/ScriptedInput.h"
#include "engine/math/NumberText.h"
#include "engine/scene/AtStart.h"
#include "game/screens/build/BuildManager.h"
#include "game/screens/build/BuildStaging.h"
#include "game/screens/build/PartBuilder.h"
#include "game/screens/build/menus/BuildStats.h"
#include "game/screens/build/menus/PartPickMenu.h"
#include "game/screens/build/tools/Handle.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/PartsLoader.h"
#include "game/tools/driving/DrivingScript.h"
#include "game/tools/driving/GameState.h"

namespace {
using Command = DrivingScript::Command;

// "Fin", "Fin 2" for the second one, and where a place on it is asked for: "Fin N:0", "Fin 2 N:0"
struct PartName {
    std::string name, place;
    int number = 1;
    PartName(const std::string& text, bool hasPlace) {
        std::istringstream words(text);
        std::vector<std::string> rest;
        words >> name;
        for (std::string word; words >> word;) rest.push_back(word);
        if (hasPlace && !rest.empty()) place = rest.back(), rest.pop_back();
        if (!rest.empty() && !ReadNumberText(rest[0], number)) number = 0;
    }
};

Part* FindPart(const std::string& name, int number) {
    if (!BuildManager::main) return nullptr;
    for (Part* part : BuildManager::main->builder->build_Holder.parts())
        if (part->object().name == name && --number == 0) return part;
    return nullptr;
}

std::optional<Vector2> FindPlace(const std::string& text) {
    const PartName wanted(text, false);
    const Part* part = wanted.place.empty() ? FindPart(wanted.name, wanted.number) : nullptr;
    if (!part) return {};
    return Handle::PixelOf(part->transform().PointToWorld(Double3(part->centerOfMass)));
}

// Where the pointer has to be for the new part's own point to lie on the other one. New parts hang by their middle.
Vector2 ForPoint(const Part& made, Part& target, const std::string& reference) {
    const Magnet& point = *target.GetMagnetByRef(reference);
    const Transform& frame = target.transform();
    Double3 way;
    for (const Magnet& own : made.magnetData)
        if (own.Is(Regular) && glm::dot(own.direction, point.direction) < -0.9f)
            way = Double3(made.centerOfMass) - Double3(own.position);
    return Handle::PixelOf(frame.PointToWorld(Double3(point.position) + way));
}

// The surface bends and the camera looks down: come nearer step by step.
Vector2 ForSide(Part& target, double height) {
    const Transform& frame = target.transform();
    Double3 aim(0, height / PartsLoader::partScale, 0);
    for (int i = 0; i < 8; ++i) {
        const auto hit = BuildManager::main->builder->TryRaycastPart(Handle::PixelOf(frame.PointToWorld(aim)),
                                                                     PartBuilder::Among::Build);
        if (!hit) break;
        aim.y += height / PartsLoader::partScale - frame.PointToLocal(hit->hit.point).y;
    }
    return Handle::PixelOf(frame.PointToWorld(aim));
}

Vector2 GoalOf(const Command& command, const Part& made) {
    if (command.words.size() < 3) return Vector2(Screen::width(), Screen::height()) * 0.5f;
    const PartName wanted(command.words[2], true);
    Part* target = FindPart(wanted.name, wanted.number);
    if (!target) throw DrivingScript::Wrong(command, "there is no " + wanted.name);
    double height;
    if (ReadNumberText(wanted.place, height)) return ForSide(*target, height);
    if (!target->GetMagnetByRef(wanted.place)) throw DrivingScript::Wrong(command, "it has no point " + wanted.place);
    return ForPoint(made, *target, wanted.place);
}

// Down the list as far as it goes, then up
Task<> ScrollTo(DrivingScript& script, const std::string& part) {
    const Rect list = BuildManager::main->builder->pickMenu->window()->WorldRect();
    const Vector2 middle(list.x + list.width / 2, list.y + list.height / 2), way(0, list.height / 4);
    for (int i = 0; i < 16 && !Canvas::Find(part); ++i) {
        co_await script.Drag(i < 8 ? middle - way : middle + way, i < 8 ? middle + way : middle - way, 0.1);
        co_await RealSeconds(0.1);
    }
}

Task<> Place(DrivingScript& script, Command command) {
    if (!BuildManager::main) throw DrivingScript::Wrong(command, "this is not the building bay");
    co_await ScrollTo(script, command.words[1]);
    const auto tile = Canvas::Find(command.words[1]);
    const Part* made = PartsLoader::main->Find(command.words[1]);
    if (!tile || !made) throw DrivingScript::Wrong(command, "the list doesn't show it");
    const Vector2 from = tile->centre, way = GoalOf(command, *made) - from;
    co_await script.PutDown(from);
    co_await NextFrame();
    constexpr int steps = 12;
    for (int i = 1; i <= steps; ++i) {  // first sideways, out of the list
        const float part = float(i) / steps;
        script.Move(from + way * Vector2(part, std::max(0.0f, part * 2 - 1)));
        co_await NextFrame();
    }
    script.LetGo();
    co_await NextFrame();
    co_await NextFrame();
}

double Rounded(double value) { return std::round(value * 100) / 100; }

void Tell(Json& answer) {
    if (!BuildManager::main) return;
    const PartBuilder& builder = *BuildManager::main->builder;
    const auto [mass, thrust, ratio] = BuildStats::GetTWR();
    answer["parts"] = builder.build_Holder.parts().size();
    answer["waiting"] = builder.inactive_Holder.parts().size();
    answer["selected"] = builder.selectedParts().size();
    answer["mass"] = Rounded(mass);
    answer["thrust"] = Rounded(thrust);
    answer["ratio"] = Rounded(ratio);
    Json& stages = answer["stages"] = Json::array();
    for (const auto& stage : builder.staging->target.stages) {
        std::string names;
        for (const auto& group : stage->groups)
            names += (names.empty() ? "" : ", ") + std::to_string(group->parts.size()) + " " +
                     group->parts.front()->object().name;
        stages.push_back(names);
    }
}

AT_START {
    DrivingScript::AddCommand({"place", "place PART [\"PART N:0\" | \"PART HEIGHT\"]", 1, 2, {}, Place});
    DrivingScript::AddPlaces(FindPlace);
    GameState::Add("build", Tell);
};
}
