/*
 * Swaps the rented model below its object and plays clips on it. Show clears the old model, rents
 * the new one and compares request numbers after the wait. The animator is looked up at each use,
 * because the model can change between calls.
 */
#include "looting/fighters/ModelHolder.h"

#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/util/Constants.h"
#include "core/util/TransformExtensions.h"
#include "engine/animation/Animator.h"

namespace Runtime::Looting {

using engine::Object;
using engine::Ref;

COMPONENT(ModelHolder);

engine::Task<Ref<Object>> ModelHolder::Show(std::string address, engine::Token token) {
    Clear();
    const uint32_t request = _request;
    const Ref<Object> model = co_await Get<PoolManager>().Rent(std::move(address), false, token);
    // Each Clear raises the number, even one without a new Show. If this call took 4 and it is 5
    // by now, the model is late and goes back unseen.
    if (request != _request) {
        Get<PoolManager>().Return(model);
        co_return nullptr;
    }
    model->setParent(&object(), false);
    TransformExtensions::SetUpVisual(*model, false);
    // Last, so that it isn't seen before it sits in its place.
    model->setActive(true);
    co_return model;
}

void ModelHolder::Clear() {
    ++_request;
    if (const auto animator = Animator()) animator->speed = 1;  // a window may show it next
    Get<PoolManager>().ReturnChildren(object());
}

Ref<engine::Animator> ModelHolder::Animator() const { return object().findBelow<engine::Animator>(true); }

bool ModelHolder::IsPlaying(const std::string& clip) const {
    const auto animator = Animator();
    return animator && animator->state() == clip;
}

void ModelHolder::Play(const std::string& clip, float speed, bool forceUpdate) {
    const auto animator = Animator();
    if (!animator) return;
    animator->speed = speed;
    if (forceUpdate || animator->state() != clip) animator->play(clip, 0);
}

float ModelHolder::Capped(float speed) { return std::min(speed, float(Constants::MAX_ANIM_SPEED)); }

}  // namespace Runtime::Looting
