/*
 * Reads the menu's two positions from a settings file and writes both back whenever one changes.
 */
#include "game/ships/parts/menu/PartMenuSettings.h"

#include "engine/files/SafeWriter.h"
#include "game/tools/core/files/JsonWrapper.h"
#include "game/tools/core/files/StorageRoots.h"

namespace {
FilePath SavePath() { return StorageRoots::GetSettingsFolder().GetFile("PartMenuPosition.json"); }
}

void PartMenuSettings::Load() {
    JsonWrapper::TryPopulate(SavePath(), *this);
    buildPosition.OnChange([this] { Save(); });
    worldPosition.OnChange([this] { Save(); });
    loaded = true;
}

// Listening starts with a call: that is no change yet.
void PartMenuSettings::Save() {
    if (!loaded) return;
    // Turned into text now, so the later write holds the positions of this moment and needs
    // nothing from this object.
    const std::string text = JsonWrapper::Serialize(*this, false);
    SafeWriter::WriteLater(SavePath().ToPathString(), [text] { return text; });
}
