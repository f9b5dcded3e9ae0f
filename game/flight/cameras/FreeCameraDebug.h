// The developer's camera, free of any vessel. First form: it stays away.
#pragma once

struct FreeCameraDebug {
    static void Debug_Inputs() {}   // every frame, before the world moves
    static void ResetViewMode() {}  // back to the vessel
};
