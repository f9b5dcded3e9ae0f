// Lists of modules by class or interface, each looked up once: whoever owns them clears the cache when they change.
#pragma once

#include <memory>
#include <vector>

class ModuleCache {
public:
    // `find` returns the list, the first time that somebody asks for this type.
    template <class T, class Find> const std::vector<T*>& Get(const Find& find) {
        static const int type = NextType();
        if (int(lists.size()) <= type) lists.resize(type + 1);
        if (!lists[type]) {
            auto found = std::make_shared<const std::vector<T*>>(find());
            lists[type] = std::move(found);  // `find` may have asked for other types
        }
        return *static_cast<const std::vector<T*>*>(lists[type].get());
    }
    void Clear() { lists.clear(); }

private:
    static int NextType() {
        static int next = 0;
        return next++;
    }
    std::vector<std::shared_ptr<const void>> lists;
};
