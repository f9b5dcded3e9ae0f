// How settings get to the disk and back. A file that can't be read may hold an evening's work and one wrong comma: the
// title names it, and the next change sets it aside.
#pragma once

#include <string>
#include <vector>

#include "game/tools/core/files/FileNameRules.h"
#include "game/tools/core/files/JsonWrapper.h"

class SettingsFile {
public:
    static inline std::vector<std::string> damaged;  // those that couldn't be read, for the title to name once

    template <class T> static void Read(const FilePath& file, T& settings) {
        if (!JsonWrapper::Populate(file, settings) && file.FileExists()) damaged.push_back(file.GetNormalizedPath());
    }

    template <class T> static void Write(const FilePath& file, const T& settings) {
        if (file.FileExists() && !JsonWrapper::TryLoad<T>(file)) file.MoveTo(FileNameRules::PlaceForBroken(file));
        JsonWrapper::Save(file, settings, false);
    }
};
