/*
 * Keeps an object's place, turn and size against its parent, and works out the world values only
 * when somebody asks. A change is counted, marks the cached values here and below as stale, then
 * goes to the listeners. A question about the world runs Update, which first brings everything
 * above up to date. The world setters convert what they are given into the parent's space and
 * store it as local values.
 */
#include "engine/scene/Transform.h"

#include <utility>

#include "engine/scene/SceneObject.h"

namespace {
Double3 Signs(const Double3& v) { return {v.x < 0 ? -1.0 : 1.0, v.y < 0 ? -1.0 : 1.0, v.z < 0 ? -1.0 : 1.0}; }

// The turn as it looks in a space whose axes are mirrored by `signs`.
Rotation Mirrored(const Rotation& r, const Double3& signs) {
    // Turning about x moves y towards z, so it flips when just one of those two is mirrored. With
    // signs -1, 1, 1 a quarter turn about y goes the other way, and one about x stays.
    return {r.w, r.x * signs.y * signs.z, r.y * signs.x * signs.z, r.z * signs.x * signs.y};
}

Matrix4 Compose(const Double3& place, const Rotation& turn, const Double3& size) {
    const glm::dmat3 m = glm::mat3_cast(turn);
    return {glm::dvec4(m[0] * size.x, 0), glm::dvec4(m[1] * size.y, 0), glm::dvec4(m[2] * size.z, 0),
            glm::dvec4(ToGlm(place), 1)};
}
}

// News of changes

void Transform::Changed(News news) {
    ++changes;
    // Stale first, told second: a listener that asks for the world place inside OnMoved gets the
    // new one.
    Outdate();
    Tell(news);
}

void Transform::Outdate() {
    stale = true;
    // A fresh child has set this flag in Update, so without it all below is stale already. Of a
    // thousand moves with no question in between, only the first walks down.
    if (!std::exchange(askedBelow, false)) return;
    for (int i = 0; i < object.childCount(); ++i) object.child(i).transform.Outdate();
}

void Transform::Tell(News news) {
    if (!heard) return;
    bool spokenFor = false;
    for (MoveListener* listener = listeners; listener; listener = listener->next) {
        spokenFor |= listener->speaksForAllBelow;
        listener->OnMoved();
    }
    // Comes after the loop, so that all listeners here have heard. New sizes go on down even past
    // one who speaks for all below.
    if (spokenFor && news == News::Place) return;
    for (int i = 0; i < object.childCount(); ++i) object.child(i).transform.Tell(news);
}

std::uint32_t Transform::version() const {
    // Moves don't touch the counters below, so this climbs to the root: own 3 and parent 2 make 5,
    // then 6 once the parent moves. It may wrap round: compare for equality, not order.
    std::uint32_t sum = changes;
    for (const SceneObject* at = object.parent(); at; at = at->parent()) sum += at->transform.changes;
    return sum;
}

void Transform::Listen(MoveListener& listener) {
    // The listener itself holds the link, so it can hang in one chain at a time, and only once.
    listener.next = listeners;
    listeners = &listener;
    MarkHeard(&object);
}

void Transform::MarkHeard(SceneObject* from) {
    for (SceneObject* at = from; at && !at->transform.heard; at = at->parent()) at->transform.heard = true;
}

void Transform::StopListening(MoveListener& listener) {
    MoveListener** at = &listeners;
    while (*at && *at != &listener) at = &(*at)->next;
    if (*at) *at = listener.next;
}

void Transform::Update() const {
    if (!stale) return;
    stale = false;
    const Matrix4 local = Compose(localPlace, localTurn, localSize);
    if (const SceneObject* parent = object.parent()) {
        const Transform& above = parent->transform;
        above.Update();
        // Lets the parent's next Outdate reach this object; without it, world would stay old after
        // the parent moves.
        above.askedBelow = true;
        world = above.world * local;
        // A rotation can't hold the mirrored axes from above, so they are moved past this turn by
        // mirroring it, and gathered in worldSigns.
        worldTurn = glm::normalize(above.worldTurn * Mirrored(localTurn, above.worldSigns));
        worldSigns = Scale(above.worldSigns, Signs(localSize));
    } else {
        world = local;
        worldTurn = localTurn;
        worldSigns = Signs(localSize);
    }
}

void Transform::SetLocalPosition(const Double3& position) {
    if (localPlace == position) return;
    localPlace = position;
    Changed(News::Place);
}

void Transform::SetLocalRotation(const Rotation& rotation) {
    const Rotation turn = glm::normalize(rotation);
    if (localTurn == turn) return;
    localTurn = turn;
    Changed(News::Place);
}

void Transform::SetLocalScale(const Double3& scale) {
    if (localSize == scale) return;
    localSize = scale;
    Changed(News::Everything);
}

void Transform::SetLocalPose(const Double3& position, const Rotation& rotation) {
    localPlace = position;
    localTurn = glm::normalize(rotation);
    Changed(News::Place);
}

Double3 Transform::position() const { return FromGlm(glm::dvec3(localToWorld()[3])); }

Rotation Transform::rotation() const {
    Update();
    return worldTurn;
}

Double3 Transform::scale() const {
    const Matrix4& m = localToWorld();
    // Lengths lose the sign: a size of -2 along x measures 2, and worldSigns makes it -2 again.
    return Scale(worldSigns,
                 {glm::length(glm::dvec3(m[0])), glm::length(glm::dvec3(m[1])), glm::length(glm::dvec3(m[2]))});
}

void Transform::SetPosition(const Double3& position) {
    const SceneObject* parent = object.parent();
    SetLocalPosition(parent ? parent->transform.PointToLocal(position) : position);
}

void Transform::SetRotation(const Rotation& rotation) {
    const SceneObject* parent = object.parent();
    if (!parent) return SetLocalRotation(rotation);
    // Must come before worldSigns is read: rotation() brings the parent up to date.
    const Rotation above = parent->transform.rotation();
    // Undoes the product in Update; mirroring twice by the same signs changes nothing.
    SetLocalRotation(Mirrored(Inverse(above) * rotation, parent->transform.worldSigns));
}

void Transform::SetPose(const Double3& position, const Rotation& rotation) {
    if (!object.parent()) return SetLocalPose(position, rotation);
    SetPosition(position);
    SetRotation(rotation);
}

void Transform::LookAlong(const Double3& direction, const Double3& up) {
    if (direction.normalized() != Double3::zero) SetRotation(LookRotation(direction, up));
}

Double3 Transform::PointToWorld(const Double3& local) const {
    return FromGlm(glm::dvec3(localToWorld() * glm::dvec4(ToGlm(local), 1)));
}
Double3 Transform::PointToLocal(const Double3& point) const {
    const Matrix4& m = localToWorld();
    return FromGlm(glm::inverse(glm::dmat3(m)) * (ToGlm(point) - glm::dvec3(m[3])));  // subtract first: exact far away
}
Double3 Transform::VectorToWorld(const Double3& local) const {
    return FromGlm(glm::dmat3(localToWorld()) * ToGlm(local));
}
Double3 Transform::VectorToLocal(const Double3& vector) const {
    return FromGlm(glm::inverse(glm::dmat3(localToWorld())) * ToGlm(vector));
}

const Matrix4& Transform::localToWorld() const {
    Update();
    return world;
}
Matrix4 Transform::worldToLocal() const { return glm::inverse(localToWorld()); }

void Transform::SetFromWorld(const Matrix4& wanted) {
    const SceneObject* parent = object.parent();
    const Matrix4 local = parent ? parent->transform.worldToLocal() * wanted : wanted;
    const glm::dvec3 x(local[0]), y(local[1]), z(local[2]);
    // For a mirrored matrix z is turned round and its size made negative. Axes (-2,0,0), (0,1,0),
    // (0,0,1) give a half turn about y and the size 2, 1, -1.
    const double side = glm::determinant(glm::dmat3(local)) < 0 ? -1 : 1;
    localPlace = FromGlm(glm::dvec3(local[3]));
    localTurn = LookRotation(FromGlm(z * side), FromGlm(y));
    localSize = {glm::length(x), glm::length(y), glm::length(z) * side};
    Changed(News::Everything);
}
