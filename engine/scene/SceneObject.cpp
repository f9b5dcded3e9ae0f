/*
 * Keeps the tree of scene objects and leads their components through created, enabled, disabled
 * and destroyed. A parent owns its children and a scene its roots; Siblings picks the right list.
 * Adopt and SetParent put an object in place first and end in UpdateActive, which passes a change
 * of state down through Wake and SetRunning. Copies are finished outside the tree before Adopt
 * lets them in. Destroy marks and waits for the sweep, while DestroyNow disables, ends and takes
 * out at once.
 */
#include "engine/scene/SceneObject.h"

#include "engine/log/Log.h"
#include "engine/scene/Callbacks.h"
#include "engine/scene/Scene.h"

namespace {
// An error in one component's callback must not cost the others theirs.
template <class F> void Guarded(const Component& component, F call) {
    // Catches std::exception only; anything else thrown goes on to the caller.
    try {
        call();
    } catch (const std::exception& error) { Log::Exception(error, component.type().name); }
}

// Turns references to copied things towards their copies. What leads out of the copied tree has no
// entry in the map and stays as it is.
class CopiedRefs final : public RefVisitor {
public:
    explicit CopiedRefs(const std::unordered_map<const Object*, Object*>& copies) : copies(copies) {}
    void Visit(RefSlot& slot) override {
        const auto copy = copies.find(slot.Get());
        if (copy != copies.end()) slot.Set(copy->second);
    }

private:
    const std::unordered_map<const Object*, Object*>& copies;
};
}

SceneObject::SceneObject(std::string name, Scene& scene) : name(std::move(name)), home(&scene) {}
SceneObject::~SceneObject() = default;

// Being active

void SceneObject::SetActive(bool on) {
    if (ownActive == on) return;
    ownActive = on;
    UpdateActive();
}

void SceneObject::UpdateActive() {
    // A child keeps its own switch while its parent is off, so switching the parent on again
    // brings back just the children that were on themselves.
    const bool now = ownActive && !home->asleep && (above ? above->active : true);
    if (now == active) return;
    // Set before the walk, because Wake and the children's UpdateActive read it.
    active = now;
    // Walk by index: callbacks may add components and children, which then wake by themselves.
    for (std::size_t i = 0, count = parts.size(); i < count && i < parts.size() && active == now; ++i) Wake(*parts[i]);
    // If a callback switches the object back, the nested call has already walked everything, so
    // this walk stops.
    for (std::size_t i = 0; i < below.size() && active == now; ++i) below[i]->UpdateActive();
}

// OnCreated comes once, when the object is first active, and before the first OnEnabled. The state
// is read again afterwards: a component whose object was switched off during OnCreated gets no
// OnEnabled.
void SceneObject::Wake(Component& component) {
    if (active && !component.created) {
        component.created = true;
        Guarded(component, [&] { component.OnCreated(); });
    }
    if (component.created) SetRunning(component, active && component.enabled);
}

void SceneObject::SetRunning(Component& component, bool on) {
    if (component.running == on) return;
    // Changed before the callback, so that a nested call with the same state returns at once.
    component.running = on;
    Guarded(component, [&] { on ? component.OnEnabled() : component.OnDisabled(); });
}

// Family

std::vector<std::unique_ptr<SceneObject>>& SceneObject::Siblings() const { return above ? above->below : home->below; }

std::vector<SceneObject*> SceneObject::children() const {
    std::vector<SceneObject*> list;
    for (const auto& child : below) list.push_back(child.get());
    return list;
}

SceneObject* SceneObject::FindChild(std::string_view wanted) const {
    for (const auto& child : below)
        if (child->name == wanted) return child.get();
    return nullptr;
}

SceneObject* SceneObject::FindPath(std::string_view path) const {
    const SceneObject* at = this;
    while (at && !path.empty()) {
        // For "door/handle" the first round takes "door" and leaves "handle"; the second finds no
        // slash, takes the rest and empties the path. A name that isn't found makes `at` null and
        // ends the loop.
        const auto end = path.find('/');
        at = at->FindChild(path.substr(0, end));
        path = end == std::string_view::npos ? "" : path.substr(end + 1);
    }
    return const_cast<SceneObject*>(at);
}

SceneObject& SceneObject::Adopt(std::unique_ptr<SceneObject> made, SceneObject* parent, Scene& scene) {
    SceneObject& object = *made;
    // Comes before Siblings, which chooses the list by it.
    object.above = parent;
    object.Siblings().push_back(std::move(made));
    ++scene.treeVersion;
    if (object.home != &scene) object.MoveTo(scene);
    object.transform.Changed(Transform::News::Everything);
    object.TellParentChanged(Keep::LocalPose);
    // Last, so that created callbacks find the object in its place. Components that arrive with a
    // copy hear of their parent before they are created.
    object.UpdateActive();
    return object;
}

SceneObject& SceneObject::AddChild(std::string childName) {
    return Adopt(std::make_unique<SceneObject>(std::move(childName), *home), this, *home);
}

int SceneObject::siblingIndex() const {
    const auto& siblings = Siblings();
    return int(std::find_if(siblings.begin(), siblings.end(), [&](const auto& one) { return one.get() == this; }) -
               siblings.begin());
}

void SceneObject::SetSiblingIndex(int index) {
    auto& siblings = Siblings();
    const int from = siblingIndex(), to = std::clamp(index, 0, int(siblings.size()) - 1);
    // In a, b, c, d, moving b from 1 to 3 gives a, c, d, b; moving d from 3 to 1 gives a, d, b, c.
    // The others keep their order.
    if (from < to) std::rotate(siblings.begin() + from, siblings.begin() + from + 1, siblings.begin() + to + 1);
    else std::rotate(siblings.begin() + to, siblings.begin() + from, siblings.begin() + from + 1);
    ++home->treeVersion;
}

bool SceneObject::IsBelow(const SceneObject& other) const {
    for (const SceneObject* at = this; at; at = at->above)
        if (at == &other) return true;
    return false;
}

// Must run while `above` and `home` still name the old place, since the list to take from follows
// from them.
std::unique_ptr<SceneObject> SceneObject::TakeOut() {
    auto& siblings = Siblings();
    const auto place = siblings.begin() + siblingIndex();
    auto taken = std::move(*place);
    siblings.erase(place);
    ++home->treeVersion;
    return taken;
}

void SceneObject::MoveTo(Scene& scene) {
    home = &scene;
    for (const auto& child : below) child->MoveTo(scene);
}

void SceneObject::SetParent(SceneObject* parent, Keep keep) {
    if (parent == above) return;
    // Asked before anything changes, so a refusal leaves the tree as it was. IsBelow counts the
    // object itself, so it can't become its own parent either.
    if (parent && parent->IsBelow(*this)) throw std::logic_error("\"" + name + "\" can't go below itself");
    // Read under the old parents; once the object has moved, the same call would answer for the
    // new ones.
    const Matrix4 world = transform.localToWorld();
    const std::uint32_t version = transform.version();
    auto self = TakeOut();
    Scene& scene = parent ? *parent->home : *home;
    above = parent;
    Siblings().push_back(std::move(self));
    if (home != &scene) MoveTo(scene);
    // TakeOut has counted the change in the old scene; by now `home` may be another one, which
    // needs its own.
    ++home->treeVersion;
    // If the version was 12 and reads 5 under the new parent, 7 is added.
    transform.changes += version - transform.version();  // it goes on rising, whatever the new parents have counted
    if (transform.heard) Transform::MarkHeard(parent);
    if (keep == Keep::WorldPose) transform.SetFromWorld(world);
    else transform.Changed(Transform::News::Everything);
    TellParentChanged(keep);
    UpdateActive();
}

void SceneObject::TellParentChanged(Keep keep) {
    for (std::size_t i = 0; i < parts.size(); ++i) Guarded(*parts[i], [&] { parts[i]->OnParentChanged(keep); });
}

// Components

Component& SceneObject::Attach(const ComponentType& type) {
    if (!type.make) throw std::logic_error(type.name + " is only a base class");
    parts.push_back(type.make());
    Component& made = *parts.back();
    made.owner = this;
    made.kind = &type;
    if (!home->asleep) Callbacks::Add(made);
    return made;
}

Component& SceneObject::Add(const ComponentType& type) {
    Component& made = Attach(type);
    Wake(made);
    return made;
}

// Copies

SceneObject& SceneObject::Copy(SceneObject* parent) const {
    // Without a parent the copy goes to the active scene, not to that of the original, which may
    // be the sleeping one that holds templates.
    return parent ? CopyTo(parent, *parent->home) : CopyTo(nullptr, Scenes::Active());
}
SceneObject& SceneObject::Copy(Scene& scene) const { return CopyTo(nullptr, scene); }

SceneObject& SceneObject::CopyTo(SceneObject* parent, Scene& scene) const {
    auto copy = std::make_unique<SceneObject>(name, scene);
    std::unordered_map<const Object*, Object*> copies;
    CopyInto(*copy, copies);
    CopiedRefs visitor(copies);
    // Done when all copies exist, as a reference may point to a part of the tree that is copied
    // later than its holder.
    for (const auto& [from, to] : copies)
        if (auto* component = dynamic_cast<Component*>(to); component && component->kind->fields)
            component->kind->fields->VisitRefs(component, visitor);
    return Adopt(std::move(copy), parent, scene);
}

void SceneObject::CopyInto(SceneObject& copy, std::unordered_map<const Object*, Object*>& copies) const {
    copies[this] = &copy;
    copy.layer = layer;
    // Just the switch is copied. `active` stays false until Adopt, whose UpdateActive then sees a
    // change and wakes the components.
    copy.ownActive = ownActive;
    copy.transform.localPlace = transform.localPlace;
    copy.transform.localTurn = transform.localTurn;
    copy.transform.localSize = transform.localSize;
    copy.parts.reserve(parts.size());
    for (const auto& part : parts) {
        // What is already marked for destruction is left out, and so are marked children below.
        if (part->marked) continue;
        Component& made = copy.Attach(*part->kind);
        made.enabled = part->enabled;
        if (part->kind->fields) part->kind->fields->Copy(part.get(), &made);
        copies[part.get()] = &made;
    }
    for (const auto& child : below) {
        if (child->marked) continue;
        copy.below.push_back(std::make_unique<SceneObject>(child->name, *copy.home));
        // Linked by hand instead of through Adopt, which would wake components before their
        // references are turned.
        copy.below.back()->above = &copy;
        child->CopyInto(*copy.below.back(), copies);
    }
}

// The end

void SceneObject::Destroy() {
    if (marked) return;
    Mark();
    // Holds a Ref, because the object may be destroyed by DestroyNow before the sweep comes.
    Sweep::AtNext([self = Ref(this)] {
        if (self) self->DestroyNow();
    });
}

void SceneObject::Mark() {
    marked = true;
    for (const auto& part : parts) part->marked = true;
    for (const auto& child : below) child->Mark();
}

void SceneObject::DestroyNow() {
    // Marks once more, for what was added since Destroy.
    Mark();
    if (active) {
        ownActive = false;
        UpdateActive();  // everything gets its "disabled" first
    }
    // Ends the tree while it is still in place, so destroyed callbacks can ask for parent and
    // scene.
    EndTree();
    Sweep::Bury(TakeOut());
}

// Components end before the children, and the object itself last: a child's OnDestroyed can still
// reach this object through a Ref, but no longer its components. A component that was never
// created gets no OnDestroyed.
void SceneObject::EndTree() {
    for (std::size_t i = 0; i < parts.size(); ++i) {
        Component& part = *parts[i];
        if (part.created) Guarded(part, [&] { part.OnDestroyed(); });
        Callbacks::Remove(part);
        part.EndLife();
    }
    for (std::size_t i = 0; i < below.size(); ++i) below[i]->EndTree();
    EndLife();
}

void SceneObject::End(Component& component) {
    component.marked = true;
    SetRunning(component, false);
    if (component.created) Guarded(component, [&] { component.OnDestroyed(); });
    Callbacks::Remove(component);
    component.EndLife();
    // Searched only after the callbacks, which may add or remove components and shift the list.
    const auto place =
        std::find_if(parts.begin(), parts.end(), [&](const auto& part) { return part.get() == &component; });
    if (place == parts.end()) return;
    Sweep::Bury(std::move(*place));
    parts.erase(place);
}
