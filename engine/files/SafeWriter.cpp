#include "engine/files/SafeWriter.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

#include "engine/files/PathLine.h"
#include "engine/files/WholeFile.h"
#include "engine/log/Log.h"

namespace {
struct Job {
    SafeWriter::Path file;
    std::function<std::string()> makeText;
    PlaceInLine place{file};

    void Do() const {
        place.Wait();
        try {
            WriteWholeFile(file, makeText());
        } catch (const std::exception& error) { Log::Exception(error, file.string() + " was not written"); }
    }
};

// One thread for all background writes. Those still waiting when the program ends are written first.
class Background {
public:
    static Background& Get() {
        static Background& background = *new Background;
        return background;
    }
    // Jobs are in the same order here as in the line: else one could wait for a later one for ever.
    void Add(const SafeWriter::Path& file, std::function<std::string()> makeText) {
        const std::lock_guard guard(lock);
        jobs.emplace_back(new Job{file, std::move(makeText)});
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
            const std::unique_ptr<Job> job = std::move(jobs.front());
            jobs.pop_front();
            guard.unlock();
            job->Do();
        }
    }
    std::mutex lock;
    std::condition_variable added;
    std::deque<std::unique_ptr<Job>> jobs;
};
}

void SafeWriter::Write(const Path& file, std::string_view text) {
    const PlaceInLine place({file});
    place.Wait();
    WriteWholeFile(file, text);
}

void SafeWriter::WriteLater(const Path& file, std::function<std::string()> makeText) {
    Background::Get().Add(file, std::move(makeText));
}

void SafeWriter::Move(const Path& from, const Path& to) {
    const PlaceInLine place({from, to});
    place.Wait();
    std::filesystem::rename(from, to);
}

void SafeWriter::Delete(const Path& path) {
    const PlaceInLine place({path});
    place.Wait();
    std::filesystem::remove_all(path);
}

void SafeWriter::WaitFor(const Path& path) { PlaceInLine({path}).Wait(); }
