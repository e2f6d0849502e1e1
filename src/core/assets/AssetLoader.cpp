/*
 * Answers requests for assets from four dictionaries, one for each kind, and loads what they don't
 * hold yet. The public methods only choose the dictionary; `Load` does the work for all of them.
 */
#include "core/assets/AssetLoader.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/VideoPlayer.h"
#include "engine/base/Log.h"
#include "engine/render/Material.h"
#include "engine/sprites/Sprites.h"

namespace Runtime {

using engine::Ref;
using engine::Task;
using engine::Token;

// Drops only the references held here; whoever still uses an asset keeps it. A load under way at
// this moment still stores its result afterwards.
void AssetLoader::Initialize() {
    _spriteAssetsDictionary.clear();
    _materialDictionary.clear();
    _audioClipDictionary.clear();
    _videoClipDictionary.clear();
}

// The address is taken by value because it is needed again after the wait. `loaded` is a reference
// to a member, so the loader must outlive its loads.
template <class T>
Task<Ref<T>> AssetLoader::Load(Assets<T>& loaded, std::string assetId, Token token) {
    if (const auto known = loaded.find(assetId); known != loaded.end()) co_return known->second;
    try {
        const Ref<T> asset = co_await engine::loadAsset<T>(assetId, token);
        loaded.emplace(assetId, asset);  // two at a time: the first one stays
        co_return asset;
    } catch (const std::exception& problem) {
        // Nothing is stored on this path, so a failure is never remembered as an asset.
        engine::log::warning(std::string("exception ") + problem.what());
    }
    co_return nullptr;
}

Task<Ref<engine::Sprite>> AssetLoader::LoadSprite(std::string assetId, Token token) {
    return Load(_spriteAssetsDictionary, std::move(assetId), std::move(token));
}
Task<Ref<engine::Material>> AssetLoader::LoadMaterial(std::string assetId, Token token) {
    return Load(_materialDictionary, std::move(assetId), std::move(token));
}
Task<Ref<engine::AudioClip>> AssetLoader::LoadAudioClip(std::string assetId) {
    return Load(_audioClipDictionary, std::move(assetId));
}
Task<Ref<engine::VideoClip>> AssetLoader::LoadVideoClip(std::string assetId) {
    return Load(_videoClipDictionary, std::move(assetId));
}

}  // namespace Runtime
