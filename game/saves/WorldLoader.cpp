/*
 * Opens saves whose ground was drawn at another terrain quality and keeps landed things standing
 * on it. CheckHeightmapChange asks the player whether to convert or to go back to the old setting,
 * and answers through onContinue. GetStationaryData records the ground height under a thing and
 * its tilt against the ground; ConvertToCurrentTerrain uses that record to set the thing down on
 * the new ground. Both rely on GroundFrame giving the same axes for the same normal.
 */
#include "game/saves/WorldLoader.h"

#include "engine/log/Log.h"
#include "game/app/SceneLoader.h"
#include "game/core/RichText.h"
#include "game/flight/GameManager.h"
#include "game/localisation/Loc.h"
#include "game/planets/Planet.h"
#include "game/saves/GameSave.h"
#include "game/saves/menus/QuicksaveList.h"
#include "game/settings/Settings.h"
#include "game/ui/dialogs/MenuGenerator.h"
#include "game/ui/dialogs/TextPopupMenu.h"
#include "game/ui/dialogs/TryOrTell.h"
#include "game/world/ObjectPhysics.h"
#include "game/world/StaticObject.h"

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
Task<> ReloadScene(WorldLoader::Continue onContinue) {
    // Noted before loading, to tell at the end whether the player is still in the same scene. If
    // another one has come up meanwhile, the save is not opened.
    const SceneType scene = SceneLoader::CurrentScene();
    GameManager::SavePersistent(true, false);
    SceneLoader::main->LoadScene(scene);
    while (SceneLoader::main->isLoading) co_await NextFrame();
    Log::Info("On Scene Loaded! " + SceneLoader::GetSceneName(scene));
    if (SceneLoader::CurrentScene() == scene) onContinue(HeightmapChangeChoice::OldSettings);
}

void RevertSetting(int quality, const WorldLoader::Continue& onContinue, bool isChangingScene) {
    GraphicsSettings settings = Settings::graphicsSettings;
    settings.terrainTextures = quality;
    TryOrTell([&] { Settings::graphicsSettings.Apply(settings); });
    // A change of scene builds the ground anew anyway. Otherwise the present scene has to be
    // loaded again before the old quality shows.
    if (isChangingScene) onContinue(HeightmapChangeChoice::OldSettings);
    else SceneLoader::main->Start(ReloadScene(onContinue));
}

// What would be overwritten later: the flight that runs, or from the space centre the save that is opened.
bool KeepBackup(const GameSave& save) {
    // False if the backup failed; the conversion then does not go ahead.
    return TryOrTell([&] {
        const std::string name = QuicksaveList::BackupName();
        GameSave::CanCreate() ? QuicksaveList::WriteQuicksave(name) : QuicksaveList::KeepSave(name, save);
    });
}

Vector3 NormalAt(const Location& ground) {
    const HeightSource* heights = ground.planet->heightGenerator.get();
    // Without a height source the ground is a plain sphere, and up points away from the planet's
    // centre.
    return heights ? heights->GetTerrainNormal(ground.pos) : Vector3(ground.pos.normalized());
}

// The axes of the ground: up along its normal, forward as near to the world's as that allows.
Rotation GroundFrame(const Vector3& normal) {
    const Double3 up = Double3(normal).normalized();
    // Takes out the part of a direction that runs along up, which leaves it flat on the ground.
    const auto along = [&](const Double3& way) { return way - up * Double3::Dot(way, up); };
    Double3 forward = along({0, 0, 1});
    // If up lies along z, nothing is left of z: a normal of (0, 0, 1) takes x as forward instead.
    // Without this, a zero vector would be normalised.
    if (forward.magnitude() < 1e-5) forward = along({1, 0, 0});
    return LookRotation(forward.normalized(), up);
}
}

void WorldLoader::CheckHeightmapChange(const GameSave& save, const Continue& onContinue, Asking asking) {
    const int before = save.terrainMip;
    if (before == Quality()) return onContinue(HeightmapChangeChoice::Unchanged);
    std::string question =
        Loc::Terrain_Quality_Changed().Inject(NameOf(before), "old").Inject(NameOf(Quality()), "new");
    // The first line is the warning and gets the colour. The text must have a line break: without
    // one, substr would start past the end and throw.
    const std::size_t warningEnd = question.find('\n');
    question = RichText::WithColor(question.substr(0, warningEnd), "FF4500") + question.substr(warningEnd);
    // The menu answers after this call has returned, so the save is copied and shared by the
    // copies of the action.
    const auto convert = [onContinue, asking, opened = std::make_shared<const GameSave>(save)] {
        if (!asking.offersBackup || KeepBackup(*opened)) onContinue(HeightmapChangeChoice::Convert);
    };
    const auto revert = [=] { RevertSetting(before, onContinue, asking.isChangingScene); };
    MenuGenerator::Open(question,
                        {{{.text = asking.offersBackup ? Loc::Create_Backup_And_Continue : Loc::Open_With_Conversion,
                           .action = convert,
                           .closeMode = CloseMode::Stack}},
                         {{.text = Loc::Revert_Setting, .action = revert, .closeMode = CloseMode::Stack}},
                         {{.text = Loc::Cancel, .action = [] { GameManager::launch = false; }}}});
}

bool WorldLoader::TryLoadIntoFlight(const GameSave& save) {
    // Taken before loading, because Load clears the running world. Without a flight that can be
    // saved there is nothing to go back to.
    const auto running = GameSave::CanCreate() ? std::make_unique<GameSave>(GameSave::Create()) : nullptr;
    try {
        GameSave::Load(save, false);
        return true;
    } catch (const std::exception& problem) {
        Log::Error(std::string("save: ") + problem.what());
        // Nothing to restore, so the player goes home with the reason.
        if (!running) return SceneLoader::main->LoadHomeScene(problem.what()), false;
        // If this fails as well, the exception leaves the function, and the caller has to deal
        // with it.
        GameSave::Load(*running, false);
        TextPopupMenu::ShowText(problem.what());
        return false;
    }
}

// How things rest

StationaryData WorldLoader::GetStationaryData(const Location& location, const Double3& rotation,
                                              const StationaryData& before) {
    // Without loaded terrain there is no true height or normal to measure, so the old record
    // stays.
    if (location.planet->resourceLoadState != LoadingState::Loaded) return before;
    const Location ground = location.ToTargetRelative(true);
    const Double3 turned =
        location.planet->ToTargetRelative_Rotation(location.surfaceRelative, true, rotation, location.time);
    // The rotation as seen from the ground's axes. ConvertToCurrentTerrain multiplies by the new
    // ground's axes to undo this, so the order of the factors must match there. The quality is
    // carried over from before, not set here.
    const Rotation againstGround = Inverse(GroundFrame(NormalAt(ground))) * FromEuler(turned);
    return {float(ground.GetTerrainHeight()), Vector3(ToEuler(againstGround)), before.terrainMip};
}

// On rails it stands as it was put there, at whatever quality that was.
StationaryData WorldLoader::GetStationaryData(const ObjectPhysics& object) {
    if (!object.PhysicsMode()) return object.stationaryData;
    const Location place = object.location->Value();
    // In flight there is no ground to stand on, so the record starts afresh.
    if (!ObjectPhysics::IsLanded(place)) return StationaryData::New();
    return GetStationaryData(place, object.GetRotationForSave(), object.stationaryData);
}

StationaryData WorldLoader::GetStationaryData(const StaticObject& object) {
    if (object.stationaryData.terrainMip != Quality()) return object.stationaryData;  // not set down anew yet
    return GetStationaryData(object.location->Value(), Double3(object.rotation), object.stationaryData);
}

// Lifts or lowers a thing by as much as the ground under it has changed, and tilts it with the new
// slope. Recorded ground at 100 m and new ground at 102.5 m raise it by 2.5 m along the line from
// the planet's centre. Up to 0.1 m it stays put, but the record is still renewed, so false does
// not mean that nothing changed.
bool WorldLoader::ConvertToCurrentTerrain(Location& location, Double3& rotation, StationaryData& record) {
    constexpr double worthMoving = 0.1;  // metres
    if (record.terrainMip == Quality() || location.planet->resourceLoadState != LoadingState::Loaded) return false;
    const double height = location.GetTerrainHeight(), lift = height - double(record.terrainHeight);
    const bool isMoved = std::abs(lift) > worthMoving;
    if (isMoved) {
        rotation = ToEuler(GroundFrame(NormalAt(location)) * FromEuler(Double3(record.fromToUp)));
        location.pos = location.pos.normalized() * (location.pos.magnitude() + lift);
    }
    // Set before the record is taken anew, as GetStationaryData copies the quality from the record
    // it is given.
    record.terrainMip = Quality();
    record = GetStationaryData(location, rotation, record);
    return isMoved;
}
