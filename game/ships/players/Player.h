// Anything the player can be, find or select in the flight world: a rocket, an astronaut, a flag.
#pragma once

#include "game/ships/players/PlayerInputs.h"
#include "game/space/planning/Craft.h"
#include "game/space/world/WorldLocation.h"
#include "game/tools/core/Obs.h"

class ObjectPhysics;
class RigidBody;

enum class PlayerType { Rocket, Astronaut, Flag, Debri };
enum class Crew { Dies, GoesHome };  // those aboard of a rocket that ends, or an astronaut himself

class Player : public Component, public Craft {
public:
    virtual PlayerType Kind() const = 0;
    virtual void Leave(Crew crew) = 0;  // the world, for good
    virtual void StayBehind();          // nobody flies it from now on

    Bool_Local hasControl;
    Ref<WorldLocation> location;
    Ref<ObjectPhysics> physics;  // none on flags
    Ref<PlayerInputs> inputs;
    bool hasSplashedIntoWater = false;  // the splash is heard once

    virtual void SetCustomName(const std::string& name) = 0;
    virtual SceneObject* GetControlTransform() const = 0;  // forward is its y axis
    virtual bool IsLoaded() const = 0;
    virtual RigidBody* Rigidbody() const { return nullptr; }

    bool IsPlayer() const;           // the one that is flown
    bool IsAtRest() const override;  // who is slow at the top of a leap isn't
    // At rest on the home planet. `requireFlown`: a rocket that never left the pad doesn't count.
    bool IsRecoverable(bool requireFlown) const;
    virtual bool HasFlown() const { return true; }
    virtual bool IsAlive() const { return true; }

    Location GetLocation() const override { return location->Value(); }
    void OnDestroyed() override;
};
