// Every record the game keeps on disk goes through here. The class names its fields (engine/fields/Fields.h).
// No file carries a version: never rename a field or change the default of one.
//
//   JsonWrapper::Save(file, build, false);
//   if (auto build = JsonWrapper::TryLoad<BuildSave>(file)) ...
#pragma once

#include <functional>
#include <memory>
#include <optional>

#include "engine/fields/Fields.h"
#include "game/tools/core/files/FilePath.h"

class JsonWrapper {
public:
    template <class T> static std::string Serialize(const T& data, bool pretty) {
        return Serialize(FieldTypeOf<T>(), &data, pretty);
    }

    // On disk when it returns. Errors reach the caller.
    template <class T> static void Save(const FilePath& file, const T& data, bool pretty) {
        file.WriteText(Serialize(data, pretty));
    }
    // In the background, after all that was asked for earlier. Errors are logged.
    template <class T> static void SaveAsync(const FilePath& file, T data, bool pretty) {
        SaveAsync(file, FieldTypeOf<T>(), std::make_shared<T>(std::move(data)), pretty);
    }
    template <class T> static void SaveAsync(const FilePath& file, std::shared_ptr<const T> data, bool pretty) {
        SaveAsync(file, FieldTypeOf<T>(), std::shared_ptr<const void>(std::move(data)), pretty);
    }

    // None when the file is missing, empty or broken; what is broken is logged with its place. Records that have a
    // Check are broken when it throws.
    // A file that the disk refuses may be whole: Load throws then, so that nobody writes over it. TryLoad gives none.
    template <class T> static std::optional<T> Load(const FilePath& file) { return LoadWith<T>(Read, file); }
    template <class T> static std::optional<T> TryLoad(const FilePath& file) { return LoadWith<T>(TryRead, file); }
    // Fill in what the file holds. A broken file changes nothing.
    template <class T> static bool Populate(const FilePath& file, T& target) {
        return PopulateWith(Read, file, target);
    }
    template <class T> static bool TryPopulate(const FilePath& file, T& target) {
        return PopulateWith(TryRead, file, target);
    }

private:
    static std::string Serialize(const FieldType& type, const void* data, bool pretty);
    static void SaveAsync(const FilePath& file, const FieldType& type, std::shared_ptr<const void> data, bool pretty);

    using Check = std::function<void()>;
    using Reader = bool(const FilePath& file, const FieldType& type, void* target, const Check& check);
    static Reader Read, TryRead;

    template <class T> static std::optional<T> LoadWith(Reader read, const FilePath& file) {
        std::optional<T> loaded(std::in_place);
        const auto check = [&] {
            if constexpr (requires { loaded->Check(); }) loaded->Check();
        };
        if (!read(file, FieldTypeOf<T>(), &*loaded, check)) loaded.reset();
        return loaded;
    }
    template <class T> static bool PopulateWith(Reader read, const FilePath& file, T& target) {
        T filled;
        FieldForm<T>::Copy(target, filled);
        if (!read(file, FieldTypeOf<T>(), &filled, {})) return false;
        FieldForm<T>::Copy(filled, target);
        return true;
    }
};
