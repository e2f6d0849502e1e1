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

int EventIdExtenstions::GetWorldId(EventId eventId) {
    return Constants::WORLD_EVENT_ID + int(eventId);
}

std::vector<EventId> EventIdExtenstions::GetYearlyEventIds() {
    return {EventId::BoatBreaker, EventId::EasterEgg, EventId::SlotMachine};
}

bool EventIdExtenstions::IsMiniEvent(EventId eventId) {
    return IsOneOf(eventId, {EventId::BoatBreaker, EventId::EasterEgg, EventId::SlotMachine, EventId::Plinko,
                             EventId::CardFlip, EventId::ZombieHunt});
}

bool MoneyTypeExtensions::IsIgnoreTracking(uint32_t moneyTypeId) {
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

bool FoodTypeExtensions::IsThrowToZombie(FoodType type) {
    return IsOneOf(type, {FoodType::FuelGasStation, FoodType::Oil, FoodType::MolotovCocktail, FoodType::FuelBox,
                          FoodType::FireSword, FoodType::FireArrow, FoodType::WildFire, FoodType::DragonGlass});
}

bool FoodTypeExtensions::IsUsedToShootZombie(FoodType type) {
    return IsPet(type) || IsOneOf(type, {FoodType::Pistol, FoodType::Bullet, FoodType::MatrixGun1, FoodType::MatrixGun2,
                                         FoodType::MatrixGun3, FoodType::MatrixGun4, FoodType::MatrixBullet});
}

bool FoodTypeExtensions::IsSacrificed(FoodType type) {
    const int id = int(type);
    return (id >= 30001 && id <= 30006) || (id >= 50001 && id <= 50005);
}

const char* FoodTypeExtensions::GetShootAnim(FoodType foodType) {
    const bool gun =
        IsOneOf(foodType, {FoodType::MatrixGun1, FoodType::MatrixGun2, FoodType::MatrixGun3, FoodType::MatrixGun4});
    return gun ? Anim::SHOOT_ONE_SHOT : Anim::SHOOT;
}

FoodType FoodTypeExtensions::GetFoodTypeByEventOfferVisualId(int visualId, int stallId) {
    return FoodType(stallId + 10000 * EventOfferConstant::ConvertVisualIdToVisualId(visualId));
}

bool UpgradeTypeExtensions::ShouldUpdateTravelSpeed(UpgradeType upgradeType) {
    return IsOneOf(upgradeType, {UpgradeType::IncreaseTravelSpeed, UpgradeType::IncreaseOlympusHorseSpeed});
}
bool UpgradeTypeExtensions::ShouldUpdateForNewCharacters(UpgradeType upgradeType) {
    return IsOneOf(upgradeType, {UpgradeType::IncreaseCashierSpeed, UpgradeType::IncreaseChefSpeed,
                                 UpgradeType::IncreaseWaiterSpeed});
}

bool StaffTypeExtensions::IsSameRoleAsMain(StaffType type, bool cantOrder) {
    return type != (cantOrder ? StaffType::CanOrderAndProduceSome_Waiter : StaffType::CanProduceAllOrSome_Chef);
}

}  // namespace Runtime
