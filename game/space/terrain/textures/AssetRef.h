// Points to a file of the game's content by its identifier; the file is loaded when somebody wants it.
#pragma once

#include <concepts>
#include <memory>
#include <optional>
#include <string>

#include "engine/fields/Fields.h"

class Texture;
struct LoadedAsset;

class AssetRef {
public:
    std::string assetGuid;

    bool HasAssetGuid() const;
    bool IsValidReference() const;  // there is such a file

    // One more user of it. None when there is no such file. Each Load needs a Release.
    LoadedAsset* Load() const;
    void Release() const;
    std::shared_ptr<const Texture> GetTexture() const;  // once loaded

private:
    mutable std::optional<bool> isValidReference_Cached;
};

class Texture2D_Ref : public AssetRef {};
class Cubemap_Ref : public AssetRef {};

// In files it is the bare identifier.
template <std::derived_from<AssetRef> T> struct TextForm<T> {
    static std::string Write(const T& asset) { return asset.assetGuid; }
    static T Read(std::string_view text) {
        T asset;
        asset.assetGuid = text;
        return asset;
    }
};
