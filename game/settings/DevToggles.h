// Switches for developers. First form: those that are read already, at their defaults.
#pragma once

struct DevToggles {
    static inline bool skipAtmosphereLutPreRender = false;  // the sky's tables keep what they hold
    static inline bool disableAtmospheres = false;
    static inline bool disablePlanetShaders = false;  // plain ones for ground, water and clouds
    static inline bool reentry = true;  // heat and fire in thick air
};
