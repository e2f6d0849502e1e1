#pragma once
#include "engine/animation/Animator.h"
#include "engine/base/The.h"

namespace engine {

/// Moves all animators of active objects.
class Animators {
public:
    Animators();
    /// Off, time passes and events fire, but no part moves: for hours of play that nobody sees.
    void setPosing(bool posing) { posing_ = posing; }
    bool isPosing() const { return posing_; }
    void poseAll();  ///< before a single picture while posing is off

    /// The clips of a file, read at the first use.
    Ref<ClipSet> clips(const std::string& address);
    void define(const std::string& address, const std::string& text);

private:
    friend class Animator;
    void add(Animator& animator);
    void remove(Animator& animator);
    void step(float delta);

    std::vector<Animator*> running_;
    std::map<std::string, Ref<ClipSet>, std::less<>> clips_;
    bool posing_ = true;
};

}  // namespace engine
