/*
 * Copies the game's ready-made rockets into the player's blueprints and keeps a note of the
 * fingerprint last seen for each. Comparing the game's file, the note and the player's file tells
 * new, untouched and changed rockets apart. The note is written after the copying, so a run that
 * breaks off is taken up again the next time.
 */
#include "game/ships/saves/ReadyRockets.h"

#include <algorithm>
#include <map>
#include <utility>

#include "engine/files/Files.h"
#include "engine/files/Fingerprint.h"
#include "engine/log/Log.h"
#include "game/ships/saves/Blueprints.h"
#include "game/tools/core/files/JsonWrapper.h"
#include "game/tools/core/files/StorageRoots.h"

namespace {
constexpr const char* order = "display_order.json";

// Fingerprints are kept as decimal text. An empty one means that the rocket was never noted.
struct ReadyRocketsNote {
    std::map<std::string, std::string> putOut;  // fingerprints of the files, by the rocket's name
    FIELDS(ReadyRocketsNote, putOut)
};

// Of all that were put out before there was a note
constexpr std::uint64_t earlier[] = {
    0x33f6d92dff11126f, 0x4baa678c6cee235e, 0x4639b75cb10e5c7c, 0xe36c9ca97a657201, 0x831471b7c1dfd140,
    0xb8b3a91f776355ba, 0xb89b17590da7cd3b, 0x7709c2013ac9bcd7, 0xcba55f4c32d6a7a9, 0xa5a9501eb4f2b9a7,
    0x4c4c54420d352fa9, 0x9e5e4e2a3ff00301, 0xd4960564bf3d64b9, 0x287cab7e730963b7, 0xeee87e9206496b8b,
    0x5f401e8e9118f1c2, 0x7ba95c86f6664b4c,
};

// Without a noted fingerprint the file is compared with the list above. A missing file counts as
// deleted by the player, not as untouched.
bool IsAsItCame(const FilePath& file, const std::string& noted) {
    if (!file.FileExists()) return false;
    const std::uint64_t print = FingerprintOf(file.ReadText());
    return noted.empty() ? std::ranges::find(earlier, print) != std::end(earlier) : noted == std::to_string(print);
}
}

void ReadyRockets::PutOut() try {
    const FolderPath ready((Files::Content() / "blueprints").string()), own = StorageRoots::GetBlueprintsFolder();
    const FilePath noteFile = StorageRoots::GetSavingFolder().GetFile("ReadyRockets.json");
    if (own.CreateFolder().GetFiles().empty()) {
        JsonWrapper::Save(noteFile, ReadyRocketsNote(), true);  // who is interrupted gets the others next time
        // Written into an empty folder only, so the order of a player who has blueprints is kept.
        own.GetFile(order).WriteText(ready.GetFile(order).ReadText());
    }
    const auto before = JsonWrapper::Load<ReadyRocketsNote>(noteFile);
    ReadyRocketsNote note = before.value_or(ReadyRocketsNote());

    for (const FilePath& file : ready.GetFiles()) {
        if (file.GetExtension() != "json" || file.GetFileName() == order) continue;
        const std::string name = file.GetNameWithoutExtension(), text = file.ReadText();
        const std::string print = std::to_string(FingerprintOf(text));
        // A name that isn't in the note gets an empty entry here, so last is empty for it. The new
        // fingerprint is noted even if the file is then left alone.
        const std::string last = std::exchange(note.putOut[name], print);
        if (last == print) continue;
        const FilePath place = Blueprints::FileOf(name);
        const bool isNew = before && last.empty();
        // If 11 was noted and the game now brings 12, a player's file with 11 is replaced and one
        // with 57 stays. A new rocket is put out unless its name is taken. Without an earlier note
        // nothing counts as new, so missing files stay missing.
        if (isNew ? place.FileExists() : !IsAsItCame(place, last)) continue;
        // The icon goes first because the rocket's file marks the work as done. If it breaks off
        // in between, a new rocket gets both next time.
        Blueprints::IconOf(name).WriteText(ready.GetFile(name + ".png").ReadText());
        place.WriteText(text);
    }
    if (!before || before->putOut != note.putOut) JsonWrapper::Save(noteFile, note, true);
} catch (const std::exception& problem) { Log::Warning(std::string("No ready-made rockets: ") + problem.what()); }
