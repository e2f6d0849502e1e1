/*
 * Sends currency flying across the screen and books it on the player's resources; an amount of
 * zero or less shows no flight, yet PayMoney still hands it to AddResource.
 */
#include "shop/ads/AdRewardModal.h"

#include "core/bus/WorldMessenger.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/Scopes.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {

void FlyMoney(MoneyType money, const engine::BigInt& amount, engine::vec3 from) {
    if (amount > 0) WorldMessenger::Publish(UIScope{}, DisplayCurrencyParticleMessage{false, amount, from, money, 0});
}

void PayMoney(MoneyType money, const engine::BigInt& amount, ResourceEarnSourceType source, engine::vec3 from) {
    FlyMoney(money, amount, from);
    Get<SaveLoadManager>().PlayerResourceOperation->AddResource(money, amount, source);
}

}  // namespace Runtime
