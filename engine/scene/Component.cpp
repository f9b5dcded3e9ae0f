/*
 * Hands a component's requests on to its scene object, the sweep and the tasks.
 */
#include "engine/scene/Component.h"

#include "engine/scene/Callbacks.h"
#include "engine/scene/SceneObject.h"
#include "engine/tasks/Task.h"

Transform& Component::transform() const { return owner->transform; }

void Component::SetEnabled(bool on) {
    enabled = on;
    if (owner && created) owner->SetRunning(*this, on && owner->IsActive());
}

void Component::Destroy() {
    if (marked) return;
    marked = true;
    // A Ref, because DestroyNow may end the component before the sweep gets here.
    Sweep::AtNext([self = Ref(this)] {
        if (self) self->DestroyNow();
    });
}

void Component::DestroyNow() { owner->End(*this); }

Routine Component::Start(Task<void> task) { return Tasks::Start(std::move(task), this); }
