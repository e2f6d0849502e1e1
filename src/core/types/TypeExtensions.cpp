/*
 * Answers small questions about the enumerations, mostly by looking a value up in a list written
 * out in the method. The lists are independent of each other, so a new enumerator must be added to
 * each one that should accept it; until then it gets the answer for unlisted values. A few methods
 * calculate with the numbers behind the enumerators instead, and for these the numeric values
 * matter as much as the names.
 */
#include "core/types/TypeExtensions.h"

#include <algorithm>
#include <initializer_list>

#include "core/util/Constants.h"

namespace Runtime {
namespace {

template <class T>
bool IsOneOf(T value, std::initializer_list<T> values) {
    return std::find(values.begin(), values.end(), value) != values.end();
}

}  // namespace

// `ConstanstExtensions::GetEventId` undoes this by subtracting the same offset, so the two must
// change together.
int EventIdExtenstions::GetWorldId(EventId eventId) { return Constants::WORLD_EVENT_ID + int(eventId); }

std::vector<EventId> EventIdExtenstions::GetYearlyEventIds() {
    return {EventId::BoatBreaker, EventId::EasterEgg, EventId::SlotMachine};
}

// The three yearly events plus Plinko, CardFlip and ZombieHunt.
bool EventIdExtenstions::IsMiniEvent(EventId eventId) {
    return IsOneOf(eventId, {EventId::BoatBreaker, EventId::EasterEgg, EventId::SlotMachine, EventId::Plinko,
                             EventId::CardFlip, EventId::ZombieHunt});
}

bool ResourceTypeExtensions::HasSimpleType(ResourceType type) {
    return IsOneOf(
        type,
        {ResourceType::Money, ResourceType::GachaBox, ResourceType::BoostProfit, ResourceType::GivingGold,
         ResourceType::PetGachaBox, ResourceType::StageChest, ResourceType::ArenaBell, ResourceType::EventOfferGachaBox,
         ResourceType::RandomEventMachineShard, ResourceType::GivingGoldEvent, ResourceType::RandomEventCharacterCard});
}

// Overlaps with `HasSimpleType` but isn't the same list: CharacterGachaBox is only here, while
// Money, BoostProfit and two of the random types are only there. Money is absent because its
// currencies are judged one by one in `MoneyTypeExtensions::IsIgnoreTracking`.
bool ResourceTypeExtensions::IgnoreTracking(ResourceType type) {
    return IsOneOf(type, {ResourceType::GachaBox, ResourceType::GivingGold, ResourceType::PetGachaBox,
                          ResourceType::StageChest, ResourceType::ArenaBell, ResourceType::EventOfferGachaBox,
                          ResourceType::CharacterGachaBox, ResourceType::GivingGoldEvent});
}

bool TutorialIdExtensions::IsMiniGameEvent(TutorialId id) {
    return IsOneOf(id, {TutorialId::PLAY_BOAT_BREAKER, TutorialId::PLAY_SLOT_MACHINE, TutorialId::PLAY_EASTER_EGG});
}

int TutorialIdExtensions::GetTutorialOrder(TutorialId id) {
    // The order of the entries is the result. An entry put in the middle raises the number of all
    // that follow it, which changes what the analytics receive for them.
    static constexpr TutorialId Course[] = {
        TutorialId::MAP1_START_MAP_CUTSCENE,
        TutorialId::UNLOCK_UPGRADE,
        TutorialId::INTRODUCE_NEXT_MAP,
        TutorialId::INTRODUCE_BOOST_ADS,
        TutorialId::MAP1_END_MAP_CUTSCENE,
        TutorialId::INTRODUCE_STAGE_QUEST,
        TutorialId::INTRODUCE_BUY_GOLD,
        TutorialId::MAP3_FIRST_CONVERSATION,
        TutorialId::RECEIVE_LOOTING_CURRENCY,
        TutorialId::SELECT_CHARACTER,
        TutorialId::LOOTING,
        TutorialId::FIGHT_BOSS,
        TutorialId::OPEN_GACHA_CHEST,
        TutorialId::EQUIP_ITEM,
        TutorialId::INTRODUCE_LOOTING_AGAIN,
        TutorialId::MAP4_FIRST_CONVERSATION,
        TutorialId::UNLOCK_VAULT,
        TutorialId::INTRODUCE_ARENA,
        TutorialId::INTRODUCE_EVENT_RUSH,
        TutorialId::INTRODUCE_TACTICAL,
        TutorialId::INTRODUCE_BATTLE_PET,
    };
    const auto found = std::find(std::begin(Course), std::end(Course), id);
    // One is added so that 0 stays free for tutorials outside the course: LOOTING is at index 10
    // and gives 11.
    return found == std::end(Course) ? 0 : int(found - std::begin(Course)) + 1;
}

bool MoneyTypeExtensions::IsIgnoreTracking(uint32_t moneyTypeId) {
    // The cast keeps the low 16 bits and so drops the resource type in the high half of a raw key.
    // The key 65537 (type 1, item 1) becomes 1, which is Gold, just as a plain 1 does.
    return IsOneOf(MoneyType(uint16_t(moneyTypeId)),
                   {MoneyType::Gold, MoneyType::GoldWorldEvent, MoneyType::EventRankCurrency, MoneyType::GoldEventOffer,
                    MoneyType::EventsOfferPlayCoin});
}

bool MoneyTypeExtensions::IsBoatBreakerPlayCurrency(MoneyType moneyType) {
    return IsOneOf(moneyType, {MoneyType::ValentineArrow, MoneyType::HarvestPlayCoin});
}
bool MoneyTypeExtensions::IsEasterEggPlayCurrency(MoneyType moneyType) {
    return IsOneOf(moneyType, {MoneyType::PatrickDaySpin, MoneyType::IndependenceDaySpin});
}
bool MoneyTypeExtensions::IsSlotMachinePlayCurrency(MoneyType moneyType) {
    return IsOneOf(moneyType, {MoneyType::SlotMachineSpin, MoneyType::NoelSlotmachineSpin});
}

std::vector<MoneyType> MoneyTypeExtensions::EasterEggsMilestonCurrencies() {
    return {MoneyType::PatrickDayMilestoneCoin};
}
std::vector<MoneyType> MoneyTypeExtensions::SlotMachineMilestoneCurrencies() {
    return {MoneyType::SlotMachineMilestoneCoin, MoneyType::NoelSlotmachineMilestoneCoin};
}
std::vector<MoneyType> MoneyTypeExtensions::EasterEggBattlePassCurrencies() {
    return {MoneyType::PatrickDayBattlePassCoin, MoneyType::IndependenceDayBattlePassCoin};
}
std::vector<MoneyType> MoneyTypeExtensions::SlotMachineBattlePassCurrencies() {
    return {MoneyType::SlotMachineBattlePassCoin, MoneyType::NoelSlotmachineBattlePassCoin};
}
std::vector<MoneyType> MoneyTypeExtensions::BoatBreakerBattlePassCurrencies() {
    return {MoneyType::ValentineBattlePassCoin, MoneyType::HarvestBattlePassCoin};
}

bool QuestExtensions::IsShouldDisplayProgressByTarget(QuestType questType) {
    return IsOneOf(questType,
                   {QuestType::UpgradeItemToLevel, QuestType::LevelUpLootingBoxToLevel,
                    QuestType::LevelUpTacticalBoxLevel, QuestType::UpgradePetToLevel, QuestType::LevelUpCharmBoxLevel});
}

// FireBomb isn't in this list; `IsThrowByThrower` answers for it.
bool FoodTypeExtensions::IsThrowToZombie(FoodType type) {
    return IsOneOf(type, {FoodType::FuelGasStation, FoodType::Oil, FoodType::MolotovCocktail, FoodType::FuelBox,
                          FoodType::FireSword, FoodType::FireArrow, FoodType::WildFire, FoodType::DragonGlass});
}

// Pets are recognised by the range from PetSeaHorse to PetShark, so a food numbered between these
// two counts as shooting too.
bool FoodTypeExtensions::IsUsedToShootZombie(FoodType type) {
    return IsPet(type) || IsOneOf(type, {FoodType::Pistol, FoodType::Bullet, FoodType::MatrixGun1, FoodType::MatrixGun2,
                                         FoodType::MatrixGun3, FoodType::MatrixGun4, FoodType::MatrixBullet});
}

// Both ranges include their ends, and the second is one shorter: 30006 is in, 50006 is not. These
// are the numbers that `GetFoodTypeByEventOfferVisualId` builds for stalls 1 to 6 of converted
// visual 3 and stalls 1 to 5 of converted visual 5.
bool FoodTypeExtensions::IsSacrificed(FoodType type) {
    const int id = int(type);
    return (id >= 30001 && id <= 30006) || (id >= 50001 && id <= 50005);
}

// Only the four MatrixGun types have the one-shot animation. Any other food, Pistol included, gets
// the general one, so the result is never null for lack of a match.
const char* FoodTypeExtensions::GetShootAnim(FoodType foodType) {
    const bool gun =
        IsOneOf(foodType, {FoodType::MatrixGun1, FoodType::MatrixGun2, FoodType::MatrixGun3, FoodType::MatrixGun4});
    return gun ? Anim::SHOOT_ONE_SHOT : Anim::SHOOT;
}

FoodType FoodTypeExtensions::GetFoodTypeByEventOfferVisualId(int visualId, int stallId) {
    // Each visual owns a block of 10000 numbers: converted visual 3 and stall 2 give 30002. A
    // stall id of 10000 or more would run into the block of the next visual. The sum is cast
    // without checking that such a food exists.
    return FoodType(stallId + 10000 * EventOfferConstant::ConvertVisualIdToVisualId(visualId));
}

bool UpgradeTypeExtensions::ShouldUpdateTravelSpeed(UpgradeType upgradeType) {
    return IsOneOf(upgradeType, {UpgradeType::IncreaseTravelSpeed, UpgradeType::IncreaseOlympusHorseSpeed});
}
// Shares no entry with `ShouldUpdateTravelSpeed`, so an upgrade never answers true to both.
bool UpgradeTypeExtensions::ShouldUpdateForNewCharacters(UpgradeType upgradeType) {
    return IsOneOf(upgradeType, {UpgradeType::IncreaseCashierSpeed, UpgradeType::IncreaseChefSpeed,
                                 UpgradeType::IncreaseWaiterSpeed});
}

bool StaffTypeExtensions::IsSameRoleAsMain(StaffType type, bool cantOrder) {
    // Rules out a single type, and `cantOrder` decides which: the waiter when it is set, the chef
    // when it isn't. All other types count as the same role in both cases.
    return type != (cantOrder ? StaffType::CanOrderAndProduceSome_Waiter : StaffType::CanProduceAllOrSome_Chef);
}

}  // namespace Runtime
