#pragma once
#include <string>

#include "engine/scene/Object.h"
#include "engine/task/Task.h"

namespace engine {
class Animator;
}

namespace Runtime::Looting {

/// Shows one rented model below its object: a boss, a pet, a flag, a backdrop. The last request wins.
class ModelHolder : public engine::Component {
public:
    /// Gives the former one back first. Answers nothing when a later request has overtaken it.
    engine::Task<engine::Ref<engine::Object>> Show(std::string address, engine::Token token);
    void Clear();

    bool IsPlaying(const std::string& clip) const;
    /// The clip that plays already only changes its speed, unless forced. Nothing without a model.
    void Play(const std::string& clip, float speed, bool forceUpdate);
    /// Faster than this, limbs only flicker.
    static float Capped(float speed);

    FIELDS(ModelHolder)

private:
    engine::Ref<engine::Animator> Animator() const;

    uint32_t _request = 0;
};

}  // namespace Runtime::Looting
