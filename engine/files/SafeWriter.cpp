#include "engine/files/SafeWriter.h"

#include <atomic>
#include <condition_variable>
#include <cstring>
#include <deque>
#include <list>
#include <mutex>
#include <thread>

#include <fcntl.h>
#include <signal.h>
#include <unistd.h>

#include "engine/files/Files.h"
#include "engine/log/Log.h"

namespace {
using Path = SafeWriter::Path;

// Everybody who does something at some paths stands in this line, and waits for those ahead at the same paths.
struct Line {
    std::mutex lock;
    std::condition_variable moved;
    std::list<std::vector<std::string>> places;
};
Line& line = *new Line;  // never destroyed: the writer's thread may outlive main()

bool Overlap(const std::vector<std::string>& some, const std::vector<std::string>& others) {
    for (const std::string& a : some)
        for (const std::string& b : others)
            if (a.starts_with(b) || b.starts_with(a)) return true;  // all end in "/"
    return false;
}

class Place {
public:
    explicit Place(std::initializer_list<Path> paths) {
        std::vector<std::string> place;
        for (const Path& path : paths) place.push_back((std::filesystem::absolute(path) / "").lexically_normal());
        const std::lock_guard guard(line.lock);
        mine = line.places.insert(line.places.end(), std::move(place));
    }
    Place(const Place&) = delete;
    ~Place() {
        const std::lock_guard guard(line.lock);
        line.places.erase(mine);
        line.moved.notify_all();
    }
    void Wait() const {
        std::unique_lock guard(line.lock);
        line.moved.wait(guard, [&] {
            for (auto ahead = line.places.begin(); ahead != mine; ++ahead)
                if (Overlap(*ahead, *mine)) return false;
            return true;
        });
    }

private:
    std::list<std::vector<std::string>>::iterator mine;
};

[[noreturn]] void Fail(const Path& file) { throw std::runtime_error(file.string() + ": " + std::strerror(errno)); }

// Left by a run that was killed while it wrote.
void RemoveLeftovers(const Path& folder) {
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
        const int process = std::atoi(entry.path().filename().c_str());
        if (process > 0 && kill(process, 0) != 0 && errno == ESRCH) std::filesystem::remove(entry.path());
    }
}

Path NewTemporary(const Path& folder) {
    static std::atomic<int> count = 0;
    static std::once_flag tidied;
    std::filesystem::create_directories(folder);
    std::call_once(tidied, RemoveLeftovers, folder);
    return folder / (std::to_string(getpid()) + "-" + std::to_string(++count));
}

void WriteWhole(const Path& file, std::string_view text) {
    const int handle = open(file.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0666);
    if (handle < 0) Fail(file);
    bool good = true;
    while (good && !text.empty()) {
        const ssize_t written = write(handle, text.data(), text.size());
        if (written >= 0) text.remove_prefix(written);
        else good = errno == EINTR;
    }
    good = good && fdatasync(handle) == 0;
    const int problem = errno;
    close(handle);
    errno = problem;
    if (!good) Fail(file);
}

void Replace(const Path& file, std::string_view text) {
    Path temporary;
    try {
        std::filesystem::create_directories(file.parent_path());
        temporary = NewTemporary(Files::Pending());
        WriteWhole(temporary, text);
        if (rename(temporary.c_str(), file.c_str()) == 0) return;
        if (errno != EXDEV) Fail(file);
        // The folder lies on another disk: there the text has to wait beside its place.
        std::filesystem::remove(temporary);
        temporary = file.string() + ".pending";
        WriteWhole(temporary, text);
        if (rename(temporary.c_str(), file.c_str()) != 0) Fail(file);
    } catch (...) {
        std::error_code ignored;
        std::filesystem::remove(temporary, ignored);
        throw;
    }
}

// One thread for all background writes. Those still waiting when the program ends are written first.
class Background {
public:
    static Background& Get() {
        static Background& background = *new Background;
        return background;
    }
    void Add(std::function<void()> job) {
        const std::lock_guard guard(lock);
        jobs.push_back(std::move(job));
        added.notify_one();
    }

private:
    Background() {
        std::thread([this] { Run(); }).detach();
        std::atexit([] { SafeWriter::Finish(); });
    }
    [[noreturn]] void Run() {
        while (true) {
            std::unique_lock guard(lock);
            added.wait(guard, [&] { return !jobs.empty(); });
            const auto job = std::move(jobs.front());
            jobs.pop_front();
            guard.unlock();
            job();
        }
    }
    std::mutex lock;
    std::condition_variable added;
    std::deque<std::function<void()>> jobs;
};
}

void SafeWriter::Write(const Path& file, std::string_view text) {
    const Place place({file});
    place.Wait();
    Replace(file, text);
}

void SafeWriter::WriteLater(const Path& file, std::function<std::string()> makeText) {
    auto place = std::make_shared<Place>(std::initializer_list<Path>{file});
    Background::Get().Add([file, makeText = std::move(makeText), place = std::move(place)] {
        place->Wait();
        try {
            Replace(file, makeText());
        } catch (const std::exception& error) { Log::Exception(error, file.string() + " was not written"); }
    });
}

void SafeWriter::Move(const Path& from, const Path& to) {
    const Place place({from, to});
    place.Wait();
    std::filesystem::rename(from, to);
}

void SafeWriter::Delete(const Path& path) {
    const Place place({path});
    place.Wait();
    std::filesystem::remove_all(path);
}

void SafeWriter::WaitFor(const Path& path) { Place({path}).Wait(); }
