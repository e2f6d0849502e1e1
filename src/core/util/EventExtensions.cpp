/*
 * Turns event enums and the raw numbers beside them into quest groups, rarities, reward kinds and
 * texts for the player. The functions are independent lookups without state. Values without a case
 * get a neutral answer (None, Common or an empty text), so callers see no error for them. Both
 * text lookups for card buffs build their keys from SnakeName, so a change in what it returns
 * needs matching keys in the localization data.
 */
#include "core/util/EventExtensions.h"

#include "core/ids/AddressText.h"
#include "core/ids/LocalizeKeys.h"
#include "core/l10n/LocalizationManager.h"
#include "core/types/TypeExtensions.h"
#include "core/util/CharacterLootingConstant.h"

namespace Runtime {

QuestGroupType RushEventTypeExtensions::GetQuestGroupType(RushEventType type) {
    switch (type) {
        case RushEventType::Tactical:
            return QuestGroupType::RushTactical;
        case RushEventType::Looting:
            return QuestGroupType::RushLooting;
        case RushEventType::WinArena:
            return QuestGroupType::RushWinArena;
        case RushEventType::FeedPet:
            return QuestGroupType::RushFeedPet;
        case RushEventType::Star:
            return QuestGroupType::RushStar;
        case RushEventType::EventCurrency:
            return QuestGroupType::RushEventCurrency;
    }
    // Reached by a value that has no case above. With no default in the switch, compilers that
    // warn about unhandled enumerators can point out a new event type.
    return QuestGroupType::None;
}

std::string BattlePassTypeExtensions::GetMilestoneDisplay(BattlePassType type, int required) {
    switch (type) {
        case BattlePassType::MapTycoon:
            // The number packs two parts, the second in the last two digits: 203 reads "2-3" and
            // 1015 reads "10-15". The second part can't exceed 99 and isn't padded with a zero.
            return std::to_string(required / 100) + "-" + std::to_string(required % 100);
        case BattlePassType::KillZombie:
            return CharacterLootingConstant::GetDisplayedFightEnemyLevel(required);
        case BattlePassType::CollectCharacter:
            return std::to_string(required);
        case BattlePassType::LevelUpCrowbar:
            return LocalizationManager::GetLevel(std::to_string(required));
        default:
            return {};
    }
}

RarityType EventOfferCardBuffTypeExtensions::GetRarityType(EventOfferCardBuffType buffType) {
    switch (buffType) {
        // Both cases share one result; BuffSpeed falls through on purpose.
        case EventOfferCardBuffType::BuffSpeed:
        case EventOfferCardBuffType::BuffGlobalProfit:
            return RarityType::Epic;
        case EventOfferCardBuffType::BonusProfitStation:
            return RarityType::Rare;
        default:
            return RarityType::Common;
    }
}

std::string EventOfferCardBuffTypeExtensions::GetLocalizeNameKey(EventOfferCardBuffType buffType, int targetId) {
    // Target 3 of a buff whose snake name is buff_speed gives "event_buff_speed_3".
    return FillAddress("event_{0}_{1}", SnakeName(buffType), targetId);
}

std::string EventOfferCardBuffTypeExtensions::GetBuffTypeDescription(EventOfferCardBuffType buffType, int targetId,
                                                                     int visualId) {
    const std::string text = LocalizationManager::GetLocalize("event_buff_des_" + SnakeName(buffType));
    // Only the station text has a place for a food name. The other buffs return before the food
    // lookup, so their targetId and visualId play no part.
    if (buffType != EventOfferCardBuffType::BonusProfitStation) return text;
    // The same target can stand for another food in another art set, hence the visual id in the
    // lookup.
    const FoodType food = FoodTypeExtensions::GetFoodTypeByEventOfferVisualId(visualId, targetId);
    return engine::formatText(text, LocalizationManager::GetLocalize(LocalizeKeys::GetFoodKey(food)));
}

EventsOfferMiniGameRewardType EventsOfferMiniRewardsTypeExtensions::GetRewardType(ResourceType resourceType,
                                                                                  int resourceId) {
    switch (resourceType) {
        case ResourceType::GivingGoldEvent:
            return EventsOfferMiniGameRewardType::Gold;
        case ResourceType::RandomEventCharacterCard:
            return EventsOfferMiniGameRewardType::CharacterCard;
        case ResourceType::RandomEventMachineShard:
            return EventsOfferMiniGameRewardType::RenovateCard;
        case ResourceType::Money:
            // Money alone needs the resourceId, because it covers several currencies and only the
            // event's own is a reward kind here. For the other resource types the id is ignored.
            return resourceId == int(MoneyType::EventCurrency) ? EventsOfferMiniGameRewardType::Currency
                                                               : EventsOfferMiniGameRewardType::None;
        default:
            return EventsOfferMiniGameRewardType::None;
    }
}

}  // namespace Runtime
