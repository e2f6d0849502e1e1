/*
 * Grants, spends and sets the player's resources, and tells the rest of the game about it. A grant
 * goes through the routes, which return the rows really given, and is then logged unless tracking
 * is off for it. Spending lowers the balance first, then updates quests, publishes the new balance
 * and logs it. Amounts are read back from the same inventory document, so messages and logs carry
 * the balance after the change.
 */
#include "data/operations/PlayerResourceOperation.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/messages/DataMessages.h"
#include "core/tables/looting/ArenaItemPackConfig.h"
#include "core/tables/looting/LootingRarityEquipmentConfig.h"
#include "core/tracking/FirebaseManager.h"
#include "core/types/TypeExtensions.h"
#include "core/util/Constants.h"
#include "core/util/CurrentPlayer.h"
#include "data/documents/LootingRecords.h"
#include "data/documents/PlayerResourceInventoryData.h"
#include "data/operations/QuestManager.h"

namespace Runtime {
namespace {

// Resources other than money are tracked by default; money is tracked unless its type is on the
// ignore list.
bool isTracked(ResourceId resourceId) {
    return resourceId.ResourceType() != ResourceType::Money || !MoneyTypeExtensions::IsIgnoreTracking(resourceId.Id());
}

// Turns spending into quest progress, with the amount as the step: spending 3 lucky wheel spins
// moves SpinWheel quests by 3.
void reportSpending(ResourceId resourceId, const engine::BigInt& amount) {
    // Quests receive the amount after it has passed through a 64-bit integer.
    const engine::BigInt number = amount.toInt64();
    const auto report = [&](QuestType type, int targetId = 0) {
        Get<QuestManager>().UpdateQuests(type, targetId, number);
    };
    switch (resourceId.ResourceType()) {
        case ResourceType::Money:
            // Order matters, because the last branch takes whatever money is left. The three kinds
            // of gold report nothing, and other money reports its own id as the target, so quests
            // can ask for a certain currency.
            if (resourceId == MoneyType::LuckyWheelSpin)
                report(QuestType::SpinWheel);
            else if (resourceId == MoneyType::EventCurrency)
                report(QuestType::SpendEventCurrency);
            else if (resourceId != MoneyType::Gold && resourceId != MoneyType::GoldWorldEvent &&
                     resourceId != MoneyType::GoldEventOffer)
                report(QuestType::SpendMoney, resourceId.Id());
            break;
        case ResourceType::GachaBox:
        case ResourceType::PetGachaBox:
        case ResourceType::StageChest:
        case ResourceType::EventOfferGachaBox:
        case ResourceType::CharacterGachaBox:
            report(QuestType::OpenGacha);
            break;
        default:
            break;
    }
}

}  // namespace

// The inventory and looting references are copied, not moved, because the members and the routes
// both need them.
PlayerResourceOperation::PlayerResourceOperation(engine::Ref<PlayerResourceInventoryData> data,
                                                 engine::Ref<PlayerCostumeOperation> costumeOperation,
                                                 engine::Ref<PlayerPetOperation> petOperation,
                                                 engine::Ref<PlayerShopOperation> shopOperation,
                                                 engine::Ref<PlayerLootingOperation> lootingOperation)
    : _data(data),
      _lootingOperation(lootingOperation),
      _routes(data, std::move(costumeOperation), std::move(petOperation), std::move(shopOperation), lootingOperation) {
    if (!_data->NumberOfGacha) _data->NumberOfGacha = decltype(_data->NumberOfGacha)::make();
}

engine::BigInt PlayerResourceOperation::GetResource(ResourceId resourceId) const {
    return _data->GetResource(resourceId);
}
bool PlayerResourceOperation::IsEnoughResource(ResourceId resourceId, const engine::BigInt& amount) const {
    return GetResource(resourceId) >= amount;
}
bool PlayerResourceOperation::IsEnoughResource(const ResourceData& resource) const {
    return IsEnoughResource(resource.ResourceId(), resource.resourceNumber);
}

ResourceRows PlayerResourceOperation::AddResource(ResourceId resourceId, const engine::BigInt& amount,
                                                  ResourceEarnSourceType source, const std::string& sourceId,
                                                  bool ignoreTracking, bool isIAP, int customEventVisualId) {
    // This box type stands for whichever box belongs to the event's look. It is swapped for a real
    // character box before the grant, so both the routes and the log see the real id.
    if (resourceId.ResourceType() == ResourceType::CharacterGachaBoxBaseEvent) {
        // A visual id of 0 means the caller named none, and the player's current event offer
        // decides.
        const int visualId = customEventVisualId != 0 ? customEventVisualId : CurrentPlayer::EventOfferVisualId();
        const int boxId = EventOfferConstant::GetEventCharacterGachaBox(visualId, resourceId.Id());
        resourceId = ResourceId(ResourceType::CharacterGachaBox, uint16_t(boxId));
    }
    const ResourceRows granted = _routes.Grant(resourceId, amount);
    // An empty result means nothing was granted, so nothing is logged.
    if (granted.empty() || ignoreTracking || !isTracked(resourceId)) return granted;

    const bool isBought = isIAP || source == ResourceEarnSourceType::Iap;
    // A purchase is recognised by the flag or by the source, so either is enough. The two log
    // methods must keep the same signature, as one pointer type has to fit both.
    const auto log = isBought ? &FirebaseManager::LogBuyResourceEvent : &FirebaseManager::LogEarnResourceEvent;
    (Get<FirebaseManager>().*log)(resourceId.ResourceType(), std::to_string(resourceId.Id()), source, sourceId, amount,
                                  GetResource(resourceId));
    return granted;
}
// Takes no visual id, so an event box granted this way follows the current event offer.
ResourceRows PlayerResourceOperation::AddResource(const ResourceData& resource, ResourceEarnSourceType source,
                                                  const std::string& sourceId, bool ignoreTracking, bool isIAP) {
    return AddResource(resource.ResourceId(), resource.resourceNumber, source, sourceId, ignoreTracking, isIAP);
}
// Grants the rows one after another and joins what each gave, in order. Equal resources are not
// merged, so a resource that comes up twice appears in two rows.
ResourceRows PlayerResourceOperation::AddResources(const ResourceRows& resources, ResourceEarnSourceType source,
                                                   const std::string& sourceId, bool ignoreTracking, bool isIAP,
                                                   int customEventVisualId) {
    ResourceRows granted;
    for (const ResourceData& resource : resources) {
        // Rows with an amount of zero are skipped and leave no trace in the result.
        if (IsEmptyReward(resource)) continue;
        const ResourceRows rows = AddResource(resource.ResourceId(), resource.resourceNumber, source, sourceId,
                                              ignoreTracking, isIAP, customEventVisualId);
        granted.insert(granted.end(), rows.begin(), rows.end());
    }
    return granted;
}

void PlayerResourceOperation::RemoveResource(ResourceId resourceId, const engine::BigInt& amount,
                                             ResourceSpendSourceType source, const std::string& sourceId,
                                             bool ignoreTracking) {
    // Must come first: the message and the log below both read the balance again and should show
    // what is left.
    _data->RemoveResource(resourceId, amount);
    // Quests count the spending even when ignoreTracking is true; that flag just silences the log.
    reportSpending(resourceId, amount);
    WorldMessenger::Publish(DataScope{}, UpdatedResourceMessage{resourceId, GetResource(resourceId), false, true});
    if (!ignoreTracking && isTracked(resourceId))
        Get<FirebaseManager>().LogSpendResourceEvent(resourceId.ResourceType(), std::to_string(resourceId.Id()), source,
                                                     sourceId, amount, GetResource(resourceId));
}
void PlayerResourceOperation::RemoveResource(const ResourceData& resource, ResourceSpendSourceType source,
                                             const std::string& sourceId, bool ignoreTracking) {
    RemoveResource(resource.ResourceId(), resource.resourceNumber, source, sourceId, ignoreTracking);
}
// Overwrites the balance without quest progress or logging, and tells listeners only if fireEvent
// is true.
void PlayerResourceOperation::SetResource(ResourceId resourceId, const engine::BigInt& value, bool fireEvent) {
    _data->SetResource(resourceId, value);
    if (fireEvent)
        WorldMessenger::Publish(DataScope{}, UpdatedResourceMessage{resourceId, GetResource(resourceId), false, false});
}

engine::BigInt PlayerResourceOperation::GetTotalGemEarned() const { return _data->TotalGemEarned; }
void PlayerResourceOperation::Gacha(int gachaBoxId, int number) { _data->NumberOfGacha[gachaBoxId] += number; }
// A box that was never counted has no entry and gives 0.
int PlayerResourceOperation::GetCurrentGacha(int gachaBoxId) const {
    const int32_t* opened = _data->NumberOfGacha.find(gachaBoxId);
    return opened ? *opened : 0;
}

const ArenaItemPackConfigItem& PlayerResourceOperation::GetArenaItemPackConfigItem(int packId) const {
    return Get<DataConfigManager>().GetData<ArenaItemPackConfig>()->GetData(packId);
}

// Builds the gear from the pack's equipment, rarity, star and preset stats, and raises its level,
// health and attack to suit the player.
engine::Ref<PlayerLootingEquipmentData> PlayerResourceOperation::CreateNewEquipmentByArenaItemPack(int packId) const {
    const ArenaItemPackConfigItem& pack = GetArenaItemPackConfigItem(packId);
    auto stats = engine::List<PlayerEffectStatData>::make();
    for (const LootingStatPresetConfigItem& preset : pack.presetStats) stats.add({preset.statType, preset.value});
    // It keeps up with what the hero finds by then.
    const int level = std::max(pack.level, _lootingOperation->HighestFoundGearLevel());
    // The gain per level depends on the pack's rarity and star together.
    const auto& step =
        Get<DataConfigManager>().GetData<LootingRarityEquipmentConfig>()->GetData(pack.rarity, pack.star);
    // Never negative, since the level is at least the pack's own. With a pack at level 10, 100 hp,
    // an hpStep of 5 and a highest found level of 14, raised is 4 and the gear gets 120 hp. With a
    // highest found level of 6, it stays at level 10 with 100 hp.
    const float raised = float(level - pack.level);
    return _lootingOperation->CreateNewLootingEquipmentData(pack.equipmentId, level, pack.rarity, pack.star,
                                                            pack.hp + step.hpStep * raised,
                                                            pack.attack + step.atkStep * raised, stats);
}

}  // namespace Runtime
