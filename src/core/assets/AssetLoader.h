#pragma once
#include <string>
#include <unordered_map>

#include "engine/task/Scheduler.h"

namespace engine {
class AudioClip;
class Material;
class Sprite;
class VideoClip;
}  // namespace engine

namespace Runtime {

/// Loads pictures, sounds and materials by address and keeps them for the whole run. A failed load is a warning in the
/// log and answers none; the next request tries again. Only a cancelled one fails.
class AssetLoader : public engine::Shared {
public:
    void Initialize();

    engine::Task<engine::Ref<engine::Sprite>> LoadSprite(std::string assetId, engine::Token token = {});
    /// Pictures for particles are sprites, too.
    engine::Task<engine::Ref<engine::Sprite>> LoadTexture(std::string assetId, engine::Token token = {}) {
        return LoadSprite(std::move(assetId), std::move(token));
    }
    engine::Task<engine::Ref<engine::Material>> LoadMaterial(std::string assetId, engine::Token token = {});
    engine::Task<engine::Ref<engine::AudioClip>> LoadAudioClip(std::string assetId);
    engine::Task<engine::Ref<engine::VideoClip>> LoadVideoClip(std::string assetId);

private:
    template <class T>
    using Assets = std::unordered_map<std::string, engine::Ref<T>>;
    template <class T>
    engine::Task<engine::Ref<T>> Load(Assets<T>& loaded, std::string assetId, engine::Token token = {});

    Assets<engine::Sprite> _spriteAssetsDictionary;
    Assets<engine::Material> _materialDictionary;
    Assets<engine::AudioClip> _audioClipDictionary;
    Assets<engine::VideoClip> _videoClipDictionary;
};

}  // namespace Runtime
