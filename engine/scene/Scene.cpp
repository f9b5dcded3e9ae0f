/*
 * Takes scenes from a registered build function to the sweep that removes them. Build fills a new
 * scene and Load then raises onLoaded; a background load reaches the same Load through repeated
 * calls of AdvanceLoads and is closed by FinishLoads. Unload only marks at first, and the scene
 * itself leaves in a callback at the next sweep. The builders, the loaded scenes, the pending
 * loads and the active scene are state shared by all these steps.
 */
#include "engine/scene/Scene.h"

#include <map>

#include "engine/log/Log.h"
#include "engine/scene/Callbacks.h"

Event<Scene&> Scenes::onLoaded;

namespace {
std::map<std::string, std::function<void(Scene&)>, std::less<>>& Builders() {
    static std::map<std::string, std::function<void(Scene&)>, std::less<>> builders;
    return builders;
}
std::vector<std::unique_ptr<Scene>> loadedScenes;
std::vector<std::shared_ptr<SceneLoad>> loads;
Ref<Scene> active;
}

Scene::~Scene() = default;

SceneObject& Scene::Add(std::string objectName) {
    return SceneObject::Adopt(std::make_unique<SceneObject>(std::move(objectName), *this), nullptr, *this);
}

std::vector<SceneObject*> Scene::roots() const {
    std::vector<SceneObject*> list;
    for (const auto& root : below) list.push_back(root.get());
    return list;
}

SceneObject* Scene::FindRoot(std::string_view wanted) const {
    for (const auto& root : below)
        if (root->name == wanted) return root.get();
    return nullptr;
}

// An object's whole subtree comes before its next sibling: with roots a and b, where a has a child
// b, this finds the child and FindRoot the root.
SceneObject* Scene::Find(std::string_view wanted) const {
    const std::function<SceneObject*(const std::vector<std::unique_ptr<SceneObject>>&)> search =
        [&](const auto& list) -> SceneObject* {
        for (const auto& object : list) {
            if (object->name == wanted) return object.get();
            if (SceneObject* found = search(object->below)) return found;
        }
        return nullptr;
    };
    return search(below);
}

void Scenes::Register(std::string name, std::function<void(Scene&)> build) {
    Builders()[std::move(name)] = std::move(build);
}
bool Scenes::IsKnown(std::string_view name) { return Builders().find(name) != Builders().end(); }

Scene& Scenes::New(std::string name) {
    loadedScenes.push_back(std::make_unique<Scene>(std::move(name)));
    Scene& scene = *loadedScenes.back();
    // A Ref to an ended scene counts as none too, so a new scene also replaces an active one that
    // is gone.
    if (!active) active = scene;
    return scene;
}

Scene& Scenes::Build(std::string_view name) {
    const auto builder = Builders().find(name);
    if (builder == Builders().end()) throw std::runtime_error("there is no scene \"" + std::string(name) + "\"");
    Scene& scene = New(std::string(name));
    try {
        builder->second(scene);
    } catch (...) {
        // The half-built scene stays in the list until the next sweep.
        Unload(scene);
        throw;
    }
    return scene;
}

Scene& Scenes::Load(std::string_view name) {
    Scene& scene = Build(name);
    onLoaded(scene);
    return scene;
}

std::shared_ptr<SceneLoad> Scenes::LoadInBackground(std::string name) {
    if (!IsKnown(name)) throw std::runtime_error("there is no scene \"" + name + "\"");
    loads.push_back(std::make_shared<SceneLoad>());
    loads.back()->name = std::move(name);
    return loads.back();
}

void Scenes::AdvanceLoads() {
    // Walks a copy, since builders and listeners may start further loads and a failure erases from
    // the list.
    const auto current = loads;
    for (const auto& load : current) {
        if (load->loaded) continue;
        // Hence a load needs two calls at least: the first brings it to 0.9, a later one builds.
        if (load->done < 0.9) {
            load->done = 0.9;  // scenes are code: there is nothing to read beforehand
            continue;
        }
        if (!load->allowActivation) continue;
        try {
            load->loaded = Load(load->name);
        } catch (const std::exception& error) {
            Log::Exception(error, "scene " + load->name);
            load->error = error.what();
            std::erase(loads, load);
        }
    }
}

void Scenes::FinishLoads() {
    std::erase_if(loads, [](const auto& load) {
        if (load->loaded) load->done = 1;
        return load->done >= 1;
    });
}

void Scenes::Unload(Scene& scene, std::function<void()> whenDone) {
    for (SceneObject* root : scene.roots()) root->Destroy();
    // After a second Unload of the same scene the Ref is none here, and only whenDone runs.
    Sweep::AtNext([gone = Ref(scene), whenDone = std::move(whenDone)] {
        if (gone) {
            for (SceneObject* root : gone->roots()) root->DestroyNow();  // what came after the marks
            // Looked up after the roots are destroyed, as their callbacks may add scenes and move
            // the list.
            const auto place = std::find_if(loadedScenes.begin(), loadedScenes.end(),
                                            [&](const auto& one) { return one.get() == gone.get(); });
            // From here a Ref to this scene is none, which lets the check of active below notice
            // the loss.
            gone->EndLife();
            Sweep::Bury(std::move(*place));
            loadedScenes.erase(place);
            if (!active && !loadedScenes.empty()) active = *loadedScenes.back();
        }
        if (whenDone) whenDone();
    });
}

void Scenes::Clear() {
    loads.clear();
    while (!loadedScenes.empty()) {
        Unload(*loadedScenes.back());
        Sweep::Run();
    }
    Sweep::Run();
}

Scene& Scenes::Active() {
    if (!active) New("Scene");
    return *active;
}
void Scenes::SetActive(Scene& scene) { active = scene; }
const std::vector<std::unique_ptr<Scene>>& Scenes::All() { return loadedScenes; }
Scene* Scenes::Find(std::string_view name) {
    for (const auto& scene : loadedScenes)
        if (scene->name == name) return scene.get();
    return nullptr;
}
