// Keys that go down while nobody can take them, for one who will.
//
//   if (IsLoading()) return latePresses.Note();
//   latePresses.Deliver();
#pragma once

#include <cstdint>
#include <vector>

class LatePresses {
public:
    void Note();     // every frame of the wait; what goes down in the first one has led to it
    void Deliver();  // one a frame, in their order: the next goes down in this frame. A key counts once.
    void Forget() { keys.clear(); }

private:
    std::vector<int> keys;
    std::int64_t lastNoted = -1;  // frame
};
