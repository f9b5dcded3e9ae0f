/*
 * Reads JSON into trees of objects in a sleeping scene, from which copies are made for use. Read
 * goes over the JSON twice: ReadObject builds objects and components, then ReadFields fills in
 * fields and references, matching components and children by position. With and ForEachIn add the
 * place to an error on its way out. Stored actions are kept as text such as "cabin/Door.Open",
 * tied to a component when read and called by StoredActions::Run.
 */
#include "engine/scene/Template.h"

#include <cassert>

#include <nlohmann/json.hpp>

#include "engine/files/Files.h"
#include "engine/log/Log.h"
#include "engine/scene/Scene.h"

namespace {
Double3 ReadVector(const Json& json) {
    Double3 v;
    double* to[] = {&v.x, &v.y, &v.z};
    if (json::Size(json) != 3) throw JsonError("three numbers are wanted");
    for (int i = 0; i < 3; ++i) *to[i] = json::ReadNumber(json::At(json, i));
    return v;
}

// A missing name leaves the default untouched. Errors gather their place from the inside out: a
// bad layer in the second child passes "layer", then "[1]", then "children".
template <class F> void With(const Json& json, const std::string& name, F use) {
    const Json* value = json::Find(json, name);
    if (!value) return;
    try {
        use(*value);
    } catch (const JsonError& error) { throw error.Within(name); }
}

template <class F> void ForEachIn(const Json& list, F use) {
    for (std::size_t i = 0; i < json::Size(list); ++i) {
        try {
            use(json::At(list, i), int(i));
        } catch (const JsonError& error) { throw error.Within("[" + std::to_string(i) + "]"); }
    }
}

// Paths in references start at the root of the template, and the empty path is the root itself.
class InTemplate final : public RefFinder {
public:
    explicit InTemplate(SceneObject& root) : root(root) {}
    SceneObject* FindObject(const std::string& path) override {
        if (SceneObject* found = root.FindPath(path)) return found;
        throw JsonError("there is no \"" + path + "\" in the template");
    }

private:
    SceneObject& root;
};

std::map<std::string, Template::Addition>& Additions() {
    static std::map<std::string, Template::Addition> additions;
    return additions;
}

void ReadObject(const Json& json, SceneObject& object) {
    With(json, "name", [&](const Json& value) { object.name = json::ReadText(value); });
    With(json, "layer", [&](const Json& value) {
        object.layer = Layer::Find(json::ReadText(value));
        // The layer is -1 at this point, but the error makes Read destroy the whole tree.
        if (object.layer < 0) throw JsonError("there is no layer \"" + json::ReadText(value) + "\"");
    });
    With(json, "active", [&](const Json& value) { object.SetActive(json::ReadBool(value)); });
    With(json, "position", [&](const Json& value) { object.transform.SetLocalPosition(ReadVector(value)); });
    With(json, "rotation", [&](const Json& value) { object.transform.SetLocalRotation(FromEuler(ReadVector(value))); });
    With(json, "scale", [&](const Json& value) { object.transform.SetLocalScale(ReadVector(value)); });
    With(json, "components", [&](const Json& list) {
        ForEachIn(list, [&](const Json& component, int) {
            const Json* name = json::Find(component, "type");
            if (!name) throw JsonError("a component needs a \"type\"");
            const ComponentType* type = ComponentType::Find(json::ReadText(*name));
            if (!type) throw JsonError("there is no component \"" + json::ReadText(*name) + "\"");
            // The store is asleep, so no object in it becomes active and OnCreated waits for a
            // copy.
            object.Add(*type);
        });
    });
    With(json, "children", [&](const Json& list) {
        ForEachIn(list, [&](const Json& child, int) { ReadObject(child, object.AddChild("")); });
    });
    // Comes last, so that components or children appended here stand behind those from the JSON
    // and the positions ReadFields counts on still hold.
    for (const auto& [key, add] : Additions())
        With(json, key, [&](const Json& value) { add(json::ReadText(value), object); });
}

// After the whole tree stands, so that references can point anywhere in it.
void ReadFields(const Json& json, SceneObject& object, RefFinder& finder) {
    With(json, "components", [&](const Json& list) {
        std::size_t next = 0;
        ForEachIn(list, [&](const Json& from, int) {
            // ReadObject added one component for each entry, in the same order, so the entry's
            // position finds it.
            Component& component = *object.components()[next++];
            With(from, "enabled", [&](const Json& value) { component.SetEnabled(json::ReadBool(value)); });
            if (const FieldList* fields = component.type().fields) fields->Read(from, &component, &finder);
        });
    });
    With(json, "children", [&](const Json& list) {
        ForEachIn(list, [&](const Json& child, int i) { ReadFields(child, object.child(i), finder); });
    });
}
}

Scene& Template::Store() {
    static Ref<Scene> store;
    if (!store) {
        static std::unique_ptr<Scene> scene;
        scene = std::make_unique<Scene>("Templates");
        // Set before anything is added, since Attach and UpdateActive ask for it. The scene is
        // held here and not in the list of Scenes, so searches through loaded scenes don't meet
        // templates.
        scene->asleep = true;
        store = *scene;
    }
    return *store;
}

bool Template::Extend(std::string key, Addition add) {
    // The first addition under a key stays; a second one is refused with false.
    return Additions().emplace(std::move(key), std::move(add)).second;
}

SceneObject& Template::Read(const Json& json) {
    SceneObject& root = Store().Add("");
    try {
        ReadObject(json, root);
        InTemplate finder(root);
        ReadFields(json, root, finder);
    } catch (...) {
        // The root has been in the store from the start, so a half-read tree must be taken out
        // again.
        root.DestroyNow();
        throw;
    }
    return root;
}

SceneObject& Template::Load(const std::filesystem::path& file) {
    const std::string text = Files::ReadText(file);
    try {
        // Only errors in the JSON get the file's name added; others pass through as they are.
        return Read(ParseJson(text));
    } catch (const JsonError& error) { throw std::runtime_error(file.string() + ": " + error.what()); }
}

std::vector<SceneObject*> Template::LoadFolder(const std::filesystem::path& folder) {
    std::vector<std::filesystem::path> files;
    if (std::filesystem::exists(folder))
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
            if (entry.path().extension() == ".json") files.push_back(entry.path());
    // By file name first, then by whole path, which makes the order independent of the directory
    // walk: "b/a.json" comes before "a/b.json".
    std::sort(files.begin(), files.end(),
              [](const auto& a, const auto& b) { return std::pair(a.filename(), a) < std::pair(b.filename(), b); });
    std::vector<SceneObject*> found;
    for (const auto& file : files) {
        // A file that fails is logged and left out, so the result can be shorter than the list of
        // files.
        try {
            found.push_back(&Load(file));
        } catch (const std::exception& error) { Log::Error(error.what()); }
    }
    return found;
}

namespace {
// "cabin/Door.Open": where, which component, which operation.
struct ActionName {
    std::string path, type, operation;
    explicit ActionName(const std::string& name) {
        // In "cabin/Door.Open" the slash is at 5 and the dot at 10: the type starts at 6 and is 4
        // long, and the operation starts at 11. Without a slash the path is empty and means the
        // root.
        const std::size_t dot = name.rfind('.'), slash = name.rfind('/');
        if (dot == std::string::npos) throw JsonError("\"" + name + "\" lacks an operation, as in \"Door.Open\"");
        const std::size_t start = slash == std::string::npos ? 0 : slash + 1;
        path = name.substr(0, start ? slash : 0);
        type = name.substr(start, dot - start);
        operation = name.substr(dot + 1);
    }
};

const Operation* FindOperation(const ComponentType& type, const std::string& name) {
    for (const Operation& one : type.operations)
        if (one.name == name) return &one;
    return nullptr;
}
}

bool FieldForm<StoredActions>::Write(const StoredActions& value, Json& json) {
    json::MakeArray(json);
    // Only the text is stored; reading finds the target again.
    for (const auto& action : value.actions) json::Write(json::Append(json), action.name);
    return true;
}

void FieldForm<StoredActions>::Read(const Json& json, StoredActions& value, RefFinder* finder) {
    // Filled apart from the value, so an error halfway leaves the old actions in place.
    std::vector<StoredActions::Action> read;
    ForEachIn(json, [&](const Json& text, int) {
        const ActionName name(json::ReadText(text));
        read.push_back({json::ReadText(text), name.operation, nullptr});
        // Without a finder an action keeps its text but has no target, and Run passes over it.
        const SceneObject* object = finder ? finder->FindObject(name.path) : nullptr;
        if (!object) return;
        // Compares the exact type name; among several components of one type the last is taken.
        for (const auto& component : object->components())
            if (component->type().name == name.type) read.back().target = *component;
        const Ref<Component>& target = read.back().target;
        if (!target || !FindOperation(target->type(), name.operation))
            throw JsonError("there is no \"" + read.back().name + "\" in the template");
    });
    value.actions = std::move(read);
}

void FieldForm<StoredActions>::VisitRefs(StoredActions& value, RefVisitor& visitor) {
    // Lets a copied object's actions work on the copy's components rather than on those of the
    // template.
    for (auto& action : value.actions) FieldForm<Ref<Component>>::VisitRefs(action.target, visitor);
}

void StoredActions::Run(void* about, [[maybe_unused]] const std::type_info* type) const {
    // Runs from a copy, because an operation may change this list or destroy its holder.
    const auto snapshot = actions;
    for (const Action& action : snapshot) {
        if (!action.target) continue;
        const Operation* operation = FindOperation(action.target->type(), action.operation);
        // An operation without an argument accepts any call. One with an argument needs exactly
        // its type, since `about` is a bare pointer that says nothing of what it points to.
        assert(operation && (!operation->takes || (type && *type == *operation->takes)));
        try {
            // An error is logged under the action's name, and the remaining actions still run.
            operation->call(*action.target, about);
        } catch (const std::exception& error) { Log::Exception(error, action.name); }
    }
}
