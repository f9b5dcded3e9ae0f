// Templates: object trees kept as readable text files, copied into scenes when they are needed.
//
//   {
//       "name": "Beacon",
//       "position": [0, 1.2, 0],           also "rotation" (degrees), "scale", "layer", "active"
//       "components": [{"type": "Beacon", "period": 2, "lamp": "mast/lamp"}],
//       "children": [{"name": "mast", "children": [{"name": "lamp"}]}],
//       "shape": "Beacon"                  from engine/shapes
//   }
//
// A field that refers to an object or component holds its path from the template's root.
#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <vector>

#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"

class Template {
public:
    // The tree of a file, asleep: no callbacks, never drawn. Copy it to use it.
    // Throws with file and place when the file is broken.
    static SceneObject& Load(const std::filesystem::path& file);
    static SceneObject& Read(const Json& json);
    // All templates below a folder with a T at their root, in order of name. Broken ones are logged and left out.
    template <class T> static std::vector<T*> LoadAll(const std::filesystem::path& folder) {
        std::vector<T*> found;
        for (SceneObject* root : LoadFolder(folder))
            if (T* one = root->Get<T>()) found.push_back(one);
        return found;
    }
    static std::vector<SceneObject*> LoadFolder(const std::filesystem::path& folder);
    static Scene& Store();  // where templates sleep

    // Another key that objects in files can have. It adds to an object after what the file itself puts there.
    using Addition = std::function<void(const std::string& value, SceneObject& object)>;
    static bool Extend(std::string key, Addition add);
};

// An ordered list of operations that a template keeps for an event, run in that order.
// In files: ["Alarm.Ring", "cabin/Door.Open"], the path of the object first when it isn't the root.
class StoredActions {
public:
    std::size_t count() const { return actions.size(); }
    void Run() const { Run(nullptr, nullptr); }  // skips what is gone; a failing one is logged
    template <class A> void Run(A& about) const { Run(&about, &typeid(A)); }

private:
    friend struct FieldForm<StoredActions>;
    struct Action {
        std::string name, operation;
        Ref<Component> target;  // none while its component has no code
    };
    void Run(void* about, const std::type_info* type) const;
    std::vector<Action> actions;
};

template <> struct FieldForm<StoredActions> : PlainForm<StoredActions> {
    static bool Write(const StoredActions& value, Json& json);
    static void Read(const Json& json, StoredActions& value, RefFinder* finder);
    static constexpr bool hasRefs = true;
    static void VisitRefs(StoredActions& value, RefVisitor& visitor);
};
