// The roster of the open world: who there is, in which suit, and who still lives.
// First form: the roster as it was loaded; nobody takes a seat yet.
#pragma once

#include <string>

#include "engine/scene/ComponentType.h"

struct AstronautRegisterEntry;

class AstronautManager : public Component {
public:
    static inline Ref<AstronautManager> main;
    AstronautManager() { main = this; }

    const AstronautRegisterEntry* GetAstronautByName(const std::string& name) const;  // none: nobody is called so

    // Whoever takes a seat or leaves it, in the building bay or in the world
    static void AddCrew(const std::string& /*name*/) {}
    static void ReturnCrew(const std::string& /*name*/) {}
};
