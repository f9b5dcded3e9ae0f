/*
 * Hands the identifier on to AssetLoader, which counts the users. GetTexture throws when the
 * loader has no entry for it, and gives null while the file is on its way.
 */
#include "game/space/terrain/textures/AssetRef.h"

#include "game/space/terrain/textures/AssetLoader.h"
#include "game/space/terrain/textures/ResourceDatabase.h"

bool AssetRef::HasAssetGuid() const {
    // An identifier of nothing but spaces, tabs and line breaks counts as none.
    isValidReference_Cached = assetGuid.find_first_not_of(" \t\r\n") != std::string::npos;
    return *isValidReference_Cached;
}

bool AssetRef::IsValidReference() const {
    if (!isValidReference_Cached)
        isValidReference_Cached = HasAssetGuid() && ResourceDatabase::Main().TryGetResource(assetGuid);
    return *isValidReference_Cached;
}

LoadedAsset* AssetRef::Load() const { return AssetLoader::Acquire(assetGuid); }
void AssetRef::Release() const { AssetLoader::Release(assetGuid); }
std::shared_ptr<const Texture> AssetRef::GetTexture() const { return AssetLoader::GetLoaded(assetGuid).texture; }
