/*
 * Keeps one list of places in order of arrival, shared by all threads under one lock. A place
 * waits only for overlapping ones ahead of it, and leaving wakes the waiting ones to look again.
 */
#include "engine/files/PathLine.h"

#include <condition_variable>
#include <mutex>

namespace {
struct Line {
    std::mutex lock;
    std::condition_variable moved;
    std::list<std::vector<std::string>> places;
};
Line& line = *new Line;  // never destroyed: background writes may outlive main()

// The closing "/" keeps neighbours apart: "/a/b/" overlaps "/a/b/c/" but not "/a/bc/".
bool Overlap(const std::vector<std::string>& some, const std::vector<std::string>& others) {
    for (const std::string& a : some)
        for (const std::string& b : others)
            if (a.starts_with(b) || b.starts_with(a)) return true;  // all end in "/"
    return false;
}
}

PlaceInLine::PlaceInLine(std::initializer_list<std::filesystem::path> paths) {
    std::vector<std::string> place;
    for (const auto& path : paths) place.push_back((std::filesystem::absolute(path) / "").lexically_normal());
    const std::lock_guard guard(line.lock);
    mine = line.places.insert(line.places.end(), std::move(place));
}

PlaceInLine::~PlaceInLine() {
    const std::lock_guard guard(line.lock);
    line.places.erase(mine);
    line.moved.notify_all();
}

void PlaceInLine::Wait() const {
    std::unique_lock guard(line.lock);
    // A thread that still holds an overlapping place ahead of this one would wait for itself for
    // ever.
    line.moved.wait(guard, [&] {
        for (auto ahead = line.places.begin(); ahead != mine; ++ahead)
            if (Overlap(*ahead, *mine)) return false;
        return true;
    });
}
