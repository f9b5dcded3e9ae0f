/*
 * Guards the way from a save into flight. A save made with another terrain quality first raises a
 * question: convert it, go back to its setting, or cancel. The caller's next step travels through
 * all this as a callback, which may run at once, after a click, after a scene reload or not at
 * all. TryLoadIntoFlight does without the question and swaps worlds directly, with the old one in
 * hand in case the new one fails.
 */
#include "game/ships/saves/OpeningSaves.h"

#include "engine/log/Log.h"
#include "game/ships/saves/GameSave.h"
#include "game/ships/saves/PersistentSaves.h"
#include "game/ships/saves/RevertBackups.h"
#include "game/ships/saves/WorldSession.h"
#include "game/ships/saves/menus/QuicksaveList.h"
#include "game/tools/core/RichText.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/scenes/SceneLoader.h"
#include "game/tools/settings/Settings.h"
#include "game/tools/ui/dialogs/MenuGenerator.h"
#include "game/tools/ui/dialogs/TextPopupMenu.h"
#include "game/tools/ui/dialogs/TryOrTell.h"

namespace {
int Quality() { return Settings::graphicsSettings.terrainTextures; }

std::string NameOf(int quality) {
    switch (quality) {
        case 0: return Loc::Option_High();
        case 1: return Loc::Option_Medium();
        case 2: return Loc::Option_Low();
        default: return "?";
    }
}

// The flight begins again over the old ground, then the save is opened.
Task<> ReloadScene(OpeningSaves::Continue onContinue) {
    const SceneType scene = SceneLoader::CurrentScene();
    // Must come before LoadScene, which replaces the flight that is saved here.
    PersistentSaves::main->SaveRunningWorld({.keep = true});
    SceneLoader::main->LoadScene(scene);
    while (SceneLoader::main->isLoading) co_await NextFrame();
    Log::Info("On Scene Loaded! " + SceneLoader::GetSceneName(scene));
    // Loading takes several frames; if another scene is current by then, the save isn't opened.
    if (SceneLoader::CurrentScene() == scene) onContinue(HeightmapChangeChoice::OldSettings);
}

void RevertSetting(int quality, const OpeningSaves::Continue& onContinue, bool isChangingScene) {
    GraphicsSettings settings = Settings::graphicsSettings;
    settings.terrainTextures = quality;
    TryOrTell([&] { Settings::graphicsSettings.Apply(settings); });
    // When the caller changes the scene anyway, the ground is built anew with it. Otherwise the
    // current scene must be loaded again first.
    if (isChangingScene) onContinue(HeightmapChangeChoice::OldSettings);
    else SceneLoader::main->Start(ReloadScene(onContinue));
}

// What would be overwritten later: the flight that runs, or from the space centre the save that is opened.
bool KeepBackup(const GameSave& save) {
    return TryOrTell([&] {
        const std::string name = QuicksaveList::BackupName();
        GameSave::CanCreate() ? QuicksaveList::WriteQuicksave(name) : QuicksaveList::KeepSave(name, save);
    });
}
}

void OpeningSaves::CheckHeightmapChange(const GameSave& save, const Continue& onContinue, Asking asking) {
    const int before = save.terrainMip;
    // With equal quality the callback runs before this method returns, and no menu opens.
    if (before == Quality()) return onContinue(HeightmapChangeChoice::Unchanged);
    std::string question =
        Loc::Terrain_Quality_Changed().Inject(NameOf(before), "old").Inject(NameOf(Quality()), "new");
    const std::size_t warningEnd = question.find('\n');
    question = RichText::WithColor(question.substr(0, warningEnd), "FF4500") + question.substr(warningEnd);
    // The menu outlives this call, so the save is copied and not held by reference. The shared
    // pointer lets copies of the action use one record.
    const auto convert = [onContinue, asking, opened = std::make_shared<const GameSave>(save)] {
        // If the backup fails, nothing goes on, so the save isn't converted without one.
        if (!asking.offersBackup || KeepBackup(*opened)) onContinue(HeightmapChangeChoice::Convert);
    };
    const auto revert = [=] { RevertSetting(before, onContinue, asking.isChangingScene); };
    MenuGenerator::Open(question,
                        {{{.text = asking.offersBackup ? Loc::Create_Backup_And_Continue : Loc::Open_With_Conversion,
                           .action = convert,
                           .closeMode = CloseMode::Stack}},
                         {{.text = Loc::Revert_Setting, .action = revert, .closeMode = CloseMode::Stack}},
                         {{.text = Loc::Cancel}}});
}

bool OpeningSaves::IsFlightLeft() {
    return WorldSession::main->state.hasPlayers || RevertBackups::CanRevert(RevertBackups::halfAMinute) ||
           PersistentSaves::main->CanRevertToLaunch() || QuicksaveList::HasAny();
}

void OpeningSaves::GoToFlight(Journey journey) {
    // Loaded only to learn whether there is a flight and which terrain it was made with; `go`
    // passes on just the journey.
    const auto save = PersistentSaves::main->TryLoadWorldPersistent(false);
    const auto go = [journey = std::move(journey)](HeightmapChangeChoice) {
        SceneLoader::main->LoadScene(SceneType::Game, journey);
    };
    if (!save) return TextPopupMenu::ShowText(PersistentSaves::WhyNoFlight());
    CheckHeightmapChange(*save, go, {.isChangingScene = true, .offersBackup = true});
}

bool OpeningSaves::TryLoadIntoFlight(const GameSave& save) {
    // Taken before Load clears the world, as the only way back. It is null when no whole world
    // runs.
    const auto running = GameSave::CanCreate() ? std::make_unique<GameSave>(GameSave::Create()) : nullptr;
    try {
        GameSave::Load(save, false);
        return true;
    } catch (const std::exception& problem) {
        Log::Error(std::string("save: ") + problem.what());
        // With nothing to return to, the player goes to the home scene with the reason.
        if (!running) return SceneLoader::main->LoadHomeScene(problem.what()), false;
        // The old world is brought back first, then the player is told why the new one failed.
        GameSave::Load(*running, false);
        TextPopupMenu::ShowText(problem.what());
        return false;
    }
}
