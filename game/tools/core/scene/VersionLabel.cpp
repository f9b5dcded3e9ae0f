/*
 * Builds the label once at the start from the game's version and two small text files beside the
 * content.
 */
#include "game/tools/core/scene/VersionLabel.h"

#include "engine/canvas/TextElement.h"
#include "engine/files/Files.h"
#include "engine/scene/SceneObject.h"
#include "game/tools/core/GameInit.h"

DEFINE_FIELDS(VersionLabel, versionText)
COMPONENT(VersionLabel)

namespace {
// Written by the build; a build without them says less.
std::string BuildNote(const char* name) {
    const auto file = Files::Content() / name;
    if (!std::filesystem::exists(file)) return "";
    std::string note = Files::ReadText(file);
    // Cuts line ends and spaces off the end. If nothing else is in the note, npos + 1 wraps to 0
    // and the result is empty.
    return note.substr(0, note.find_last_not_of("\r\n ") + 1);
}
}

void VersionLabel::OnStart() {
    const std::string gitVersion = BuildNote("version.txt"), buildId = BuildNote("buildId.txt");
    // The underscore appears only together with an id.
    const std::string build = buildId.empty() ? "" : "_" + buildId;
    if (versionText) versionText->text = "v" + std::string(GameInit::Version) + build + " (" + gitVersion + ")";
}
