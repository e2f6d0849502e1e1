#pragma once
#include <memory>
#include <string>

#include "engine/assets/Catalogue.h"
#include "engine/base/Ref.h"

namespace engine {

namespace audio {
class Sound;
}

/// A sound or a piece of music, from the recipe "ADDRESS.sound".
class AudioClip : public Shared {
public:
    AudioClip(std::string address, float length) : address_(std::move(address)), length_(length) {}

    const std::string& address() const { return address_; }
    float length() const { return length_; }  ///< seconds; known and exact also when nothing can be heard

private:
    friend class Audio;
    std::string address_;
    float length_;
    std::shared_ptr<audio::Sound> sound_;
};

template <>
struct AssetType<AudioClip> {
    static Ref<AudioClip> read(const std::string& address);
};

}  // namespace engine
