// Nothing is sent unless an address is set and the player said yes. Every request of the game passes here.
// Both are kept in Online.json in the settings folder; docs/online.md tells who runs a server what it answers.
#pragma once

#include "engine/fields/Fields.h"
#include "engine/http/Http.h"

class Scene;

struct OnlineChoices {
    std::string address;   // of the server; none: the game never asks anything
    bool allowed = false;  // news, by the player's word
    bool events = false;   // being counted: only the player's own hand sets it
    FIELDS(OnlineChoices, address, allowed, events)
};

class Online {
public:
    static void Start();              // reads the choices; then the services below begin
    static void AddTo(Scene& scene);  // what lasts for the whole run

    static bool IsAvailable() { return !choices.address.empty(); }
    static bool IsAllowed() { return IsAvailable() && choices.allowed; }
    static void Allow();

    static std::string Address();  // without a "/" at the end
    // What may not be sent fails without a problem to report.
    static Task<HttpAnswer> Get(std::string address);
    static Task<HttpAnswer> PostEvent(HttpForm form);

private:
    static inline OnlineChoices choices;
};
