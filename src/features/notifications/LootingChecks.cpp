/*
 * Decides when the dots for looting, its rewards and the two boxes are due. Box upgrades are
 * judged by LootingUpgrades, so the dots follow the same rules as the upgrades themselves. Waiting
 * rewards are asked of the scene's entities manager instead of the player's saved data.
 */
#include "core/Get.h"
#include "data/operations/looting/LootingUpgrades.h"
#include "features/notifications/NotificationCheck.h"
#include "looting/scene/LootingPVPArenaEntitiesManager.h"

namespace Runtime {
namespace {

struct NotificationCheckCanLoot : NotificationCheck {
    NotificationCheckCanLoot() : NotificationCheck(1, {MoneyType::LootingTicket}, {}) {}
    bool IsDue() const override { return Owns(MoneyType::LootingTicket, 1); }
};
NOTIFICATION_CHECK(CanLoot, NotificationCheckCanLoot);

struct NotificationCheckHaveLootingRewards : NotificationCheck {
    NotificationCheckHaveLootingRewards() : NotificationCheck(3, {}, {UpdateHaveLootingRewards}) {}
    bool IsDue() const override { return Get<LootingPVPArenaEntitiesManager>().IsHaveRewardsToShow(); }
};
NOTIFICATION_CHECK(HaveLootingRewards, NotificationCheckHaveLootingRewards);

/// A level-up ends with no message, hence the tick.
struct LootingBoxLevelCheck : NotificationCheck {
    // The level is a parameter because the free and the paid check share everything else they
    // watch.
    explicit LootingBoxLevelCheck(int32_t level)
        : NotificationCheck(level, {MoneyType::Gem}, {UpdatedCharacterLevel, UpdatedLootingBoxLevel, TickSecond}) {}

    static bool IsSold() { return LootingUpgrades::WhyNot(LootingUpgrade::Box) == Refusal::None; }
};

struct NotificationCheckCanLevelUpLootingBoxFree : LootingBoxLevelCheck {
    NotificationCheckCanLevelUpLootingBoxFree() : LootingBoxLevelCheck(2) {}
    // Less than 1 means that the level costs nothing. A price of 0 lights this dot and the gem dot
    // together; a price of 30 that the player can pay lights only the gem dot.
    bool IsDue() const override { return IsSold() && LootingUpgrades::Price(LootingUpgrade::Box).resourceNumber < 1; }
};
NOTIFICATION_CHECK(CanLevelUpBoxLootingFree, NotificationCheckCanLevelUpLootingBoxFree);

struct NotificationCheckCanLevelUpLootingBoxByGem : LootingBoxLevelCheck {
    NotificationCheckCanLevelUpLootingBoxByGem() : LootingBoxLevelCheck(1) {}
    bool IsDue() const override { return IsSold(); }
};
NOTIFICATION_CHECK(CanLevelUpBoxLootingByGem, NotificationCheckCanLevelUpLootingBoxByGem);

struct NotificationCheckCanLevelUpLootingCharmBox : NotificationCheck {
    NotificationCheckCanLevelUpLootingCharmBox()
        : NotificationCheck(2, {MoneyType::CharmCoin}, {UpdatedCharacterLevel, UpdatedLootingCharmBoxLevel}) {}
    // Charm upgrades listen for their own level message and need no tick.
    bool IsDue() const override { return LootingUpgrades::WhyNot(LootingUpgrade::Charm) == Refusal::None; }
};
NOTIFICATION_CHECK(CanLevelUpBoxLootingCharm, NotificationCheckCanLevelUpLootingCharmBox);

}  // namespace
}  // namespace Runtime
