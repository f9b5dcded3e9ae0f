/*
 * Writes, moves and deletes files so that what touches the same paths happens in the order it was
 * asked for. Each operation takes a PlaceInLine and waits for its turn; Write, Move and Delete do
 * so on the caller's thread, while WriteLater queues a Job for the one Background thread. A
 * background write that fails is kept in troubles until a write or delete there succeeds.
 */
#include "engine/files/SafeWriter.h"

#include <condition_variable>
#include <deque>
#include <map>
#include <mutex>
#include <thread>

#include "engine/files/PathLine.h"
#include "engine/files/WholeFile.h"
#include "engine/log/Log.h"

namespace {
// What could not be written, and why
class Troubles {
public:
    void Note(const SafeWriter::Path& file, const std::string& reason) {
        const std::lock_guard guard(lock);
        reasons[file] = reason;
    }
    void Forget(const SafeWriter::Path& path) {  // with all below it
        const std::lock_guard guard(lock);
        // Ends in "/", so forgetting "/a/b" takes "/a/b/c" along but leaves "/a/bc".
        const std::string folder = path / "";
        std::erase_if(reasons,
                      [&](const auto& one) { return one.first == path || one.first.string().starts_with(folder); });
    }
    // The first by path, not by time.
    std::optional<std::string> First() {
        const std::lock_guard guard(lock);
        if (reasons.empty()) return {};
        return reasons.begin()->second;
    }

private:
    std::mutex lock;
    std::map<SafeWriter::Path, std::string> reasons;
};
// Never destroyed, as the detached thread may still use it while the program ends.
Troubles& troubles = *new Troubles;

// What stands behind the path in an error of ours
std::string ReasonIn(const std::string& problem) {
    // The last colon counts, so one within the path does no harm.
    const auto colon = problem.rfind(": ");
    return colon == std::string::npos ? problem : problem.substr(colon + 2);
}

// Joins the line when it is made, on the caller's thread, so a later Write or WaitFor at the same
// file waits for it although it hasn't run yet. The place is built from file and must stay
// declared behind it.
struct Job {
    SafeWriter::Path file;
    std::function<std::string()> makeText;
    PlaceInLine place{file};

    void Do() const {
        place.Wait();
        try {
            // The text is made here, on the background thread. If that throws, it is noted like a
            // failed write and the thread goes on with the next job.
            WriteWholeFile(file, makeText());
            troubles.Forget(file);
        } catch (const std::exception& error) {
            troubles.Note(file, ReasonIn(error.what()));
            Log::Exception(error, file.string() + " was not written");
        }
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
        // Started in the body, when the lock and the queue already exist.
        std::thread([this] { Run(); }).detach();
        std::atexit([] { SafeWriter::Finish(); });
    }
    [[noreturn]] void Run() {
        while (true) {
            std::unique_lock guard(lock);
            added.wait(guard, [&] { return !jobs.empty(); });
            const std::unique_ptr<Job> job = std::move(jobs.front());
            jobs.pop_front();
            // Released before the work, so that a slow write doesn't hold up those who add jobs.
            // The job leaves the line when it is destroyed at the end of the round.
            guard.unlock();
            job->Do();
        }
    }
    std::mutex lock;
    std::condition_variable added;
    std::deque<std::unique_ptr<Job>> jobs;
};
}

// A failure goes to the caller as an exception and isn't noted in troubles.
void SafeWriter::Write(const Path& file, std::string_view text) {
    const PlaceInLine place({file});
    place.Wait();
    WriteWholeFile(file, text);
    troubles.Forget(file);
}

void SafeWriter::WriteLater(const Path& file, std::function<std::string()> makeText) {
    Background::Get().Add(file, std::move(makeText));
}

std::optional<std::string> SafeWriter::Trouble() { return troubles.First(); }

void SafeWriter::Move(const Path& from, const Path& to) {
    // Both paths enter the line in one step. With a place for each, two opposite moves could wait
    // for each other.
    const PlaceInLine place({from, to});
    place.Wait();
    std::filesystem::rename(from, to);
}

void SafeWriter::Delete(const Path& path) {
    const PlaceInLine place({path});
    place.Wait();
    std::filesystem::remove_all(path);
    troubles.Forget(path);
}

// The place is gone again at the end of the statement, so nothing keeps others from the path
// afterwards.
void SafeWriter::WaitFor(const Path& path) { PlaceInLine({path}).Wait(); }
