#pragma once
#include <string>
#include <vector>

#include "core/resources/ResourceId.h"
#include "core/types/Actors.h"
#include "core/types/Events.h"
#include "core/types/Foods.h"
#include "core/types/Quests.h"
#include "core/types/Resources.h"
#include "core/types/Tutorials.h"

namespace Runtime {

struct ArenaItemPackConfigItem;
struct CharacterConfigItem;
struct CostumeConfigItem;
struct LootingEquipmentConfigItem;
struct LootingZombieConfigItem;

// Questions about the enumerations of the saved data.

struct EventIdExtenstions {
    static int GetBadgeId(EventId eventId, EventMode mode) { return int(eventId) * 10 + int(mode); }
    static int GetWorldId(EventId eventId);
    static std::vector<EventId> GetYearlyEventIds();
    static bool IsMiniEvent(EventId eventId);
    static bool IsWorldEventHaveManyStages(EventId) { return false; }
};

struct MoneyTypeExtensions {
    static MoneyType GetLuckeyWheelSpinMoneyType(EventId) { return MoneyType::MiniEventLuckyWheelSpin; }
    /// Left out of the analytics; also answers for a whole raw resource key of money.
    static bool IsIgnoreTracking(uint32_t moneyTypeId);
    static bool IsBoatBreakerPlayCurrency(MoneyType moneyType);
    static bool IsEasterEggPlayCurrency(MoneyType moneyType);
    static bool IsSlotMachinePlayCurrency(MoneyType moneyType);
    static std::vector<MoneyType> EasterEggsMilestonCurrencies();
    static std::vector<MoneyType> SlotMachineMilestoneCurrencies();
    static std::vector<MoneyType> EasterEggBattlePassCurrencies();
    static std::vector<MoneyType> SlotMachineBattlePassCurrencies();
    static std::vector<MoneyType> BoatBreakerBattlePassCurrencies();
};

struct ResourceTypeExtensions {
    /// Has a plain picture beside the one in a frame.
    static bool HasSimpleType(ResourceType type);
    /// Left out of the analytics: what it contains is told instead.
    static bool IgnoreTracking(ResourceType type);
    /// The rarity whose frame and colour a resource is shown in. Of the rows only the one that belongs to the resource
    /// is read; the others may be empty.
    static RarityType GetRarity(ResourceId id, const CostumeConfigItem& costumeConfigItem,
                                const LootingEquipmentConfigItem& lootingConfigItem,
                                const ArenaItemPackConfigItem& arenaConfigItem,
                                const CharacterConfigItem& characterConfigItem,
                                const LootingZombieConfigItem& lootingZombieConfigItem);
};

struct TutorialIdExtensions {
    static bool IsMiniGameEvent(TutorialId id);
    /// Its place in the course of the game, for analytics; 0 for those that aren't told.
    static int GetTutorialOrder(TutorialId id);
};

struct QuestExtensions {
    /// Quests whose progress is a level reached.
    static bool IsShouldDisplayProgressByTarget(QuestType questType);
};

struct FoodTypeExtensions {
    static bool IsThrowToZombie(FoodType type);
    static bool IsThrowByThrower(FoodType type) { return type == FoodType::FireBomb; }
    static bool IsUsedToShootZombie(FoodType type);
    static bool IsSacrificed(FoodType type);
    static bool IsChangeGuestModel(FoodType type) { return IsPet(type) || type == FoodType::MatrixBullet; }
    static bool IsPet(FoodType type) { return type >= FoodType::PetSeaHorse && type <= FoodType::PetShark; }
    static const char* GetShootAnim(FoodType foodType);
    static bool IsUsedToBringToOther(FoodType) { return false; }
    static bool IsCanShowHurtEmotion(FoodType type) { return type == FoodType::ToiletPaper; }
    static FoodType GetFoodTypeByEventOfferVisualId(int visualId, int stallId);
};

struct UpgradeTypeExtensions {
    static bool ShouldUpdateTravelSpeed(UpgradeType upgradeType);
    /// New staff must receive it as well.
    static bool ShouldUpdateForNewCharacters(UpgradeType upgradeType);
};

struct StaffTypeExtensions {
    static bool IsSameRoleAsMain(StaffType type, bool cantOrder);
};

}  // namespace Runtime
