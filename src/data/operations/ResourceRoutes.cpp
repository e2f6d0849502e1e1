/*
 * Turns one grant of a resource into changes of the player's data and answers with rows for what
 * was given. Grant chooses by the resource's type: some kinds go straight to the operation that
 * keeps them, random kinds are first drawn from a list of candidates, and the rest is counted in
 * the inventory by GiveCounted. Gems and charm coins given as compensation take that last way too,
 * so listeners hear of them. What the id in a resource means depends on its type: it can be an
 * item, a rarity, a tier or a pack.
 */
#include "data/operations/ResourceRoutes.h"

#include <map>

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/messages/DataMessages.h"
#include "core/tables/characters/CostumeConfig.h"
#include "core/tables/looting/ArenaItemPackConfig.h"
#include "core/tables/looting/LootingZombieConfig.h"
#include "core/util/Constants.h"
#include "core/util/CurrentPlayer.h"
#include "core/util/CurrentStage.h"
#include "data/documents/LootingRecords.h"
#include "data/documents/PlayerEventOfferData.h"
#include "data/documents/PlayerResourceInventoryData.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/QuestManager.h"
#include "data/operations/characters/PlayerCostumeOperation.h"
#include "data/operations/characters/PlayerPetOperation.h"
#include "data/operations/characters/PlayerSurvivalFamilyOperation.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/looting/GearPacks.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "data/operations/pvp/PlayerPVPArenaOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {
namespace {

PlayerEventOfferOperation& eventOffer() { return *Get<SaveLoadManager>().PlayerEventOfferOperation; }

bool isInEventWorld() { return CurrentStage::IsEventWorld(); }

// The list must not be empty. The loops that call this check it in their conditions.
int drawOne(const std::vector<int>& candidates) {
    return candidates[size_t(engine::Random::range(0, int(candidates.size())))];
}

/// What was drawn and how often, in the order of the first draws.
using Draws = std::vector<std::pair<int, int>>;

/// `first` is drawn first if it can be drawn at all.
Draws draw(const std::vector<int>& candidates, int count, int first = 0) {
    // The default of 0 has an effect only if 0 is itself a candidate. A `first` that was filtered
    // out of the candidates is ignored here, so callers needn't check it.
    const bool beginsWithFirst = std::find(candidates.begin(), candidates.end(), first) != candidates.end();
    Draws draws;
    // Candidates are put back after each draw, so the same one can come up again. An empty list or
    // a count of 0 gives no draws.
    for (int i = 0; i < count && !candidates.empty(); ++i) {
        const int drawn = i == 0 && beginsWithFirst ? first : drawOne(candidates);
        // Repeated draws are summed up. With 7 as `first` and a count of 3, the draws 7, 4, 7
        // become {7, 2} and {4, 1}.
        const auto known = std::find_if(draws.begin(), draws.end(), [=](const auto& d) { return d.first == drawn; });
        if (known == draws.end())
            draws.emplace_back(drawn, 1);
        else
            ++known->second;
    }
    return draws;
}

std::vector<int> builtEventStalls() {
    std::vector<int> built = eventOffer().BuiltStallIds();
    // Stall 1 stands in when nothing is built, so there is always something to draw, and
    // drawManagers can take the maximum of the list.
    if (built.empty()) built.push_back(1);
    return built;
}

/// Managers of stalls that aren't built yet are left out, and one of whom the player has no spare card comes first.
Draws drawManagers(int count) {
    // Outside the event offer there are no built stalls to go by, so the draw is among fixed ids.
    if (!CurrentPlayer::IsInEventOffer()) return draw({1, 2, 3, 4, 5, 6, 7}, count);
    const std::vector<int> stalls = builtEventStalls();
    const int highestStall = *std::max_element(stalls.begin(), stalls.end());
    std::vector<int> managers;
    int first = 0;
    for (const auto& card : CurrentStage::EventOfferManagerCards()) {
        // Only cards that raise the profit of one stall are held back, and the limit is the
        // highest built stall. With stalls 1, 2 and 4 built, a card for stall 3 passes and one for
        // stall 5 doesn't. Cards of other types always pass.
        if (card.type != EventOfferCardBuffType::BonusProfitStation || card.buffProfitTargetId <= highestStall)
            managers.push_back(card.id);
        const engine::Ref<PlayerEventOfferCharacterData> held = eventOffer().TryGetPlayerManagerData(card.id);
        // The first match in table order is kept. The player must have a record of the manager
        // with no card left in it; a manager without a record doesn't qualify, nor does one that
        // belongs to no stall.
        if (first == 0 && card.buffProfitTargetId != 0 && held && held->CurrentCard == 0) first = card.id;
    }
    return draw(managers, count, first);
}

/// Cards for the manager of the stall that earns most.
Draws chooseManager(int count) {
    const int stallId = CurrentPlayer::IsInEventOffer() ? CurrentStage::HighestProfitPerSecondStallId() : 0;
    // A stall id of 0 means that there is no stall to choose for. It has to be caught here, since
    // cards that belong to no stall have the target 0 and would match it.
    if (stallId == 0) return {};
    for (const auto& card : CurrentStage::EventOfferManagerCards())
        if (card.buffProfitTargetId == stallId) return {{card.id, count}};
    return {};
}

// The type decides both what the rows say and where the cards go: character cards to the managers,
// anything else to the renovations. An empty list of draws changes nothing and gives no rows.
ResourceRows giveEventCards(ResourceType type, const Draws& draws) {
    ResourceRows rows;
    for (const auto& [id, cards] : draws) {
        rows.emplace_back(type, uint16_t(id), cards);
        if (type == ResourceType::EventCharacterCard)
            eventOffer().AddEventOfferManager(id, cards);
        else
            eventOffer().AddEventOfferRenovates(id, cards);
    }
    // One save after the loop covers all the draws.
    if (!rows.empty()) Get<SaveLoadManager>().Save(false, false);
    return rows;
}

/// Zombies of this rarity that the player has met.
std::vector<int> zombiesToDraw(RarityType rarity, int nextBoss) {
    const engine::Ref<LootingZombieConfig> config = Get<DataConfigManager>().GetData<LootingZombieConfig>();
    std::vector<int> zombies;
    // The range is limited by the id, and the caller passes the looting enemy's current number as
    // the limit, which is itself included.
    for (const LootingZombieConfigItem& zombie : config->GetZombies(rarity))
        if (zombie.id <= nextBoss) zombies.push_back(zombie.id);
    if (!zombies.empty()) return zombies;
    // If none of this rarity is within reach, one fixed zombie is offered in its place. A rare
    // draw with a limit of 3, for instance, falls back to zombie 5, provided the config has it.
    // Other rarities have no substitute and leave the list empty.
    static const std::map<RarityType, int> first = {
        {RarityType::Common, 1}, {RarityType::Rare, 5}, {RarityType::Epic, 13}};
    const auto known = first.find(rarity);
    if (known != first.end() && config->map.contains(known->second)) zombies.push_back(known->second);
    return zombies;
}

}  // namespace

ResourceRoutes::ResourceRoutes(engine::Ref<PlayerResourceInventoryData> data,
                               engine::Ref<PlayerCostumeOperation> costumeOperation,
                               engine::Ref<PlayerPetOperation> petOperation,
                               engine::Ref<PlayerShopOperation> shopOperation,
                               engine::Ref<PlayerLootingOperation> lootingOperation)
    : _data(std::move(data)),
      _costumeOperation(std::move(costumeOperation)),
      _petOperation(std::move(petOperation)),
      _shopOperation(std::move(shopOperation)),
      _lootingOperation(std::move(lootingOperation)) {}

// Cases that end in `break` share the last return, which answers the resource and amount as they
// were asked for. The cases with a `return` of their own answer something else than the request,
// such as what was drawn or the money that replaced it.
ResourceRows ResourceRoutes::Grant(ResourceId& resourceId, const engine::BigInt& amount) {
    // These narrower numbers serve the routes that work piece by piece. Money keeps the full
    // `amount`, which may be larger than they can hold.
    const int id = resourceId.Id(), count = amount.toInt32();
    const int64_t longCount = amount.toInt64();
    switch (resourceId.ResourceType()) {
        case ResourceType::Costume:
            _costumeOperation->AddEquipment(id, count, 1, true);
            break;
        case ResourceType::Blueprint:
            // Added one at a time, since the operation takes no count. A count of 0 adds nothing.
            for (int i = 0; i < count; ++i) _costumeOperation->AddBlueprint(id, true);
            break;
        case ResourceType::Pet:
            for (int i = 0; i < count; ++i) _petOperation->AddPet(id, true);
            break;
        case ResourceType::Egg:
            // For eggs the id is a rarity.
            for (int i = 0; i < count; ++i) _petOperation->AddEgg(RarityType(id), true);
            break;
        case ResourceType::BoostProfit:
            _shopOperation->StartBoostProfitBuyTime(NormalProductId(id), amount.toFloat(), isInEventWorld(), false);
            break;
        case ResourceType::Skin:
            Get<SaveLoadManager>().PlayerSurvivalFamilyOperation->AddCardCharacter(id, longCount);
            break;
        case ResourceType::ArenaBell:
            // Sets which bell is used, so the amount plays no part.
            Get<SaveLoadManager>().PlayerPVPArenaOperation->SetBellId(id);
            break;
        case ResourceType::RandomCostume:
            // The id is the rarity to draw from, and `resourceId` is passed on by reference
            // because the draw replaces it.
            return DrawCostumes(resourceId, ResourceType::Costume, count);
        case ResourceType::RandomBlueprint:
            return DrawCostumes(resourceId, ResourceType::Blueprint, count);
        case ResourceType::GivingGold:
            // The amount counts units of gold whose worth depends on the stage: with a unit of
            // 500, an amount of 3 gives 1500.
            return GiveGold(CurrentStage::UnitToGivingGold() * amount);
        case ResourceType::GivingGoldEvent:
            return GiveGold(CurrentStage::UnitToGivingGoldEventMiniGame() * amount);
        case ResourceType::Flag:
            return GiveFlag(id);
        case ResourceType::LootingItemPack:
            return GiveLootingGear(resourceId);
        case ResourceType::LootingSkin:
        case ResourceType::RandomLootingSkin:
            return GiveLootingSkins(resourceId, longCount);
        case ResourceType::RandomZombiePet:
            return DrawZombies(RarityType(id), count);
        case ResourceType::EventCharacterCard:
            return giveEventCards(ResourceType::EventCharacterCard, {{id, count}});
        case ResourceType::RandomEventCharacterCard:
            return giveEventCards(ResourceType::EventCharacterCard, drawManagers(count));
        case ResourceType::OptimizeEventCharacterCard:
            return giveEventCards(ResourceType::EventCharacterCard, chooseManager(count));
        case ResourceType::EventMachineShard:
            return giveEventCards(ResourceType::EventMachineShard, {{id, count}});
        case ResourceType::RandomEventMachineShard:
            return giveEventCards(ResourceType::EventMachineShard, draw(builtEventStalls(), count));
        default:
            GiveCounted(resourceId, amount);
    }
    return {ResourceData(resourceId, amount)};
}

void ResourceRoutes::GiveCounted(ResourceId resourceId, const engine::BigInt& amount) {
    // The balance changes before the quests and listeners below are told, because they may grant
    // again and must find this grant included.
    _data->AddResource(resourceId, amount);
    const auto report = [&](QuestType type, QuestManager::Report how = {}) {
        Get<QuestManager>().UpdateQuests(type, 0, amount, how);
    };
    if (resourceId == MoneyType::EventCurrency) {
        report(QuestType::EarnEventCurrency);
        // Forced, so that this count goes on while a quest waits to be claimed. The report before
        // it stops at that point.
        report(QuestType::GetEventCurrency, {.force = true});
    } else if (resourceId == MoneyType::EventRankCurrency) {
        report(QuestType::EarnCashBoss);
    } else if (resourceId == MoneyType::GoldEventOffer) {
        report(QuestType::EarnCash);
    }
    // The balance is read again here and not remembered from above, so the message also includes
    // what was granted in answer to the quest reports.
    WorldMessenger::Publish(DataScope{},
                            UpdatedResourceMessage{resourceId, _data->GetResource(resourceId), true, false});
}

ResourceRows ResourceRoutes::GiveGold(const engine::BigInt& value) {
    MoneyType target = MoneyType::Gold;
    // The event world is asked first and so wins over the event offer. Plain gold is left for when
    // neither applies.
    if (isInEventWorld())
        target = MoneyType::GoldWorldEvent;
    else if (CurrentPlayer::IsInEventOffer())
        target = MoneyType::GoldEventOffer;
    GiveCounted(target, value);
    // The row names the money that was credited, not the placeholder type that was asked for.
    return {ResourceData(ResourceId(target), value)};
}

ResourceRows ResourceRoutes::DrawCostumes(ResourceId& resourceId, ResourceType drawnType, int count) {
    std::vector<int> costumes;
    // The candidates are collected before the loop, since drawing overwrites `resourceId` and with
    // it the rarity.
    for (const auto& [id, costume] : Get<DataConfigManager>().GetData<CostumeConfig>()->map)
        if (costume.rarityType == RarityType(resourceId.Id())) costumes.push_back(id);
    ResourceRows rows;
    for (int i = 0; i < count && !costumes.empty(); ++i) {
        const int drawn = drawOne(costumes);
        // After the loop the caller's id is that of the last draw. If no costume has the rarity,
        // it stays unchanged and the rows are empty.
        resourceId = ResourceId(drawnType, uint16_t(drawn));
        // Each draw gets a row of its own; repeated ones aren't summed up as they are for event
        // cards.
        rows.emplace_back(resourceId, 1);
        if (drawnType == ResourceType::Costume)
            _costumeOperation->AddEquipment(drawn, 1, 1, true);
        else
            _costumeOperation->AddBlueprint(drawn, true);
    }
    return rows;
}

ResourceRows ResourceRoutes::GiveFlag(int flagId) {
    // A flag can be had only once, so a repeated one is paid out in gems and the rows show the
    // gems alone.
    if (_lootingOperation->HasLootingFlagData(flagId)) {
        GiveCounted(MoneyType::Gem, Constants::UNLOCK_FLAG_GEM);
        return {ResourceData(MoneyType::Gem, Constants::UNLOCK_FLAG_GEM)};
    }
    _lootingOperation->AddFlag(flagId);
    return {ResourceData(ResourceType::Flag, uint16_t(flagId), 1)};
}

ResourceRows ResourceRoutes::GiveLootingGear(ResourceId pack) {
    const auto& resources = *Get<SaveLoadManager>().PlayerResourceOperation;
    // The piece is made before the check because both ways need it: a worse one still gives the
    // player its skin.
    const auto piece = resources.CreateNewEquipmentByArenaItemPack(pack.Id());
    if (!GearPacks::IsWorthWearing(pack.Id())) {  // the hero found a better one since it was offered
        // The answer then holds the rows of the skin, which may include charm coins, followed by
        // the gems. The pack itself isn't listed.
        ResourceRows rows = GiveLootingSkins(ResourceId(ResourceType::LootingSkin, uint16_t(piece->Id)), 1);
        const int gems = resources.GetArenaItemPackConfigItem(pack.Id()).gemsIfWorse;
        GiveCounted(MoneyType::Gem, gems);
        rows.emplace_back(MoneyType::Gem, gems);
        return rows;
    }
    // Adding the piece can yield coins. They are credited here and get a row next to the pack's;
    // with 0 coins the pack is the only row.
    const int64_t coins = _lootingOperation->AddLootingEquipment(piece, true);
    ResourceRows rows{ResourceData(pack, 1)};
    if (coins > 0) {
        GiveCounted(MoneyType::CharmCoin, coins);
        rows.emplace_back(MoneyType::CharmCoin, coins);
    }
    return rows;
}

ResourceRows ResourceRoutes::GiveLootingSkins(ResourceId skin, int64_t number) {
    // For a single skin the id is the skin's own, for a random one it is the tier to draw from.
    const PlayerLootingOperation::AddedSkins added =
        skin.ResourceType() == ResourceType::LootingSkin
            ? _lootingOperation->AddSkins(skin.Id(), number)
            : _lootingOperation->AddSkinsByTier(SkinTierType(skin.Id()), number);
    ResourceRows rows;
    // Only skins that are new to the player get a row. If there are none and no coins either, the
    // answer is empty.
    for (const int skinId : added.NewSkinIds) rows.emplace_back(ResourceType::LootingSkin, uint16_t(skinId), 1);
    if (added.CharmCoins > 0) {
        rows.emplace_back(MoneyType::CharmCoin, added.CharmCoins);
        GiveCounted(MoneyType::CharmCoin, added.CharmCoins);
    }
    return rows;
}

ResourceRows ResourceRoutes::DrawZombies(RarityType rarity, int count) {
    // The list is made once, so all draws of one grant share the same candidates, even if adding a
    // zombie should change what is within reach.
    const std::vector<int> zombies = zombiesToDraw(rarity, _lootingOperation->LootingEnemyIdNumber());
    ResourceRows rows;
    for (int i = 0; i < count && !zombies.empty(); ++i) {
        const int drawn = drawOne(zombies);
        _lootingOperation->AddZombie(drawn, 1, 1, true);
        rows.emplace_back(ResourceType::ZombiePet, uint16_t(drawn), 1);
    }
    return rows;
}

}  // namespace Runtime
