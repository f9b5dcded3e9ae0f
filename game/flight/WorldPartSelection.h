// The part that the player picked in flight. First form: it takes all calls.
#pragma once

class Part;

class WorldPartSelection {
public:
    static void ProcessClicking() {}              // every frame: a tap picks a part, or lets go of it
    static void UpdateSelectedPartOwnership() {}  // lets go of a part that the player's rocket lost
    static void ToggleSelectedPart(Part&, bool) {}
};
