// The only road by which rockets come into being, split, join and end. First form.
#pragma once

class Rocket;
enum class DestroyReason : int;

class RocketAssembly {
public:
    static void DestroyRocket(Rocket& rocket, DestroyReason reason);
};
