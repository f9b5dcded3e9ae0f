// A flag that an astronaut has planted. It can be named, found and selected like everything that flies, but it stands.
#pragma once

#include "game/ships/players/Player.h"
#include "game/space/orbits/Trajectory.h"

class StaticObject;

class Flag final : public Player {
public:
    static Flag& New();  // stands nowhere yet

    Ref<StaticObject> staticObject;  // its place is the flag's

    PlayerType Kind() const override { return PlayerType::Flag; }
    void Leave(Crew crew) override;
    std::string CustomName() const override { return customName; }
    void SetCustomName(const std::string& name) override { customName = name; }
    std::string DisplayName() const override;
    SceneObject* GetControlTransform() const override;
    bool IsLoaded() const override;
    const Trajectory& GetTrajectory() override;

    void OnEnabled() override;
    void OnDisabled() override;

private:
    std::string customName;
    Trajectory standing;
};
