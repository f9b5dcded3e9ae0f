/*
 * Turns a part into a record and a record into a part. The constructor gathers the variables of
 * the part's modules in one map and renames keys that clash. CreatePart makes the part from its
 * template and passes ApplyVariables along, which deals the texts out again by repeating the same
 * renaming. The order of modules and keys therefore decides which module gets which text.
 */
#include "game/ships/blueprint/PartSave.h"

#include <algorithm>
#include <charconv>
#include <map>
#include <set>
#include <tuple>

#include "game/ships/parts/Part.h"
#include "game/ships/parts/PartsLoader.h"
#include "game/ships/parts/PlaceholderModule.h"

namespace {
// Gives every key of a part a name of its own. Saving and loading meet the keys in the same order.
class UniqueKeys {
public:
    // Has to be called for a key even if the record lacks it: the first "state" must use up that
    // name for the second to become "state_2".
    std::string Take(std::string key) {
        while (!used.insert(key).second) key = PartSave::NextDuplicateKey(key);
        return key;
    }

private:
    std::set<std::string> used;
};

// NaN and infinity are saved as -1, which CreatePart passes over because it takes only
// temperatures above zero.
float ColdestSaved(float temperature) { return std::isfinite(temperature) ? temperature : -1; }
}

PartSave::PartSave(const Part& part)
    : n(part.object().name),
      p(part.transform().localPosition()),
      r(ToEuler(part.transform().localRotation())),
      f(part.transform().localScale().z < 0),
      si(part.symmetryIndex),
      d(std::in_place),
      t(ColdestSaved(part.temperature)) {
    // A placeholder gives back the name and variables it was handed in ApplyVariables, so the
    // record survives loading and saving.
    if (const auto* placeholder = part.GetModule<PlaceholderModule>()) {
        n = placeholder->partName;
        d = placeholder->saveVariables;
        return;
    }
    for (I_PartVariables* module : part.GetModules<I_PartVariables>())
        for (auto& [key, value] : module->Values())
            while (!d->try_emplace(std::move(key), std::move(value)).second) key = NextDuplicateKey(key);
}

bool PartSave::Seats(const std::string& astronaut) const {
    return d && std::ranges::any_of(*d, [&](const auto& value) {
               return value.first.starts_with("seat") && value.second == astronaut;
           });
}

void PartSave::CheckPlaces(const std::vector<PartSave>& parts) {
    constexpr float farthest = 1000;  // metres
    constexpr int mostInOnePlace = 100;
    std::map<std::tuple<std::string_view, float, float, float>, int> counts;
    for (const PartSave& part : parts) {
        // Written as a negation so that a NaN coordinate throws too: each comparison with NaN is
        // false.
        if (!(glm::distance(part.p, parts.front().p) <= farthest))
            throw std::runtime_error(part.n + " lies more than a kilometre from the first part");
        // Only parts with the same name and exactly equal coordinates count together; the 101st
        // throws.
        if (++counts[{part.n, part.p.x, part.p.y, part.p.z}] > mostInOnePlace)
            throw std::runtime_error(part.n + " is listed again and again in one place");
    }
}

// Counts up a number after the last underscore, or else appends "_2": "state_2" becomes "state_3",
// "fuel_tank" becomes "fuel_tank_2".
std::string PartSave::NextDuplicateKey(const std::string& key) {
    const auto last = key.rfind('_');
    int number = 0;
    if (last != std::string::npos) {
        const char *from = key.data() + last + 1, *end = key.data() + key.size();
        const auto [stopped, error] = std::from_chars(from, end, number);
        if (error == std::errc() && stopped == end) return key.substr(0, last + 1) + std::to_string(number + 1);
    }
    return key + "_2";
}

Part& PartSave::CreatePart() const {
    Part& part =
        PartsLoader::main->CreatePart(n, [this](Part& made, bool placeholder) { ApplyVariables(made, placeholder); });
    const double scale = PartsLoader::partScale;
    part.transform().SetPose(Double3(p), FromEuler(Double3(r)));
    // The minus on z is what the constructor reads back as mirrored.
    part.transform().SetLocalScale({scale, scale, f ? -scale : scale});
    part.symmetryIndex = si;
    if (t > 0) part.temperature = t;
    return part;
}

void PartSave::ApplyVariables(Part& part, bool placeholder) const {
    if (!d && !placeholder)
        return part.object().ForEachBelow<I_PartVariables>([](I_PartVariables& module) { module.ValuesMissing(); },
                                                           true);
    if (auto* module = placeholder ? part.object().Get<PlaceholderModule>() : nullptr) {
        module->partName = n;
        if (d) module->saveVariables = *d;
        return;
    }
    UniqueKeys keys;
    part.object().ForEachBelow<I_PartVariables>(
        [&](I_PartVariables& module) {
            I_PartVariables::Texts texts;
            for (const std::string& name : module.Keys()) {
                const auto saved = d->find(keys.Take(name));
                // A module whose first key is absent counts as not saved at all. A gap after that
                // gets a default entry, so that the texts still line up with Keys().
                if (saved != d->end()) texts.emplace_back(saved->second);
                else if (texts.empty()) return module.ValuesMissing();
                else texts.emplace_back();  // the module has learnt to save it since
            }
            module.SetValues(texts);
        },
        true);
}
