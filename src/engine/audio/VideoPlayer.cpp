/*
 * Reads a film's length and counts frame time up to it, then tells the end once.
 */
#include "engine/audio/VideoPlayer.h"

#include "engine/frame/FrameLoop.h"

namespace engine {

COMPONENT(VideoPlayer);

Ref<VideoClip> AssetType<VideoClip>::read(const std::string& address) {
    const std::string text = the<Catalogue>().read(address, ".video");
    char* end = nullptr;
    const float seconds = std::strtof(text.c_str(), &end);
    // Written as !(seconds > 0) so that NaN is refused as well.
    if (end == text.c_str() || !(seconds > 0))
        throw InputError(the<Catalogue>().file(address, ".video") + ":1: a film's length in seconds is missing");
    return make<VideoClip>(seconds);
}

void VideoPlayer::play() {
    film_ = AssetType<VideoClip>::read(clip);
    playing_ = true;
}

void VideoPlayer::stop() {
    playing_ = false;
    time_ = 0;
}

void VideoPlayer::onUpdate() {
    if (!playing_) return;
    time_ += frameTime().delta;
    if (time_ < film_->length()) return;
    playing_ = false;
    time_ = film_->length();
    // Comes last, with the state settled, so a listener may call play() or stop() without being
    // overwritten.
    onEnd();
}

}  // namespace engine
