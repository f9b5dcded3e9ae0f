// What ObjectPhysics moves: a rocket or an astronaut. Scene coordinates; degrees in [0, 360), radians a second.
#pragma once

#include "engine/math/Double3.h"

class SceneObject;

class IPhysicsObject {
public:
    virtual bool PhysicsMode() const = 0;  // moved by forces, not by code
    virtual void SetPhysicsMode(bool on) = 0;
    virtual void SetLoaded(bool loaded) = 0;
    virtual SceneObject& HolderObject() const = 0;  // active while loaded

    virtual Double3 Position() const = 0;  // of the centre of mass
    virtual Double3 Rotation() const = 0;
    virtual Double3 Velocity() const = 0;
    virtual Double3 AngularVelocity() const = 0;
    virtual void SetPosition(const Double3& position) = 0;
    virtual void SetRotation(const Double3& rotation) = 0;
    virtual void SetVelocity(const Double3& velocity) = 0;
    virtual void SetAngularVelocity(const Double3& velocity) = 0;
    virtual bool IsTouching() const = 0;    // something that holds it up or pushes it
    virtual void SetSolid(bool solid) = 0;  // else nothing can touch it

    virtual void OnEnterPhysics() = 0;
    virtual void OnPositionOffset(const Double3& shift) = 0;  // the origin moved everything by this much
    virtual void OnVelocityOffset(const Double3& change) = 0;
    virtual void DestroyFromRails() = 0;    // it has met the ground or a star there
    virtual bool IsLeftBehind() const = 0;  // nobody flies it now, but somebody may come back for it

protected:
    ~IPhysicsObject() = default;
};
