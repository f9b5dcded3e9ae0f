// Fire and roar of flight through air that is too thick for its speed. First form: neither.
#pragma once

struct ReentryManager {
    static void RunReentry(bool /*mapMode*/) {}  // both every frame
    static void RunReentryAudio() {}
};
