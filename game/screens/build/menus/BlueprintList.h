// The blueprints, as the building bay lists them: its build becomes one, and one takes its place.
#pragma once

#include "game/ships/saves/menus/ISaveListSource.h"

class BlueprintList : public ISaveListSource {
public:
    Caption Title() const override;
    Caption SaveTitle() const override;
    Caption DeleteQuestion() const override;
    const char* Icon() const override { return "load"; }
    OrderedFolder GetOrderedFolder() const override;
    FilePath GetThumbnailFile(const std::string& name) const override;
    std::string ShownName(const std::string& name) const override;

    void Save(const std::string& name) override;
    void Load(const std::string& name) override;
    void Rename(const std::string& oldName, const std::string& newName) override;
    void Delete(const std::string& name) override;

    // Before another build takes its place, the one in the bay becomes a blueprint, unless one holds the same rocket
    // or there is only a single part. False: it can't be written, and the player knows.
    static bool KeepBuild();

private:
    static void WriteBlueprint(const std::string& name);  // throws when it can't be written
};
