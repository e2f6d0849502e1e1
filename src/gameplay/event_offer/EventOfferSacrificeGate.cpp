/*
 * Throws food at the gate and pays its value as event score when it lands. StartFly launches Fly,
 * which takes a projectile, waits for Arc to carry it over, gives it back to the pool, and then
 * adds the score, saves and shows the amount.
 */
#include "gameplay/event_offer/EventOfferSacrificeGate.h"

#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/audio/AudioManager.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/number/Random.h"
#include "engine/render/Particles.h"
#include "engine/tween/ObjectTweens.h"
#include "gameplay/actors/guests/GuestHoldItem.h"
#include "gameplay/objects/FightEffects.h"

namespace Runtime {

using engine::Ref;
using engine::Task;
using engine::vec3;

COMPONENT(VisualContainerObject);
COMPONENT(EventOfferSacrificeGate);

// A pooled projectile still has the pose of its last flight, so Arc calls this before loading it.
void VisualContainerObject::ResetVisual() {
    _visual->setLocalScale(1);
    _visual->setLocalPosition({});
    _visual->setLocalRotation(engine::NoRotation);
}

void EventOfferSacrificeGate::StartFly(const vec3& from, FoodType food, const engine::BigInt& holdValue) {
    // Once the gate's source is cancelled, no new flight starts.
    if (!_cts.token().isCancelled()) run(Fly(from, food, holdValue, _cts.token()));
}

Task<> EventOfferSacrificeGate::Fly(vec3 from, FoodType food, engine::BigInt holdValue, engine::Token token) {
    const Ref<engine::Object> projectile = co_await PlaceEffect(_projectilePrefab, from, token);
    try {
        co_await Arc(projectile, food, token);
    } catch (const engine::Cancelled&) {
        if (!projectile) throw;  // the whole scene ends
    }
    Get<PoolManager>().Return(projectile);
    // A cancelled flight pays nothing, and neither does a value of zero or less.
    if (token.isCancelled() || holdValue <= 0) co_return;
    if (!_soundFx.empty()) run(Get<AudioManager>().PlaySfx(_soundFx, AudioEnvironmentType::None, 0.6f));
    SaveLoadManager& player = Get<SaveLoadManager>();
    player.PlayerResourceOperation->AddResource(MoneyType::EventRankCurrency, holdValue, ResourceEarnSourceType::None);
    player.SaveForResourceOnly(false, false);
    if (!_textPrefab.empty()) co_await PlaceAmount(_textPrefab, holdValue, _targetFlyTo->position(), token);
}

Task<> EventOfferSacrificeGate::Arc(Ref<engine::Object> projectile, FoodType food, engine::Token token) const {
    constexpr float SECONDS = 1.2f, HEIGHT = 3;
    const vec3 goal = _targetFlyTo->position();
    const Ref<VisualContainerObject> body = projectile->get<VisualContainerObject>();
    body->ResetVisual();
    // Tilted about its way, so that no two arcs are alike.
    projectile->setRotation(glm::angleAxis(glm::radians(engine::Random::range(-60.f, 60.f)),
                                           glm::normalize(goal - projectile->position())));
    const auto sparks = projectile->findAllBelow<engine::Particles>(false);
    // The sparks stay off until the food is in place and a short delay has passed.
    for (const auto& particles : sparks) particles->stop();
    co_await GuestHoldItem::PutInto(body->Load(), food, token);
    co_await engine::delay(0.1f, token);
    for (const auto& particles : sparks) particles->play();
    // The projectile goes straight to the goal while its body rises 3 along its own axis and
    // returns, 0.6 seconds each way. Together they draw the arc, leaning with the projectile's
    // tilt. Both take 1.2 seconds, so awaiting the second covers the first.
    engine::tweenPosition(projectile, goal, SECONDS).token(token);
    co_await engine::tweenLocalAxis(body->Visual(), 1, HEIGHT, SECONDS / 2).loops(2, true).token(token);
}

}  // namespace Runtime
