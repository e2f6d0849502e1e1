/*
 * Animates scenery on the event map: landmarks that grow with the stage and flash their rim on a
 * score change, and a figure that walks a path. The landmark base turns messages into a share from
 * 0 to 1, which its subclasses show as height or brightness. Growth and glow have separate cancel
 * sources, so a new run replaces just its own kind. The walker moves in UpdateTime, while a
 * coroutine handles its stop; two flags shared between them say whether it may walk and whether it
 * may stop again.
 */
#include "gameplay/event_offer/EventOfferDecor.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/DataMessages.h"
#include "core/messages/EventOfferMessages.h"
#include "core/messages/Scopes.h"
#include "core/tables/event_offer/EventsOfferStageRewardsConfig.h"
#include "core/time/TimeManager.h"
#include "core/util/TransformExtensions.h"
#include "engine/animation/Animator.h"
#include "engine/frame/FrameLoop.h"
#include "engine/reflect/FieldLists.h"
#include "engine/render/Model.h"
#include "engine/tween/ObjectTweens.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stalls/StallPanel.h"

namespace Runtime {

using engine::Task;
using engine::Token;

COMPONENT(CthulhuModel);
COMPONENT(EldenRingTreeModel);
COMPONENT(FollowPathAndDoAnim);

/// Ends what ran under it.
static Token Renewed(engine::CancelSource& source) {
    source.cancel();
    // A cancelled source stays cancelled, so the new token has to come from a fresh one.
    source = {};
    return source.token();
}

void EventOfferLandmark::describe(engine::Fields<EventOfferLandmark>& f) {
    FIELD_LIST(EventOfferLandmark, _highestStage, _meshRenderers, _effectGo);
}

void EventOfferLandmark::Initialize() {
    _subscriptions +=
        WorldMessenger::Subscribe<ChangeStageEventOfferMessage>(EventOfferScope{}, [this] { UpdateUI(false); });
    _subscriptions +=
        WorldMessenger::Subscribe<UpdatedResourceMessage>(DataScope{}, [this](const UpdatedResourceMessage& message) {
            if (message.ResourceId == MoneyType::EventRankCurrency) run(UpdateMesh(Renewed(_glow)));
        });
    // The first display jumps straight to the current stage; later stage changes are tweened.
    UpdateUI(true);
}

void EventOfferLandmark::DeInitialize() {
    _subscriptions.dispose();
    _growth.cancel();
    _glow.cancel();
}

void EventOfferLandmark::UpdateUI(bool isInit) {
    const int stage = Get<GameplayManager>().CurrentEventOfferStageConfigItem().rewardId;
    // With a highest stage of 10, stage 4 gives 0.4 and stage 12 is held at 1. The float casts
    // matter, as integer division would give 0 up to stage 9.
    Grow(std::clamp(float(stage) / float(_highestStage), 0.f, 1.f), isInit, Renewed(_growth));
}

Task<> EventOfferLandmark::UpdateMesh(Token token) {
    StallPanel::Replay(*_effectGo);
    // The rim goes quickly to 1, then takes a second to reach 5. A score change in between cancels
    // this run, and the next starts from the value reached so far.
    co_await TweenMaterials("_RimSize", 1, 0.05f, token);
    co_await TweenMaterials("_RimSize", 5, 1, token);
}

void EventOfferLandmark::SetMaterials(const char* name, float value) const {
    for (const auto& model : _meshRenderers) model->ownMaterial().setNumber(name, value);
}

Task<> EventOfferLandmark::TweenMaterials(const char* name, float to, float seconds, Token token) {
    token.throwIfCancelled();
    const engine::Ref<EventOfferLandmark> self(this);
    // The first model supplies the start value for all of them, so the list must not be empty.
    const float from = _meshRenderers.at(0)->ownMaterial().number(name);
    const auto set = [self, name](float value) {
        if (self) self->SetMaterials(name, value);
    };
    co_await engine::tween([from] { return from; }, set, to, seconds).easing(engine::Easing::InOutSine).token(token);
}

void CthulhuModel::Grow(float share, bool atOnce, Token token) {
    engine::vec3 place = _visual->localPosition();
    // Just the height changes. Between -4 and 0, a share of 0.25 gives -3.
    place.y = std::lerp(_lowestTransform->localPosition().y, _highestTransform->localPosition().y, share);
    if (atOnce)
        _visual->setLocalPosition(place);
    else
        engine::tweenLocalPosition(_visual, place, 0.5f).token(token);
}

void EldenRingTreeModel::Grow(float share, bool atOnce, Token token) {
    const float brightness = std::lerp(_lowestBrightness, _highestBrightness, share);
    atOnce ? SetMaterials("_Brightness", brightness) : run(TweenMaterials("_Brightness", brightness, 0.05f, token));
}

// ---- The walker

void FollowPathAndDoAnim::describe(engine::Fields<FollowPathAndDoAnim>& f) {
    FIELD_LIST(FollowPathAndDoAnim, _presentAnimTime, _delayTransitionAnim, _goAnim, _takeActionAnim,
               _takeAnimTransform, _startPoint, _path, _pathEnd, _rotateSpeed, speed, _animators);
}

void FollowPathAndDoAnim::Initialize() {
    // A stop that was cancelled halfway can leave these set, which would keep the figure from
    // walking.
    isPresentingAnim = isIgnorePresentAnim = false;
    distanceTravelled = _path->nearestDistance(_startPoint->position());
    targetDistanceTravelled = _path->nearestDistance(_takeAnimTransform->position());
    // DeInitialize cancels the source, so a second Initialize needs a new one.
    cts = {};
    Get<TimeManager>().RegisterUpdateTime(this);
    SetAnim(_goAnim);
}

void FollowPathAndDoAnim::DeInitialize() {
    cts.cancel();
    Get<TimeManager>().UnRegisterUpdateTime(this);
}

void FollowPathAndDoAnim::SetAnim(const AnimSimpleSetting& settings) const {
    for (const auto& animator : _animators)
        TransformExtensions::SetAnimation(*animator, settings.anim, settings.animSpeed);
}

void FollowPathAndDoAnim::UpdateTime(float deltaTime) {
    const float step = speed * deltaTime;
    const float inLap = std::fmod(distanceTravelled, _path->length());
    // The window is one step to either side, so a frame can't jump over the spot: with speed 5 and
    // 0.02 seconds the step is 0.1, and 9.95 triggers a target at 10.
    if (std::abs(inLap - targetDistanceTravelled) <= step && !isIgnorePresentAnim) run(PresentAnimAsync(cts.token()));
    if (isPresentingAnim) return;
    distanceTravelled = _path->withoutRounds(distanceTravelled + step, _pathEnd);
    object().setPosition(_path->pointAt(distanceTravelled, _pathEnd));
    TurnTowards(_path->rotationAt(distanceTravelled, _pathEnd), deltaTime);
}

float FollowPathAndDoAnim::TurnTowards(const engine::quat& rotation, float deltaTime) const {
    // A quaternion and its negative are the same rotation, hence the absolute value. The cap at 1
    // keeps rounding from pushing acos out of its domain.
    const float closeness = std::min(std::abs(glm::dot(object().rotation(), rotation)), 1.f);
    // With 90 degrees to go, 180 a second and 0.1 seconds, it turns 18 degrees, a slerp of 0.2,
    // and answers 72.
    const float angle = glm::degrees(2 * std::acos(closeness)), turn = std::min(angle, _rotateSpeed * deltaTime);
    // Without the test, a figure already facing the right way would divide by zero.
    if (angle > 0) object().setRotation(glm::slerp(object().rotation(), rotation, turn / angle));
    return angle - turn;
}

Task<> FollowPathAndDoAnim::PresentAnimAsync(Token token) {
    isPresentingAnim = isIgnorePresentAnim = true;
    // The condition itself does the turning, once a frame, until 5 degrees or fewer are left.
    while (TurnTowards(_takeAnimTransform->rotation(), engine::frameTime().delta) > 5)
        co_await engine::nextFrame(token);
    SetAnim(_takeActionAnim);
    co_await engine::delay(_presentAnimTime, token);
    SetAnim(_goAnim);
    co_await engine::delay(_delayTransitionAnim, token);
    // Walking resumes a second before stopping is allowed again. Clearing both flags together
    // would start the action anew while the figure is still within a step of the spot.
    isPresentingAnim = false;
    co_await engine::delay(1, token);  // until it has left the spot
    isIgnorePresentAnim = false;
}

}  // namespace Runtime
