/*
 * Helpers shared by the enemies of a stage: they place a pooled effect, show an amount as floating
 * text, and pay for a zombie. PlaceAmount builds on PlaceEffect, and PayForZombie saves the reward
 * before its money is shown flying.
 */
#include "gameplay/objects/FightEffects.h"

#include "characters/CharacterHUD.h"
#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/Scopes.h"
#include "core/util/StringExtensions.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {

using engine::Ref;
using engine::Task;
using engine::vec3;

// Address and position are taken by value because the rental can outlast the caller's own
// variables. The caller gets the effect only once it stands in its place.
Task<Ref<engine::Object>> PlaceEffect(std::string address, vec3 position, engine::Token token) {
    const Ref<engine::Object> effect = co_await Get<PoolManager>().Rent(address, true, token);
    effect->setPosition(position);
    co_return effect;
}

Task<> PlaceAmount(std::string address, engine::BigInt amount, vec3 position, engine::Token token) {
    const Ref<engine::Object> text = co_await PlaceEffect(address, position, token);
    text->get<CharacterTextDamage>()->InitData(NumberExtensions::GetFormatNumber(amount));
}

void PayForZombie(const ResourceData& reward, const vec3& position) {
    SaveLoadManager& player = Get<SaveLoadManager>();
    // What flies is taken from the rows that were really granted, not from the reward asked for.
    // Rows that are not money are granted and saved but show nothing here.
    const ResourceRows granted =
        player.PlayerResourceOperation->AddResource(reward, ResourceEarnSourceType::KillZombieGameplay);
    player.Save(false, false);
    for (const ResourceData& row : granted)
        if (row.resourceType == ResourceType::Money)
            WorldMessenger::Publish(UIScope{}, DisplayCurrencyParticleMessage{true, row.ResourceNumberBigInt(),
                                                                              position, MoneyType(row.resourceId)});
}

}  // namespace Runtime
