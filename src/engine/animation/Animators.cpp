/*
 * Steps the animators that have added themselves, once a frame in the Animate phase, and keeps one
 * clip set per address for all of them. Removal only blanks an entry, so events may disable or
 * destroy animators while step walks the list; the gaps close afterwards.
 */
#include "engine/animation/Animators.h"

#include "engine/assets/Catalogue.h"
#include "engine/frame/FrameLoop.h"

namespace engine {

Animators::Animators() {
    the<FrameLoop>().add(Phase::Animate, [this] { step(frameTime().delta); });
}

void Animators::add(Animator& animator) {
    animator.place_ = int(running_.size());
    running_.push_back(&animator);
}

void Animators::remove(Animator& animator) {
    if (animator.place_ < 0) return;
    running_[size_t(animator.place_)] = nullptr;  // the gap closes after the next step
    animator.place_ = -1;
}

void Animators::step(float delta) {
    // Animators that an event adds during the walk wait for the next frame.
    const size_t count = running_.size();
    for (size_t i = 0; i < count; ++i) {
        if (!running_[i]) continue;
        const Ref<Animator> animator(running_[i]);  // an event may destroy it
        animator->advance(delta);
        // The entry is blank if an event has just disabled this animator.
        if (posing_ && running_[i] == animator.raw()) animator->pose();
    }
    size_t kept = 0;
    for (Animator* animator : running_) {
        if (!animator) continue;
        animator->place_ = int(kept);
        running_[kept++] = animator;
    }
    running_.resize(kept);
}

void Animators::poseAll() {
    for (Animator* animator : running_)
        if (animator) animator->pose();
}

Ref<ClipSet> Animators::clips(const std::string& address) {
    Ref<ClipSet>& set = clips_[address];
    if (!set) {
        const Catalogue& files = the<Catalogue>();
        set = make<ClipSet>(files.file(address, ".clips"), files.read(address, ".clips"));
    }
    return set;
}

void Animators::define(const std::string& address, const std::string& text) {
    // Animators created earlier keep the set they already hold.
    clips_[address] = make<ClipSet>(address + ".clips", text);
}

}  // namespace engine
