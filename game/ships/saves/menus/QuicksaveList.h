// The quicksaves of the open world: each a whole save, a header and a picture.
#pragma once

#include "game/ships/saves/menus/ISaveListSource.h"

struct GameSave;

class QuicksaveList : public ISaveListSource {
public:
    Caption Title() const override;
    Caption SaveTitle() const override;
    Caption DeleteQuestion() const override;
    const char* Icon() const override { return "quicksave"; }
    OrderedFolder GetOrderedFolder() const override;
    FilePath GetThumbnailFile(const std::string& name) const override;
    std::string ShownName(const std::string& name) const override;
    Details GetDetails(const std::string& name) const override;

    void Save(const std::string& name) override;
    void Load(const std::string& name) override;
    void Rename(const std::string& oldName, const std::string& newName) override;
    void Delete(const std::string& name) override;

    // Asks for the name of a new one, and suggests that of whoever is flown.
    static void AskForName();

    // Under a valid name. On disk when they return, but for the picture. They throw when that fails.
    static void WriteQuicksave(const std::string& name);                  // the flight that runs
    static void KeepSave(const std::string& name, const GameSave& save);  // one that isn't open
    static bool HasAny();                                  // or they can't be read, and the list says why
    static std::string BackupName();                       // "backup-4711", not taken yet
    static constexpr const char* flightLeft = "backup-0";  // for another quicksave: the last one
};
