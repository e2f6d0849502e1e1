/*
 * Decides when the dots for flags, tactical gear, battle pets, zombies and skin sets are due. Some
 * checks ask whether something can be bought or raised, others whether a better piece is waiting
 * to be equipped. They read the looting operation, the resource balances and the upgrade rules,
 * and change nothing. The checks that ask IsReached also listen for FinishedPrepareStage, because
 * progress alone can open the feature; keep the two together when adding one.
 */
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
    // Takes the level first, then the resources whose balance matters, then the messages that may
    // change the answer.
    CollectionCheck(int32_t level, std::initializer_list<ResourceId> watched,
                    std::initializer_list<NotificationMessageType> messageTypes)
        : NotificationCheck(level, watched, messageTypes) {}

    static const PlayerLootingOperation& Collections() { return *Player().PlayerLootingOperation; }
    // Shared gate for features that world progress unlocks. It is asked first, so a locked feature
    // ends the question before any stock is looked at.
    static bool IsReached(UnlockFeatureType feature) {
        return Player().PlayerTrackingOperation->IsReachedWorldDataForUnlock(feature);
    }
};

struct NotificationCheckCanEnhanceFlag : CollectionCheck {
    NotificationCheckCanEnhanceFlag()
        : CollectionCheck(2, {MoneyType::Thread, MoneyType::GoldThread}, {EnhanceFlag, FinishedPrepareStage}) {}
    bool IsDue() const override {
        // WhyNot gives the reason an upgrade is refused, so None means it can be had now. Asking
        // it here keeps the dot in step with the upgrade rules without repeating their conditions.
        const auto isSold = [](LootingUpgrade rise) { return LootingUpgrades::WhyNot(rise) == Refusal::None; };
        // Either way of improving the flag is enough. Level and rarity share this one dot, which
        // is why both kinds of thread are watched.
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
    // Asks for 15 tickets at once, so the dot does not light for a single one.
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
        // Both limits must leave room: the time condition has to hold, and the count must be
        // strictly below the daily limit. With a limit of 5, four ads watched still light the dot
        // and five do not.
        return IsReached(UnlockFeatureType::Tactical) && Collections().ShouldWatchAdsTacticalByTimeCondition() &&
               Collections().CurrentDailyWatchedAdsTactical() < CharacterLootingConstant::TACTICAL_DAILY_ADS_LIMIT;
    }
};
NOTIFICATION_CHECK(CanGetMoreTacticalByAds, NotificationCheckCanGetMoreTacticalByAds);

struct NotificationCheckCanLevelUpZombie : CollectionCheck {
    NotificationCheckCanLevelUpZombie() : CollectionCheck(2, {MoneyType::ZombieFood}, {UpdatedZombieNumbers}) {}
    bool IsDue() const override {
        // The balance is read once and handed to every stack. Each stack is tested against the
        // whole amount, not a share of it, so the dot promises one level-up and not one for each
        // stack.
        const engine::BigInt food = Player().PlayerResourceOperation->GetResource(MoneyType::ZombieFood);
        // Stops at the first stack that can rise; with no zombies at all the answer is false.
        return std::ranges::any_of(Collections().ListLootingZombiePets(),
                                   [&](const auto& stack) { return Collections().CanLevelUpZombiePet(stack, food); });
    }
};
NOTIFICATION_CHECK(CanLevelUpZombie, NotificationCheckCanLevelUpZombie);

// ---- What makes the hero stronger as soon as he uses it

struct NotificationCheckHaveSlotToEquipZombie : CollectionCheck {
    NotificationCheckHaveSlotToEquipZombie() : CollectionCheck(2, {}, {UpdatedZombieNumbers, FinishedPrepareStage}) {}
    // Lights for a better zombie, whatever the struct's name says of slots; which zombie it is
    // gets dropped.
    bool IsDue() const override { return bool(Collections().BetterZombie()); }
};
NOTIFICATION_CHECK(HaveSlotToEquipZombie, NotificationCheckHaveSlotToEquipZombie);

struct NotificationCheckCanEquipTactical : CollectionCheck {
    NotificationCheckCanEquipTactical() : CollectionCheck(2, {}, {UpdatedTacticalsNumber, FinishedPrepareStage}) {}
    bool IsDue() const override {
        // The gate comes before the search, so better gear in a locked feature shows no dot.
        return IsReached(UnlockFeatureType::Tactical) && bool(Collections().BetterTactical());
    }
};
NOTIFICATION_CHECK(CanEquipTactical, NotificationCheckCanEquipTactical);

struct NotificationCheckCanEquipBattlePet : CollectionCheck {
    NotificationCheckCanEquipBattlePet() : CollectionCheck(2, {}, {UpdatedBattlePets, FinishedPrepareStage}) {}
    // Follows the same pattern as the tactical check, with the battle pets' own unlock and
    // message.
    bool IsDue() const override { return IsReached(UnlockFeatureType::BattlePet) && bool(Collections().BetterPet()); }
};
NOTIFICATION_CHECK(CanEquipBattlePet, NotificationCheckCanEquipBattlePet);

struct NotificationCheckCanEquipFlag : CollectionCheck {
    NotificationCheckCanEquipFlag() : CollectionCheck(2, {}, {UpdatedFlags, FinishedPrepareStage}) {}
    // Needs no thread, unlike the enhancement check, so no resource is watched.
    bool IsDue() const override { return IsReached(UnlockFeatureType::Flag) && bool(Collections().BetterFlag()); }
};
NOTIFICATION_CHECK(CanEquipFlag, NotificationCheckCanEquipFlag);

struct NotificationCheckCanWearSkinSet : CollectionCheck {
    NotificationCheckCanWearSkinSet() : CollectionCheck(2, {}, {UpdatedLootingSkins}) {}
    // The answer is a number in which 0 means that no better set exists, hence the comparison.
    bool IsDue() const override { return Collections().BetterSkinSet() != 0; }
};
NOTIFICATION_CHECK(CanWearSkinSet, NotificationCheckCanWearSkinSet);

/// It never lights: no zombie is marked as new.
struct NotificationCheckHaveNewZombie : CollectionCheck {
    // IsDue is not overridden, so the base's answer stands. The check is registered all the same.
    NotificationCheckHaveNewZombie() : CollectionCheck(2, {}, {UpdatedZombieNumbers}) {}
};
NOTIFICATION_CHECK(HaveNewZombie, NotificationCheckHaveNewZombie);

}  // namespace
}  // namespace Runtime
