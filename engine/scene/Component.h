// A piece of behaviour on a scene object. Override only the callbacks you need:
// the others cost nothing.
//
//   class Beacon : public Component {
//   public:
//       static const FieldList& Fields();   // what copies, templates and files carry over
//       void OnFrame() override;
//       double period = 2;                  // seconds
//   };
//   // in the .cpp:
//   DEFINE_FIELDS(Beacon, period)
//   COMPONENT(Beacon)                       // can stand in template files by this name
#pragma once

#include "engine/scene/Ref.h"

class FieldList;
class Routine;
class SceneObject;
class Transform;
enum class Keep;
struct ComponentType;
template <class> class Task;

class Component : public Object {
public:
    SceneObject& object() const { return *owner; }
    Transform& transform() const;
    const ComponentType& type() const { return *kind; }

    // Off: no step, frame and late callbacks. The object stays visible.
    bool IsEnabled() const { return enabled; }
    void SetEnabled(bool on);
    bool IsRunning() const { return running; }  // enabled, and the object is active

    void Destroy();  // at the next sweep
    void DestroyNow();

    // Runs the task at once up to its first wait; it ends with this component.
    Routine Start(Task<void> task);

    // Lower goes first, for every callback; equal ones go in order of creation.
    static constexpr int callOrder = 0;

    // Created and enabled run inside the creating call; on an inactive object at its first activation.
    virtual void OnCreated() {}
    virtual void OnEnabled() {}
    virtual void OnStart() {}        // once, right before the first of the next three
    virtual void OnPhysicsStep() {}  // every 0.02 s of scaled time, before the bodies move
    virtual void OnFrame() {}
    virtual void OnLateFrame() {}
    virtual void OnDisabled() {}
    virtual void OnDestroyed() {}

    // The object itself was hung below another one, or copied there. Also while it is inactive.
    virtual void OnParentChanged(Keep) {}

protected:
    Component() = default;

private:
    friend class SceneObject;
    friend class Callbacks;
    SceneObject* owner = nullptr;
    const ComponentType* kind = nullptr;
    bool enabled = true, running = false, created = false, started = false;
};
