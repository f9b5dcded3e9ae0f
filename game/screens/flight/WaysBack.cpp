// The ways back in time: to the launch, to the bay, half a minute, three minutes.
#include "game/screens/flight/GameManager.h"
#include "game/screens/flight/GamePauseMenu.h"
#include "game/screens/flight/cameras/FreeCameraDebug.h"
#include "game/ships/blueprint/BlueprintName.h"
#include "game/ships/saves/Blueprints.h"
#include "game/ships/saves/GameSave.h"
#include "game/ships/saves/LaunchedBuild.h"
#include "game/ships/saves/LoadedWorld.h"
#include "game/ships/saves/OpeningSaves.h"
#include "game/ships/saves/PersistentSaves.h"
#include "game/ships/saves/RevertBackups.h"
#include "game/space/time/TimewarpManager.h"
#include "game/tools/core/numbers/Units.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/scenes/SceneLoader.h"
#include "game/tools/ui/dialogs/MenuGenerator.h"
#include "game/tools/ui/dialogs/TextPopupMenu.h"
#include "game/tools/ui/dialogs/TryOrTell.h"
#include "game/tools/ui/screens/ScreenManager.h"

namespace {
using SharedSave = std::shared_ptr<const GameSave>;

// Null has two causes: without a launch to go back to it stays silent, but a save that fails to
// load is reported here. Callers can simply return.
SharedSave LaunchSave() {
    if (!GamePauseMenu::CanRevertToLaunch()) return nullptr;
    SharedSave save = PersistentSaves::main->TryLoadRevertToLaunch();
    if (!save) TextPopupMenu::ShowText(Loc::Failed_To_Revert_To_Launch());
    return save;
}

// It was the last launch of any ship: the player reads which one, and how much would be undone.
void Ask(TranslationText (*warning)(), TranslationText (*deed)(), const GameSave& launch,
         const std::function<void()>& act) {
    std::string question = warning();
    const auto launched = PersistentSaves::main->TryLoadLaunchedBuild();
    // The launch's own name goes before that of its blueprint. With neither, the question appears
    // without a name.
    if (launched && !launched->name.empty()) question += "\n" + launched->name;
    else if (launched && launched->build.saveName) question += "\n" + ShownBlueprintName(*launched->build.saveName);
    // Counted in world time, so warped time counts in full: launched at 1,000 s and now at 1,450
    // s, 450 s would be undone.
    const double past = TimewarpManager::WorldTime() - launch.worldTime;
    question += "\n" + Loc::Time_Ago().Inject(Units::ToShortTimeString(past), "value").ToString();
    MenuGenerator::Open(question,
                        {{{.text = deed, .action = act, .closeMode = CloseMode::None}}, {{.text = Loc::Cancel}}});
}

// Another build that lies in the bay becomes a blueprint. Returns its name.
std::string BringBackLaunchedBuild() {
    PersistentSaves& saves = *PersistentSaves::main;
    const auto launched = saves.TryLoadLaunchedBuild();
    if (!launched) return "";
    // Has to be read before SaveBuildPersistent below puts the launched build in its place.
    const auto present = saves.TryLoadBuildPersistent();
    std::string kept;
    // An empty bay, or one that holds the same rocket, is overwritten without a copy, and the
    // returned name stays empty.
    if (present && !present->parts.empty() && !present->IsSameRocket(launched->build))
        kept = Blueprints::Keep(*present);
    saves.SaveBuildPersistent(launched->build, true);
    return kept;
}

// The menus stay until then: who changes his mind is back in them.
bool OpenFlight(const GameSave& save) {
    if (ScreenManager::main->StackCount() > 1) ScreenManager::main->CloseStack();
    return OpeningSaves::TryLoadIntoFlight(save);
}

// Nothing newer is lost before the older flight is there.
void GoBack(int steps, const TranslationText& failure) {
    if (!RevertBackups::CanRevert(steps)) return;
    // Loaded before the menus close, so a backup that can't be read leaves the player where he
    // was, with a message.
    const SharedSave save = RevertBackups::TryLoadBackup(steps);
    if (!save) return TextPopupMenu::ShowText(failure);
    // Holds its own share of the save, which therefore outlives GoBack if the answer comes later.
    const auto load = [save, steps](HeightmapChangeChoice) {
        if (OpenFlight(*save)) RevertBackups::DropNewer(steps);
    };
    OpeningSaves::CheckHeightmapChange(*save, load, {.offersBackup = true});
}
}

// False, too, while there is no PersistentSaves.
bool GamePauseMenu::CanRevertToLaunch() { return PersistentSaves::main && PersistentSaves::main->CanRevertToLaunch(); }

void GamePauseMenu::RevertToLaunch() {
    const SharedSave save = LaunchSave();
    if (!save) return;
    const auto launchAgain = [save](HeightmapChangeChoice) {
        // Read before OpenFlight: if the build is missing, the present flight hasn't been touched
        // yet.
        const auto launched = PersistentSaves::main->TryLoadLaunchedBuild();
        if (!launched) return TextPopupMenu::ShowText(Loc::Failed_To_Revert_To_Launch());
        if (!OpenFlight(*save)) return;
        FreeCameraDebug::ResetViewMode();
        TryOrTell([&] {
            // The older world is open by now and the ship is added to it. If Launch returns false
            // or throws, this line leaves the backups alone.
            if (GameManager::main->Launch(*launched)) RevertBackups::ClearStack();
        });
    };
    // Two questions in turn: the heightmap check starts once the player has agreed to the revert.
    Ask(Loc::Warning_Revert_To_Launch, Loc::Revert_To_Launch, *save,
        [=] { OpeningSaves::CheckHeightmapChange(*save, launchAgain, {.offersBackup = true}); });
}

void GamePauseMenu::RevertToBuild() {
    const SharedSave save = LaunchSave();
    if (!save) return;
    Ask(Loc::Warning_Revert_To_Build, Loc::Revert_To_Build, *save, [save] {
        // Takes the name of the blueprint set aside by BringBackLaunchedBuild along to the build
        // scene; empty if none was.
        Journey journey;
        const bool isDone = TryOrTell([&] {
            journey.keptBuild = BringBackLaunchedBuild();
            PersistentSaves::main->SaveWorldPersistent(*save, {.keep = true, .clearRevertStack = true});
            // Last on purpose: if saving the build or the world throws, the launch save is still
            // there for another try.
            PersistentSaves::main->ForgetRevertToLaunch();
        });
        // After a failure the flight goes on, and the scene doesn't change.
        if (!isDone) return;
        LoadedWorld::Forget();  // what still flies is saved no more
        SceneLoader::main->LoadScene(SceneType::Build, std::move(journey));
    });
}

bool GamePauseMenu::CanRevert30S() { return RevertBackups::CanRevert(RevertBackups::halfAMinute); }
// GoBack takes these constants as steps back through the backups, not as seconds.
void GamePauseMenu::Revert30S() { GoBack(RevertBackups::halfAMinute, Loc::Failed_To_Revert_30_Seconds()); }
bool GamePauseMenu::CanRevert3M() { return RevertBackups::CanRevert(RevertBackups::threeMinutes); }
void GamePauseMenu::Revert3M() { GoBack(RevertBackups::threeMinutes, Loc::Failed_To_Revert_3_Minutes()); }
