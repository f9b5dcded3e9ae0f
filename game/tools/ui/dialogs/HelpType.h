// Topics with a help text of their own, shown by a button beside the value.
#pragma once

enum class HelpType {
    None,
    Mass,
    ReactionWheelTorque,
    CrewCapacity,
    Thrust,
    Isp,
    FuelConsumption,
    EngineType,
    DetachForce,
    FairingSplitForce,
    ParachuteMaxDeployHeight,
    ParachuteMaxDeploySpeed,
    WheelPower,
    WheelMaxDrivingSpeed,
};
