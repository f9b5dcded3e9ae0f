// A named thing in a scene: a place in space, children, and the components that make it do something.
#pragma once

#include <cassert>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/scene/ComponentType.h"
#include "engine/scene/Transform.h"

class Scene;

enum class Keep { LocalPose, WorldPose };

class SceneObject final : public Object {
public:
    SceneObject(std::string name, Scene& scene);  // use Scene::Add or AddChild
    ~SceneObject() override;

    std::string name;
    int layer = 0;  // see engine/scene/Layers.h
    Transform transform{*this};

    // Active: itself and everything above it
    bool IsActive() const { return active; }
    bool activeSelf() const { return ownActive; }
    void SetActive(bool on);

    // Family
    Scene& scene() const { return *home; }
    SceneObject* parent() const { return above; }
    int childCount() const { return int(below.size()); }
    SceneObject& child(int index) const {
        assert(index >= 0 && index < childCount());
        return *below[index];
    }
    std::vector<SceneObject*> children() const;           // a copy: safe to walk while children come and go
    SceneObject* FindChild(std::string_view name) const;  // among the direct children
    SceneObject* FindPath(std::string_view path) const;   // "door/handle"; "" is the object itself
    SceneObject& AddChild(std::string name);
    void SetParent(SceneObject* parent, Keep keep = Keep::WorldPose);  // none: a root of its scene
    int siblingIndex() const;
    void SetSiblingIndex(int index);
    bool IsBelow(const SceneObject& other) const;  // itself included

    // Components
    template <class T> T& Add() { return static_cast<T&>(Add(ComponentType::Of<T>())); }
    // `setUp` runs before "created", as for a component that comes from a template.
    template <class T, class F> T& Add(F setUp) {
        T& made = static_cast<T&>(Attach(ComponentType::Of<T>()));
        setUp(made);
        Wake(made);
        return made;
    }
    Component& Add(const ComponentType& type);
    const std::vector<std::unique_ptr<Component>>& components() const { return parts; }

    // By class or interface; null when there is none. Below: depth first, this object before its children.
    template <class T> T* Get() const;
    template <class T> T* GetBelow(bool inactiveToo = false) const;
    template <class T> T* GetAbove(bool inactiveToo = false) const;  // nearest, this object included
    template <class T> std::vector<T*> GetAll() const;
    template <class T> std::vector<T*> GetAllBelow(bool inactiveToo = false) const;
    template <class T, class F> void ForEachBelow(F visit, bool inactiveToo = false) const;

    // The same structure, values and flags; references inside the tree point into the copy.
    // Keeps its local pose.
    SceneObject& Copy(SceneObject* parent) const;
    SceneObject& Copy(Scene& scene) const;

    // With everything below it
    void Destroy();  // at the next sweep; works until then
    void DestroyNow();

private:
    friend class Component;
    friend class Scene;
    friend class Template;

    Component& Attach(const ComponentType& type);  // not yet created
    void Wake(Component& component);
    void UpdateActive();
    void TellParentChanged(Keep keep);
    void SetRunning(Component& component, bool on);
    void Mark();
    void EndTree();  // disabled and destroyed callbacks for all, then no reference leads here any more
    void End(Component& component);
    std::vector<std::unique_ptr<SceneObject>>& Siblings() const;
    std::unique_ptr<SceneObject> TakeOut();
    void MoveTo(Scene& scene);
    SceneObject& CopyTo(SceneObject* parent, Scene& scene) const;
    void CopyInto(SceneObject& copy, std::unordered_map<const Object*, Object*>& copies) const;
    static SceneObject& Adopt(std::unique_ptr<SceneObject> made, SceneObject* parent, Scene& scene);

    Scene* home;
    SceneObject* above = nullptr;
    bool ownActive = true, active = false;
    std::vector<std::unique_ptr<SceneObject>> below;
    std::vector<std::unique_ptr<Component>> parts;
};

template <class T> T* SceneObject::Get() const {
    for (const auto& part : parts)
        if (T* found = part->type().template Cast<T>(part.get())) return found;
    return nullptr;
}

template <class T> std::vector<T*> SceneObject::GetAll() const {
    std::vector<T*> found;
    for (const auto& part : parts)
        if (T* one = part->type().template Cast<T>(part.get())) found.push_back(one);
    return found;
}

template <class T> T* SceneObject::GetBelow(bool inactiveToo) const {
    if (!inactiveToo && !active) return nullptr;
    if (T* found = Get<T>()) return found;
    for (const auto& child : below)
        if (T* found = child->GetBelow<T>(inactiveToo)) return found;
    return nullptr;
}

template <class T> T* SceneObject::GetAbove(bool inactiveToo) const {
    for (const SceneObject* at = this; at; at = at->above)
        if (inactiveToo || at->active)
            if (T* found = at->Get<T>()) return found;
    return nullptr;
}

template <class T, class F> void SceneObject::ForEachBelow(F visit, bool inactiveToo) const {
    if (!inactiveToo && !active) return;
    for (const auto& part : parts)
        if (T* found = part->type().template Cast<T>(part.get())) visit(*found);
    for (const auto& child : below) child->ForEachBelow<T>(visit, inactiveToo);
}

template <class T> std::vector<T*> SceneObject::GetAllBelow(bool inactiveToo) const {
    std::vector<T*> found;
    ForEachBelow<T>([&](T& one) { found.push_back(&one); }, inactiveToo);
    return found;
}
