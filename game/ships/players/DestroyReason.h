// Why a part, or a whole rocket, is no more.
#pragma once

enum class DestroyReason : int {
    TerrainCollision,
    OceanCollision,
    RocketCollision,
    Overheat,
    Intentional,
    AstronautDied,
};
