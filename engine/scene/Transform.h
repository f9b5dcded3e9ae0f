// Where an object is, how it is turned and how large: against its parent and in the world.
// Everything is kept and composed in double precision. Scale may be negative: a true mirror image.
#pragma once

#include "engine/math/Rotation.h"

class SceneObject;

// Hears at once of every move, turn or rescale of a transform or one above it.
// Moves come in thousands: take note, act later.
class MoveListener {
public:
    virtual void OnMoved() = 0;

protected:
    // Who speaks for all below hears for them when they are moved along. New sizes and parents they all hear of.
    explicit MoveListener(bool speaksForAllBelow = false) : speaksForAllBelow(speaksForAllBelow) {}
    ~MoveListener() = default;

private:
    friend class Transform;
    const bool speaksForAllBelow;
    MoveListener* next = nullptr;
};

class Transform {
public:
    explicit Transform(SceneObject& object) : object(object) {}
    Transform(const Transform&) = delete;

    SceneObject& object;

    // Against the parent
    const Double3& localPosition() const { return localPlace; }
    const Rotation& localRotation() const { return localTurn; }
    const Double3& localScale() const { return localSize; }
    void SetLocalPosition(const Double3& position);
    void SetLocalRotation(const Rotation& rotation);
    void SetLocalScale(const Double3& scale);
    void SetLocalPose(const Double3& position, const Rotation& rotation);

    // In the world
    Double3 position() const;
    Rotation rotation() const;
    Double3 scale() const;  // along each own axis; exact while no parent is both turned and stretched
    void SetPosition(const Double3& position);
    void SetRotation(const Rotation& rotation);
    void SetPose(const Double3& position, const Rotation& rotation);
    Double3 right() const { return rotation() * Double3::right; }
    Double3 up() const { return rotation() * Double3::up; }
    Double3 forward() const { return rotation() * Double3::forward; }
    void LookAlong(const Double3& direction, const Double3& up = Double3::up);  // a zero direction changes nothing

    // Between both. Points feel place, turn and scale; vectors turn and scale; directions only the turn.
    Double3 PointToWorld(const Double3& local) const;
    Double3 PointToLocal(const Double3& world) const;
    Double3 VectorToWorld(const Double3& local) const;
    Double3 VectorToLocal(const Double3& world) const;
    Double3 DirectionToWorld(const Double3& local) const { return rotation() * local; }
    Double3 DirectionToLocal(const Double3& world) const { return Inverse(rotation()) * world; }
    const Matrix4& localToWorld() const;
    Matrix4 worldToLocal() const;

    // Rises with every move, turn or rescale of this object or one above it: compare it to know of them.
    std::uint32_t version() const;
    void Listen(MoveListener& listener);
    void StopListening(MoveListener& listener);

private:
    friend class SceneObject;
    enum class News { Place, Everything };
    void Changed(News news);
    void Outdate();
    void Tell(News news);
    static void MarkHeard(SceneObject* from);
    void Update() const;
    void SetFromWorld(const Matrix4& world);  // a reflection ends up in z, shear is dropped

    Double3 localPlace;
    Rotation localTurn = NoRotation();
    Double3 localSize = Double3::one;

    std::uint32_t changes = 0;          // its own
    MoveListener* listeners = nullptr;  // a chain: most have none, a few have one
    bool heard = false;                 // somebody listens here or below, or once did

    // What follows from the places above. As long as nobody asks, moves have nothing to do below.
    mutable bool stale = true, askedBelow = false;
    mutable Matrix4 world{1};
    mutable Rotation worldTurn = NoRotation();
    mutable Double3 worldSigns = Double3::one;  // mirrored axes, so that rotation() stays a rotation
};
