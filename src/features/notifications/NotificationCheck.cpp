/*
 * Turns the abstract message types that checks name into real subscriptions, and implements what
 * checks have in common. `SOURCES` maps a `NotificationMessageType` to functions that subscribe to
 * one bus message each; `AddSubscribers` walks a check's types, skips those already in the
 * caller's set and stores the resulting subscriptions with the caller. Message contents are
 * dropped on the way: a message only says that something may have changed, and `CheckUpdate` then
 * reads the player's data anew. A new message type therefore needs both an enum value and a row
 * here before a check can hear it.
 */
#include "features/notifications/NotificationCheck.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/ArenaMessages.h"
#include "core/messages/CharacterMessages.h"
#include "core/messages/DataMessages.h"
#include "core/messages/EventMessages.h"
#include "core/messages/EventOfferMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/LootingMessages.h"
#include "core/messages/QuestMessages.h"
#include "core/messages/RowMessages.h"
#include "core/messages/ShopMessages.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {
namespace NotificationMessages {
namespace {

using Type = NotificationMessageType;
using Action = std::function<void()>;

// Makes one plain function for each pair of scope and message, so that a table row can point to
// it. The scope matters as much as the message: `EventOfferUpdatedShopDailyRewardMessage` has one
// row for `EventOfferScope` and another for `DataScope`, so that it is heard on both.
template <class Scope, class Record>
engine::Subscription Hear(const Action& action) {
    // The action takes no arguments, so the message's contents don't reach the listener. The
    // returned subscription has to be kept by the caller, which decides when the listening ends.
    return WorldMessenger::Subscribe<Record>(Scope{}, action);
}

// Quests of all groups share `UpdateQuestClaimStateMessage`, and the group itself serves as the
// scope. A check for the boats' quests is thus not asked again when a daily task changes.
template <QuestGroupType group>
engine::Subscription HearQuests(const Action& action) {
    // The group is passed as a value, where `Hear` passes an empty scope object.
    return WorldMessenger::Subscribe<UpdateQuestClaimStateMessage>(group, action);
}

// One row of the table. Rows with the same type add up: `UpdateLuckyDrawState` stands for two
// messages, and a check that names it once hears both.
struct Source {
    Type type;
    // A bare function pointer and not a `std::function`, which lets the whole table be
    // `constexpr`: it needs no start-up code and is ready during static initialization.
    engine::Subscription (*subscribe)(const Action&);
};

/// A type may have several rows, or none.
constexpr Source SOURCES[] = {
    {Type::UpdatedStallLevel, Hear<DataScope, UpdatedStallLevelMessage>},
    {Type::UpdatedEquipment, Hear<EquipmentScope, UpdatedEquipmentMessage>},
    {Type::ChangeEquipmentNumber, Hear<EquipmentScope, ChangeEquipmentsNumberMessage>},
    {Type::FinishedPrepareStage, Hear<GameplayScope, FinishedPrepareStageMessage>},
    {Type::UpdatedVault, Hear<VaultScope, UpdatedVaultItemMessage>},
    {Type::TickSecond, Hear<DataScope, TickSecondMessage>},
    {Type::UpdateShopInDayState, Hear<DataScope, UpdatedShopDailyRewardMessage>},
    {Type::UpdateLuckyDrawState, Hear<DataScope, UpdatedLuckyDrawNumberMessage>},
    {Type::UpdateLuckyDrawState, Hear<DataScope, UpdatedLuckyDrawMessage>},
    {Type::UpdateOnlineStreakState, Hear<DataScope, UpdatedOnlineStreakMessage>},
    {Type::UpdateClaimHoursState, Hear<DataScope, UpdatedClaimHourRewardMessage>},
    {Type::UpdateDailyBattlePassQuestState, HearQuests<QuestGroupType::DailyBattlePass>},
    {Type::UpdateDailyBattlePassState, Hear<DataScope, UpdatedDailyBattlePassMessage>},
    {Type::UpdateDailyTaskState, HearQuests<QuestGroupType::DailyTasks>},
    {Type::UpdateSevenDaysReward, Hear<DataScope, UpdatedSevenDaysRewardMessage>},
    {Type::UpdateDailyTasks, Hear<DataScope, UpdatedDailyTasksMessage>},
    {Type::UpdateReturnRewardQuest, HearQuests<QuestGroupType::ReturnReward>},
    {Type::UpdateReturnReward, Hear<DataScope, UpdatedReturnRewardMessage>},
    {Type::UpdateHaveLootingRewards, Hear<LootingScope, UpdatedHaveLootingRewardsToShowMessage>},
    {Type::UpdatedTacticalsNumber, Hear<LootingScope, ChangeLootingTacticalEquipmentsNumberMessage>},
    {Type::UpdatedTacticalsNumber, Hear<LootingScope, UpdatedLootingTacticalEquipmentMessage>},
    {Type::UpdatedTacticalWatchAds, Hear<LootingScope, UpdatedTacticalWatchAdsMessage>},
    {Type::UpdateArenaQuestState, HearQuests<QuestGroupType::Arena>},
    {Type::UpdateClaimMasterMilestoneState, Hear<PVPArenaScope, UpdatedClaimMasterMilestoneStateMessage>},
    {Type::UpdatePVPDay, Hear<PVPArenaScope, UpdatePVPDayMessage>},
    {Type::UpdatePVPSeason, Hear<PVPArenaScope, UpdatePVPSeasonMessage>},
    {Type::UpdatePVPDayRewards, Hear<PVPArenaScope, UpdatePVPDayRewardsMessage>},
    {Type::UpdateClickedArenaSeasonRewards, Hear<PVPArenaScope, ClickedArenaRankRewardsMessage>},
    {Type::UpdatedHiddenStash, Hear<DataScope, UpdatedHiddenStashMessage>},
    {Type::UpdatedUserId, Hear<DataScope, UpdateUserIdMessage>},
    {Type::UpdatedOtherData, Hear<DataScope, UpdateOtherDataMessage>},
    {Type::UpdatedBunkerClub, Hear<DataScope, UpdatedBunkerClubMessage>},
    {Type::UpdatedSkipAdsSub, Hear<DataScope, UpdatedSubscriptionMessage>},
    {Type::UpdatedPiggyBank, Hear<ShopScope, UpdatePiggyBankMessage>},
    {Type::UpdatedCharacterLevel, Hear<LootingScope, UpdateCharacterLevelUpMessage>},
    {Type::UpdatedLootingBoxLevel, Hear<LootingScope, UpgradedLootingBoxMessage>},
    {Type::UpdatedLootingCharmBoxLevel, Hear<LootingScope, UpgradedLootingBoxCharmMessage>},
    {Type::UpdateUpsaleState, Hear<ShopScope, UpdateUpsaleTriggeredMessage>},
    {Type::UpdateUpsaleState, Hear<ShopScope, UpdateUpsaleClaimedMessage>},
    {Type::UpdatedCharacterMessage, Hear<CharacterScope, UpdatedCharacterMessage>},
    {Type::UpdatedCharacterFamilyMessage, Hear<CharacterScope, UpdatedCharacterFamilyMessage>},
    {Type::UpdatedBoughtIAP, Hear<ShopScope, BoughtIAPMessage>},
    {Type::EnhanceFlag, Hear<LootingScope, LevelUpFlagMessage>},
    {Type::UpdatedTriggeredFeature, Hear<DataScope, TriggeredFeatureMessage>},
    {Type::UpdatedRenovateCardEventOffer, Hear<EventOfferScope, EventOfferUpdatedRenovateMessage>},
    {Type::UpdatedManagerCardEventOffer, Hear<EventOfferScope, EventOfferUpdatedManagerMessage>},
    {Type::UpdatedShopInDayStateEventOffer, Hear<EventOfferScope, EventOfferUpdatedShopDailyRewardMessage>},
    {Type::UpdatedShopInDayStateEventOffer, Hear<DataScope, EventOfferUpdatedShopDailyRewardMessage>},
    {Type::UpdatedHaveNewStageEventOffer, Hear<EventOfferScope, EventOfferHaveNewStageRewardsMessage>},
    {Type::UpdateMiniEventBattlePassState, Hear<MiniGameBattlePassScope, UpdatedMiniGameBattlePassMessage>},
    {Type::UpdateMiniEventDailyReward, Hear<MiniEventScope, UpdateMiniEventDailyRewardMessage>},
    {Type::UpdateMiniEventWatchAdsGetCoinState, Hear<MiniEventScope, UpdateMiniEventWatchAdsStateMessage>},
    {Type::UpdateBoatBreakerClaimBoatState, Hear<BoatBreakerScope, UpdateBoatClaimStateMessage>},
    {Type::UpdateBoatBreakerClaimProgressState, Hear<BoatBreakerScope, UpdateBoatBreakerProgressStateMessage>},
    {Type::UpdatedBoatBreakerQuestState, HearQuests<QuestGroupType::BoatBreaker>},
    {Type::UpdateEasterEggClaimProgressState, Hear<EasterEggScope, UpdateEasterEggProgressStateMessage>},
    {Type::UpdatedEasterEggQuestState, HearQuests<QuestGroupType::EasterEgg>},
    {Type::UpdatedEasterEggSetState, Hear<EasterEggScope, UpdateEasterEggClaimSetStateMessage>},
    {Type::UpdateSlotMachineClaimProgressState, Hear<SlotMachineScope, UpdateSlotMachineProgressStateMessage>},
    {Type::UpdatedSlotMachineQuestState, HearQuests<QuestGroupType::SlotMachine>},
    {Type::UpdatedSlotMachineSetState, Hear<SlotMachineScope, UpdateSlotMachineClaimSetStateMessage>},
    {Type::UpdatedEventOfferMiniGameRank, Hear<EventOfferScope, EventOfferMiniGameRankUpdateMessage>},
    {Type::UpdatedEventOfferUnlockStallPack, Hear<EventOfferScope, EventOfferUnlockStallsPackUpdateMessage>},
    {Type::UpdatedZombieHuntQuestState, HearQuests<QuestGroupType::ZombieHunt>},
    {Type::UpdatedZombieHuntBuff, Hear<ZombieHuntScope, UpdateZombieHuntBuffMessage>},
    {Type::UpdatedZombieHuntClaimProgressState, Hear<ZombieHuntScope, UpdateZombieHuntProgressStateMessage>},
    {Type::UpdatedZombieNumbers, Hear<LootingScope, ChangeZombiePetsNumberMessage>},
    {Type::UpdatedMiniEventReward, Hear<MiniEventScope, UpdateMiniEventRankRewardsMessage>},
    {Type::UpdatedOnboardReward, Hear<DataScope, UpdatedOnboardQuestRewardMessage>},
    {Type::UpdatedOnboardQuests, HearQuests<QuestGroupType::OnboardQuest>},
    {Type::UpdatedAchievementQuests, HearQuests<QuestGroupType::Achievement>},
    {Type::UpdatedAchievementMilestones, Hear<DataScope, LifeTimeAchievementMilestoneClaimedMessage>},
    {Type::UpdatedLifetimeBattlePassRewards, Hear<DataScope, LifeTimeBattlePassMilestoneUpdatedMessage>},
    {Type::UpdatedVIPLevel, Hear<DataScope, VipLevelUpMessage>},
    {Type::UpdatedVIPIntervalReward, Hear<DataScope, VipIntervalRewardUpdatedMessage>},
    {Type::UpdatedMiniEventLuckyWheelMilestone, Hear<MiniEventScope, UpdatedMiniEventLuckyWheelMilestoneMessage>},
    {Type::UpdateEventRustQuestTactical, HearQuests<QuestGroupType::RushTactical>},
    {Type::UpdateEventRushQuestLooting, HearQuests<QuestGroupType::RushLooting>},
    {Type::UpdateEventRushQuestFeedPet, HearQuests<QuestGroupType::RushFeedPet>},
    {Type::UpdateEventRushQuestWinArena, HearQuests<QuestGroupType::RushWinArena>},
    {Type::UpdateEventRushQuestStar, HearQuests<QuestGroupType::RushStar>},
    {Type::UpdateEventRushQuestEventCurrency, HearQuests<QuestGroupType::RushEventCurrency>},
    {Type::UpdateEventRushSeason, Hear<EventRushScope, UpdateEventRushSeasonMessage>},
    {Type::UpdateEventRushRankRewards, Hear<EventRushScope, UpdatedEventRushRankRewardsMessage>},
    {Type::UpdatedUpgrade, Hear<DataScope, UpdatedUpgradeMessage>},
    {Type::UpdatedBattlePets, Hear<LootingScope, ChangeLootingPetsNumberMessage>},
    {Type::UpdatedBattlePets, Hear<LootingScope, UpdatedLootingPetMessage>},
    {Type::UpdatedFlags, Hear<LootingScope, ChangeLootingFlagsNumberMessage>},
    {Type::UpdatedFlags, Hear<LootingScope, EquipFlagMessage>},
    {Type::UpdatedLootingSkins, Hear<LootingScope, ChangeLootingSkinsNumberMessage>},
    {Type::UpdatedLootingSkins, Hear<LootingScope, ChangeLootingSkinMessage>},
    {Type::UpdatedPets, Hear<PetScope, ChangePetsNumberMessage>},
    {Type::UpdatedPets, Hear<PetScope, UpdatedPetMessage>},
};

}  // namespace
}  // namespace NotificationMessages

// Copies both lists into vectors, because the array behind an `initializer_list` ends with the
// constructor call. Duplicates are not removed here; the icon filters repeated resources, and
// `AddSubscribers` filters repeated types.
NotificationCheck::NotificationCheck(int32_t level, std::initializer_list<ResourceId> watched,
                                     std::initializer_list<NotificationMessageType> messageTypes)
    : _level(level), _watched(watched), _messageTypes(messageTypes) {}

// Hands out a copy, so a caller can't change what the check watches. An empty list means that no
// change of balance concerns it.
std::vector<ResourceId> NotificationCheck::ResourceIdChecks() const { return _watched; }

// The set is shared between the checks of one listener, so a type named by several of them is
// subscribed once. The handler given with the first of these checks then serves the others too, so
// the caller has to pass one that asks all its checks again. The set and the subscriptions belong
// together: once the subscriptions are disposed, a fresh set is needed, or the types still in it
// would be skipped and never heard again.
void NotificationCheck::AddSubscribers(std::set<NotificationMessageType>& notificationMessageTypes,
                                       engine::Subscriptions& subscriptions, std::function<void()> handleAction) const {
    // Calling an empty `std::function` throws `std::bad_function_call`, so a missing handler
    // becomes one that does nothing.
    if (!handleAction) handleAction = [] {};
    for (const NotificationMessageType type : _messageTypes) {
        // `insert` tests and marks in one step; `second` is false if the type was there already.
        // If check A names `TickSecond` and check B names it again, B adds nothing for it.
        if (!notificationMessageTypes.insert(type).second) continue;
        // Goes through the whole table without stopping at the first match, since a type may have
        // several rows. A type without a row subscribes nothing, but it stays in the set.
        for (const NotificationMessages::Source& source : NotificationMessages::SOURCES)
            if (source.type == type) subscriptions += source.subscribe(handleAction);
    }
}

// Wraps the synchronous answer in a task, so that callers can await all checks alike, including
// those that have to load something. This version waits for nothing and so has no use for the
// token. A check that overrides neither this nor `IsDue` is never due.
engine::Task<bool> NotificationCheck::CheckUpdate(engine::Token) { co_return IsDue(); }

// Fetches the manager anew on each call; nothing is cached in the check, which may outlive the
// data it has read.
SaveLoadManager& NotificationCheck::Player() { return Get<SaveLoadManager>(); }

// True when the balance covers `amount`. It only asks and spends nothing, so checks may call it as
// often as they are asked.
bool NotificationCheck::Owns(ResourceId id, const engine::BigInt& amount) {
    return Player().PlayerResourceOperation->IsEnoughResource(id, amount);
}

}  // namespace Runtime
