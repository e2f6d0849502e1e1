#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/looting/LootingUpgrades.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "data/save/SaveLoadManager.h"
#include "features/notifications/NotificationCheck.h"

namespace Runtime {
namespace {

/// Base of the checks of pets, flags, tactical gear and zombies.
struct CollectionCheck : NotificationCheck {
    CollectionCheck(int32_t level, std::initializer_list<ResourceId> watched,
                    std::initializer_list<NotificationMessageType> messageTypes)
        : NotificationCheck(level, watched, messageTypes) {}

    static const PlayerLootingOperation& Collections() { return *Player().PlayerLootingOperation; }
    static bool IsReached(UnlockFeatureType feature) {
        return Player().PlayerTrackingOperation->IsReachedWorldDataForUnlock(feature);
    }
};

struct NotificationCheckCanEnhanceFlag : CollectionCheck {
    NotificationCheckCanEnhanceFlag()
        : CollectionCheck(2, {MoneyType::Thread, MoneyType::GoldThread}, {EnhanceFlag, FinishedPrepareStage}) {}
    bool IsDue() const override {
        const auto isSold = [](LootingUpgrade rise) { return LootingUpgrades::WhyNot(rise) == Refusal::None; };
        return IsReached(UnlockFeatureType::Flag) &&
               (isSold(LootingUpgrade::FlagLevel) || isSold(LootingUpgrade::FlagRarity));
    }
};
NOTIFICATION_CHECK(CanEnhanceFlag, NotificationCheckCanEnhanceFlag);

struct NotificationCheckCanEnhanceTactical : CollectionCheck {
    NotificationCheckCanEnhanceTactical() : CollectionCheck(2, {}, {UpdatedTacticalsNumber}) {}
    bool IsDue() const override { return Collections().CanEnhanceAllTactical(); }
};
NOTIFICATION_CHECK(CanEnhanceTactical, NotificationCheckCanEnhanceTactical);

struct NotificationCheckCanGetMorePet : CollectionCheck {
    NotificationCheckCanGetMorePet() : CollectionCheck(1, {MoneyType::PetTicket}, {FinishedPrepareStage}) {}
    bool IsDue() const override { return IsReached(UnlockFeatureType::BattlePet) && Owns(MoneyType::PetTicket, 15); }
};
NOTIFICATION_CHECK(CanGetMorePet, NotificationCheckCanGetMorePet);

struct NotificationCheckCanGetMoreTacticalByTickets : CollectionCheck {
    NotificationCheckCanGetMoreTacticalByTickets()
        : CollectionCheck(1, {MoneyType::TacticalTicket}, {FinishedPrepareStage}) {}
    bool IsDue() const override {
        return IsReached(UnlockFeatureType::Tactical) &&
               Owns(MoneyType::TacticalTicket, CharacterLootingConstant::TACTICAL_SMALL_TICKETS_REQUIRED);
    }
};
NOTIFICATION_CHECK(CanGetMoreTacticalByTickets, NotificationCheckCanGetMoreTacticalByTickets);

struct NotificationCheckCanGetMoreTacticalByAds : CollectionCheck {
    NotificationCheckCanGetMoreTacticalByAds()
        : CollectionCheck(1, {}, {UpdatedTacticalWatchAds, FinishedPrepareStage}) {}
    bool IsDue() const override {
        return IsReached(UnlockFeatureType::Tactical) && Collections().ShouldWatchAdsTacticalByTimeCondition() &&
               Collections().CurrentDailyWatchedAdsTactical() < CharacterLootingConstant::TACTICAL_DAILY_ADS_LIMIT;
    }
};
NOTIFICATION_CHECK(CanGetMoreTacticalByAds, NotificationCheckCanGetMoreTacticalByAds);

struct NotificationCheckCanLevelUpZombie : CollectionCheck {
    NotificationCheckCanLevelUpZombie() : CollectionCheck(2, {MoneyType::ZombieFood}, {UpdatedZombieNumbers}) {}
    bool IsDue() const override {
        const engine::BigInt food = Player().PlayerResourceOperation->GetResource(MoneyType::ZombieFood);
        return std::ranges::any_of(Collections().ListLootingZombiePets(),
                                   [&](const auto& stack) { return Collections().CanLevelUpZombiePet(stack, food); });
    }
};
NOTIFICATION_CHECK(CanLevelUpZombie, NotificationCheckCanLevelUpZombie);

struct NotificationCheckHaveSlotToEquipZombie : CollectionCheck {
    NotificationCheckHaveSlotToEquipZombie() : CollectionCheck(2, {}, {UpdatedZombieNumbers, FinishedPrepareStage}) {}
    bool IsDue() const override {
        const auto slots = size_t(Collections().GetMaxZombieSlotCanEquipped());
        return Collections().GetDictEquippedZombie().size() < slots &&
               Collections().ListLootingZombiePets().size() >= slots;
    }
};
NOTIFICATION_CHECK(HaveSlotToEquipZombie, NotificationCheckHaveSlotToEquipZombie);

// These never light: no zombie is marked as new, and the other two have no type.

struct NotificationCheckHaveNewZombie : CollectionCheck {
    NotificationCheckHaveNewZombie() : CollectionCheck(2, {}, {UpdatedZombieNumbers}) {}
};
NOTIFICATION_CHECK(HaveNewZombie, NotificationCheckHaveNewZombie);

struct NotificationCheckCanEquipBattlePet : CollectionCheck {
    NotificationCheckCanEquipBattlePet() : CollectionCheck(2, {}, {}) {}
};

struct NotificationCheckCanEquipTactical : engine::Component {
    FIELDS(NotificationCheckCanEquipTactical)
};
COMPONENT(NotificationCheckCanEquipTactical);

}  // namespace
}  // namespace Runtime
