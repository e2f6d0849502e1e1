#pragma once
#include <memory>
#include <string>

#include "engine/assets/Catalogue.h"
#include "engine/base/Ref.h"

namespace engine {

namespace audio {
struct Sound;
}

/// A sound or a piece of music, from the recipe "ADDRESS.sound".
class AudioClip : public Shared {
public:
    AudioClip(std::string address, float length, bool isMusic)
        : address_(std::move(address)), length_(length), isMusic_(isMusic) {}

    const std::string& address() const { return address_; }
    float length() const { return length_; }  ///< seconds; known and exact also when nothing can be heard
    bool isMusic() const { return isMusic_; }

private:
    friend class Audio;
    std::string address_;
    float length_;
    bool isMusic_;
    std::shared_ptr<audio::Sound> sound_;    // short ones stay
    std::weak_ptr<audio::Sound> lastSound_;  // music is large and goes with the last that plays it
};

template <>
struct AssetType<AudioClip> {
    static Ref<AudioClip> read(const std::string& address);
};

}  // namespace engine
