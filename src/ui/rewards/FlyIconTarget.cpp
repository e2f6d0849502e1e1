/*
 * Implements the places where icons land and what happens there on arrival. The manager finds a
 * target by type and kind, the flying control asks for its Position(), and on landing calls
 * Triggered() and then ToggleContainer(true). Most of the small targets here inherit do-nothing
 * answers from one template and override only what differs.
 */
#include "ui/rewards/FlyIconTarget.h"

#include "core/Get.h"
#include "core/audio/AudioManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/SoundIds.h"
#include "core/messages/EventOfferMessages.h"
#include "core/messages/Scopes.h"
#include "core/types/Resources.h"
#include "engine/reflect/FieldLists.h"
#include "engine/tween/ObjectTweens.h"

namespace Runtime {

namespace {

// Grows by up to 0.3 in width and height and swings back within 0.4 seconds.
engine::Tween Jump(const engine::Ref<engine::Object>& target) {
    target->setLocalScale(1);  // a jump that began in the middle of another would end too large
    return engine::punchScale(target, {0.3f, 0.3f, 0}, 0.4f);
}

/// Takes the icons of one type at its own place, hides nothing and does nothing.
template <FlyIconType Type>
struct PlainFlyIconTarget : engine::Component, IBaseFlyIconTriggered {
    bool Receives(FlyIconType type) const override { return type == Type; }
    engine::vec3 Position() const override { return object().position(); }
    void ToggleContainer(bool) override {}
    void Triggered(engine::Ref<FlyIconTriggeredData>) override {}
};

}  // namespace

/// Where the boxes of one kind go.
struct ResourceFlyIconTarget : PlainFlyIconTarget<FlyIconType::Chest> {
    ResourceType _resourceType{};
    engine::Ref<engine::Object> _jumper;  ///< the targets of several kinds share a button

    // Lets several of these targets, all receiving Chest, be told apart by the resource type of
    // the box.
    int32_t Kind() const override { return int32_t(_resourceType); }
    void Triggered(engine::Ref<FlyIconTriggeredData>) override { Jump(_jumper); }

    FIELDS(ResourceFlyIconTarget, _resourceType, _jumper)
};

struct EventOfferManagerFlyIconTarget : PlainFlyIconTarget<FlyIconType::EventOfferManager> {
    FIELDS(EventOfferManagerFlyIconTarget)
};

struct EventOfferRenovateFlyIconTarget : PlainFlyIconTarget<FlyIconType::EventOfferRenovate> {
    FIELDS(EventOfferRenovateFlyIconTarget)
};

struct EventOfferNextStageFlyIconTarget : PlainFlyIconTarget<FlyIconType::EventOfferNextStage> {
    engine::Ref<engine::Object> _posTransform, _particle;

    // Keeps the effect from showing before the first icon has landed.
    void onCreate() override { _particle->setActive(false); }
    // Icons aim at this separate object, not at the one that carries the component.
    engine::vec3 Position() const override { return _posTransform->position(); }
    void Triggered(engine::Ref<FlyIconTriggeredData>) override {
        for (const auto& effect : {_particle, _posTransform}) {
            effect->setActive(false);  // starts its animation anew
            effect->setActive(true);
        }
        // Published after both effects have been restarted, so listeners react to a landing that
        // is already visible.
        WorldMessenger::Publish(EventOfferScope{}, EventOfferNextStageFlyIconReachedTargetMessage{});
    }

    FIELDS(EventOfferNextStageFlyIconTarget, _posTransform, _particle)
};

COMPONENT(SimpleFlyIconTarget);
COMPONENT(ResourceFlyIconTarget);
COMPONENT(EventOfferManagerFlyIconTarget);
COMPONENT(EventOfferRenovateFlyIconTarget);
COMPONENT(EventOfferNextStageFlyIconTarget);

void SimpleFlyIconTarget::describe(engine::Fields<SimpleFlyIconTarget>& f) {
    FIELD_LIST(SimpleFlyIconTarget, _flyIconType, _costumeType, _containers)
    OPTIONAL_LIST(SimpleFlyIconTarget, _actualTransform)
}

void SimpleFlyIconTarget::ToggleContainer(bool enable) {
    for (const engine::Ref<engine::Object>& container : _containers) {
        // Empty entries in the list are allowed and skipped.
        if (!container) continue;
        // Asked before setActive, since afterwards the container would count as active. The sound
        // plays once for each container that really comes back, and not at all for one that was
        // already showing.
        if (enable && !container->active()) run(Get<AudioManager>().PlaySfx(SoundIds::UNBOX_FAST));
        container->setActive(enable);
    }
}

void SimpleFlyIconTarget::Triggered(engine::Ref<FlyIconTriggeredData>) {
    // Stops the jump of an earlier icon, or two tweens would set the same scale at once when icons
    // land in quick succession.
    _tween.kill();
    _tween = Jump(Aim());
}

}  // namespace Runtime
