// What the save list shows: quicksaves of the open world, or blueprints. It says itself what went wrong.
#pragma once

#include <functional>
#include <optional>
#include <string>

#include "game/tools/core/files/OrderedFolder.h"
#include "game/tools/ui/Caption.h"

class ISaveListSource {
public:
    virtual ~ISaveListSource() = default;

    // The list
    virtual Caption Title() const = 0;
    virtual Caption SaveTitle() const = 0;
    virtual Caption DeleteQuestion() const = 0;
    virtual const char* Icon() const = 0;
    virtual OrderedFolder GetOrderedFolder() const = 0;  // as it is on disk now
    virtual FilePath GetThumbnailFile(const std::string& name) const = 0;
    struct Details {
        std::string age, status;  // "12m ago", "In flight in Low Earth orbit"
    };
    virtual Details GetDetails(const std::string& /*name*/) const { return {}; }
    virtual std::string ShownName(const std::string& name) const { return name; }  // in the player's language

    // What the player asks for. Names are as typed.
    virtual void Save(const std::string& name) = 0;  // asks before it replaces another one
    virtual void Load(const std::string& name) = 0;
    virtual void Rename(const std::string& oldName, const std::string& newName) = 0;
    virtual void Delete(const std::string& name) = 0;

protected:
    // Asks whether to replace an entry whose name differs at most in capitals, then calls with the name to write.
    // An entry that was spelt differently goes when the new one is there.
    void SaveUnder(const std::string& wanted, const std::string& fallback, const Caption& question,
                   std::function<void(const std::string& name)> write);
    // To a valid name that is free; none: nothing to do
    std::optional<std::string> NewNameFor(const std::string& oldName, const std::string& wanted,
                                          const std::string& fallback) const;
};
