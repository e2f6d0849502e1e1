#include "core/Get.h"
#include "core/config/DataConfigManager.h"
#include "core/tables/looting/LootingBoxCharmLevelConfig.h"
#include "core/tables/looting/LootingBoxLevelConfig.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "data/save/SaveLoadManager.h"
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
    explicit LootingBoxLevelCheck(int32_t level)
        : NotificationCheck(level, {MoneyType::Gem}, {UpdatedCharacterLevel, UpdatedLootingBoxLevel, TickSecond}) {}

    /// The gems for the next level, if nothing else stands in its way.
    static std::optional<int> Price() {
        const PlayerLootingOperation& looting = *Player().PlayerLootingOperation;
        if (looting.IsLootingBoxLevelUp() || looting.IsLootingBoxAtMaxLevel()) return std::nullopt;
        const auto& next =
            Get<DataConfigManager>().GetData<LootingBoxLevelConfig>()->GetData(looting.LootingBoxLevel() + 1);
        if (looting.LootingPlayerLevel() < next.unlockedCharacterLevel) return std::nullopt;
        return next.unlockGemRequired;
    }
};

struct NotificationCheckCanLevelUpLootingBoxFree : LootingBoxLevelCheck {
    NotificationCheckCanLevelUpLootingBoxFree() : LootingBoxLevelCheck(2) {}
    bool IsDue() const override { return Price().value_or(1) < 1; }
};
NOTIFICATION_CHECK(CanLevelUpBoxLootingFree, NotificationCheckCanLevelUpLootingBoxFree);

struct NotificationCheckCanLevelUpLootingBoxByGem : LootingBoxLevelCheck {
    NotificationCheckCanLevelUpLootingBoxByGem() : LootingBoxLevelCheck(1) {}
    bool IsDue() const override {
        const std::optional<int> price = Price();
        return price && Owns(MoneyType::Gem, *price);
    }
};
NOTIFICATION_CHECK(CanLevelUpBoxLootingByGem, NotificationCheckCanLevelUpLootingBoxByGem);

struct NotificationCheckCanLevelUpLootingCharmBox : NotificationCheck {
    NotificationCheckCanLevelUpLootingCharmBox()
        : NotificationCheck(2, {MoneyType::CharmCoin}, {UpdatedCharacterLevel, UpdatedLootingCharmBoxLevel}) {}
    bool IsDue() const override {
        const int level = Player().PlayerLootingOperation->LootingBoxCharmLevel();
        const auto& next = Get<DataConfigManager>().GetData<LootingBoxCharmLevelConfig>()->GetLevelData(level + 1);
        return next.level != 0 && Owns(MoneyType::CharmCoin, next.unlockCoinRequired);
    }
};
NOTIFICATION_CHECK(CanLevelUpBoxLootingCharm, NotificationCheckCanLevelUpLootingCharmBox);

}  // namespace
}  // namespace Runtime
