// What a load still has to do, for whoever shows its progress. Workers may cross things out.
#pragma once

#include <algorithm>
#include <mutex>
#include <string>
#include <vector>

class LoadingQueue {
public:
    void Add(std::string item) {
        const std::lock_guard guard(lock);
        pending.push_back(std::move(item));
        ++total;
    }
    void Remove(const std::string& item) {
        const std::lock_guard guard(lock);
        if (const auto found = std::find(pending.begin(), pending.end(), item); found != pending.end())
            pending.erase(found);
    }
    void Clear() {  // the total stays: all of it counts as done
        const std::lock_guard guard(lock);
        pending.clear();
    }

    bool IsEmpty() const { return GetTotalCount() == GetCompletedCount(); }
    int GetTotalCount() const {
        const std::lock_guard guard(lock);
        return total;
    }
    int GetCompletedCount() const {
        const std::lock_guard guard(lock);
        return total - int(pending.size());
    }
    double GetProgress() const {  // 0 to 1; 0 when there was nothing to do
        const int all = GetTotalCount();
        return all ? double(GetCompletedCount()) / all : 0;
    }

private:
    mutable std::mutex lock;
    std::vector<std::string> pending;
    int total = 0;
};
