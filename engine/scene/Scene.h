// A scene is a set of root objects that come and go together. Several can be loaded at once;
// new root objects without a scene of their own belong to the active one.
#pragma once

#include <cassert>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Event.h"
#include "engine/scene/SceneObject.h"

class Scene : public Object {
public:
    explicit Scene(std::string name) : name(std::move(name)) {}
    ~Scene() override;

    const std::string name;
    SceneObject& Add(std::string name);
    int rootCount() const { return int(below.size()); }
    SceneObject& root(int index) const {
        assert(index >= 0 && index < rootCount());
        return *below[index];
    }
    std::vector<SceneObject*> roots() const;
    SceneObject* FindRoot(std::string_view name) const;
    SceneObject* Find(std::string_view name) const;  // anywhere, depth first

    std::uint64_t treeVersion = 0;  // rises when objects are moved, reordered or taken out

private:
    friend class SceneObject;
    friend class Scenes;
    friend class Template;
    std::vector<std::unique_ptr<SceneObject>> below;
    bool asleep = false;  // holds templates: nothing in it gets callbacks
};

// A scene on its way in. Progress stops at 0.9 until activation is allowed,
// and is 1 when every start in the scene has run.
class SceneLoad {
public:
    double progress() const { return done; }
    bool IsDone() const { return done >= 1; }
    const std::string& problem() const { return error; }  // why it will never be done; empty while all is well
    Scene* scene() const { return loaded.get(); }
    bool allowActivation = true;

private:
    friend class Scenes;
    std::string name, error;
    double done = 0;
    Ref<Scene> loaded;
};

class Scenes {
public:
    // Scenes are built in code: a name and what fills it.
    static void Register(std::string name, std::function<void(Scene&)> build);
    static bool IsKnown(std::string_view name);

    static Scene& Load(std::string_view name);  // at once, beside the others
    static std::shared_ptr<SceneLoad> LoadInBackground(std::string name);
    static Scene& New(std::string name);                                    // empty
    static void Unload(Scene& scene, std::function<void()> whenDone = {});  // at the next sweep
    static void Clear();                                                    // all, at once: the program's end

    static Scene& Active();
    static void SetActive(Scene& scene);
    static const std::vector<std::unique_ptr<Scene>>& All();  // in the order they were loaded
    static Scene* Find(std::string_view name);
    static Event<Scene&> onLoaded;  // after every "created" of the scene, before any start

    // Every T in all loaded scenes, by scene, root and depth.
    template <class T> static std::vector<T*> FindAll(bool inactiveToo = false) {
        std::vector<T*> found;
        for (const auto& scene : All())
            for (const auto& root : scene->below)
                root->ForEachBelow<T>([&](T& one) { found.push_back(&one); }, inactiveToo);
        return found;
    }

private:
    friend class Frame;
    static Scene& Build(std::string_view name);
    static void AdvanceLoads();  // once a frame
    static void FinishLoads();   // after the frame's starts
};
