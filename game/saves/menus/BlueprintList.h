// The blueprints: builds that every world shares, each with a picture of its rocket.
#pragma once

#include "game/saves/menus/ISaveListSource.h"

struct BuildSave;

class BlueprintList : public ISaveListSource {
public:
    Caption Title() const override;
    Caption SaveTitle() const override;
    Caption DeleteQuestion() const override;
    const char* Icon() const override { return "load"; }
    OrderedFolder GetOrderedFolder() const override;
    FilePath GetThumbnailFile(const std::string& name) const override;

    void Save(const std::string& name) override;
    void Load(const std::string& name) override;
    void Rename(const std::string& oldName, const std::string& newName) override;
    void Delete(const std::string& name) override;

    static FilePath GetBlueprintFile(const std::string& name);
    static FilePath GetIconFile(const std::string& name);
    // What lies in the building bay, under a valid name. Throws when it can't be written.
    static void WriteBlueprint(const std::string& name);
    static std::string KeepBuild(const BuildSave& build);  // one that lies there no more; returns its new name
};
