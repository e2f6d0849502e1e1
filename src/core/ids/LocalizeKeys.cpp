/*
 * Turns ids and enum values into the string keys under which the game's texts are stored; the
 * texts themselves come from LocalizationManager::GetLocalize. Most methods pick a template and
 * let FillAddress put the arguments into its numbered places, with enums usually passed through
 * SnakeName first. Event titles take a longer path: GetEventTitle hands over to GetEventOfferName
 * or GetMiniGameEvent, which picks a method per event. No state is kept here, but crate quest and
 * event-currency keys depend on the current player or event, and the character talk keys are drawn
 * at random.
 */
#include "core/ids/LocalizeKeys.h"

#include "core/ids/AddressText.h"
#include "core/util/Constants.h"
#include "core/util/CurrentPlayer.h"
#include "engine/number/Random.h"

namespace Runtime {

namespace {

// Folds gacha box ids to their last two digits, so boxes 103 and 203 share the texts of 3; other
// types keep the full id. Name and description keys both go through here and so stay on the same
// number.
int TextId(ResourceType type, int id) { return type == ResourceType::GachaBox ? id % 100 : id; }

template <size_t N>
std::string OneOf(const std::array<const char*, N>& keys) {
    // The index must stay within 0 to N - 1, which relies on range() leaving out its upper bound:
    // three keys need 0, 1 or 2. An empty array has no valid index.
    return keys[size_t(engine::Random::range(0, int(N)))];
}

}  // namespace

std::string LocalizeKeys::GetIAPPackDescriptionKey(IAPProductId productId) {
    return FillAddress(KEY_IAP_PACK_VIP_DESCRIPTION, SnakeName(productId));
}

std::string LocalizeKeys::GetIAPPackName(IAPProductId iapPackId) {
    return FillAddress(KEY_IAP_PACK_NAME, SnakeName(iapPackId));
}

std::string LocalizeKeys::GetOfferTitle(IAPProductId productId) { return FillAddress(KEY_TITLE, SnakeName(productId)); }

std::string LocalizeKeys::GetShopItemName(NormalProductId productId) {
    return FillAddress(KEY_SHOP_ITEM_NAME, SnakeName(productId));
}

std::string LocalizeKeys::GetShopDescription(NormalProductId productId) {
    return FillAddress(KEY_SHOP_ITEM_DESCRIPTION, SnakeName(productId));
}

// The reason goes in as a plain number, while GetServerCode below uses the name of the error code.
std::string LocalizeKeys::GetIAPErr(int reason) { return FillAddress(KEY_IAP_ERR, reason); }

std::string LocalizeKeys::GetServerCode(ErrCode errCode) { return FillAddress(KEY_SERVER_CODE, SnakeName(errCode)); }

std::string LocalizeKeys::GetHowToUseMoney(MoneyType moneyType) {
    std::string name(engine::enumName(moneyType));
    // Only lowers the letters and puts nothing between words: "EventCurrency" becomes
    // "eventcurrency". Switching to SnakeName could change the keys of names with several words.
    for (char& letter : name) letter = char(std::tolower(letter));
    return FillAddress(KEY_HOW_TO_USE_MONEY, name);
}

std::string LocalizeKeys::GetResourceName(ResourceType resourceType, int resourceId) {
    // Event currency is named after the visual that is current at the time of the call, not after
    // its id. Build the key again once the event changes.
    if (resourceType == ResourceType::Money && resourceId == int(MoneyType::EventCurrency))
        return FillAddress("event_currency_{0}", EventOfferConstant::CurrentVisual());
    // The type goes in as its number, so renumbering ResourceType would change these keys.
    return FillAddress(KEY_RESOURCE, int(resourceType), TextId(resourceType, resourceId));
}

std::string LocalizeKeys::GetResourceDescription(ResourceType resourceType, int resourceId) {
    // There is no event-currency case here: its description key uses type and id as for other
    // resources, whichever visual is current.
    return FillAddress(KEY_RESOURCE_DESCRIPTION, int(resourceType), TextId(resourceType, resourceId));
}

std::string LocalizeKeys::GetFoodKey(FoodType type) { return SnakeName(type); }

std::string LocalizeKeys::GetGoToDescription(GoToType type) {
    return FillAddress(KEY_GO_TO_DESCRIPTION, SnakeName(type));
}

std::string LocalizeKeys::GetGraphicQuality(GraphicQuality quality) {
    return FillAddress(GRAPHIC_QUALITY, SnakeName(quality));
}

std::string LocalizeKeys::GetGraphicQualityDescription(GraphicQuality quality) {
    return FillAddress(GRAPHIC_QUALITY_DESCRIPTION, SnakeName(quality));
}

std::string LocalizeKeys::GetUpgradeTitle(UpgradeType upgradeType, bool isCustom, int worldId, int stageId,
                                          int upgradeId) {
    // A custom upgrade is identified by its place (world, stage, upgrade id) and its type is
    // ignored; otherwise only the type counts. GetUpgradeDescription has no such split, so custom
    // upgrades of one type share a description key.
    if (isCustom) return FillAddress(KEY_UPGRADE_CUSTOM_TITLE, worldId, stageId, upgradeId);
    return FillAddress(KEY_UPGRADE_TITLE, SnakeName(upgradeType));
}

std::string LocalizeKeys::GetUpgradeDescription(UpgradeType upgradeType) {
    return FillAddress(KEY_UPGRADE_DESCRIPTION, SnakeName(upgradeType));
}

std::string LocalizeKeys::GetUnlockFeatureName(UnlockFeatureType type, int visualId, EventId eventId) {
    const std::string key = FillAddress(KEY_UNLOCK_FEATURE_NAME, SnakeName(type));
    // Only mini-game events add the event and its visual to the key; for other types eventId and
    // visualId are ignored.
    if (type != UnlockFeatureType::MiniGameEvent) return key;
    return FillAddress("{0}_{1}_{2}", key, SnakeName(eventId), visualId);
}

std::string LocalizeKeys::GetWorldName(int worldId) { return FillAddress(KEY_WORLD_NAME, worldId); }

std::string LocalizeKeys::GetStageName(int worldId, int stageId) {
    return FillAddress(KEY_STAGE_NAME, worldId, stageId);
}

std::string LocalizeKeys::GetStageEventName(EventId eventId, int stageId) {
    // Shares KEY_STAGE_NAME with GetStageName, with the event's name in the place of the world id.
    // A change to that template changes the keys of both.
    return FillAddress(KEY_STAGE_NAME, SnakeName(eventId), stageId);
}

std::string LocalizeKeys::GetWorldEventName(EventId eventId) {
    return FillAddress(KEY_WORLD_EVENT_NAME, SnakeName(eventId));
}

std::string LocalizeKeys::GetWorldEventStageName(EventId eventId, int stageId) {
    return FillAddress(KEY_WORLD_EVENT_STAGE_NAME, SnakeName(eventId), stageId);
}

// The mode's name alone is the key, with no template around it, as in GetFoodKey.
std::string LocalizeKeys::GetWorldEventDifficult(EventMode mode) { return SnakeName(mode); }

std::string LocalizeKeys::GetWorldEventRewardTitle(EventMode mode) {
    return FillAddress(KEY_WORLD_EVENT_REWARD_TITLE, SnakeName(mode));
}

std::string LocalizeKeys::GetUnlockBadge(EventBadge badge) {
    return FillAddress(KEY_WORLD_EVENT_UNLOCKED_BADGE, SnakeName(badge));
}

std::string LocalizeKeys::GetVaultName(int vaultId) { return FillAddress(KEY_VAULT_NAME, vaultId); }

std::string LocalizeKeys::GetVaultDescription(int vaultId) { return FillAddress(KEY_VAULT_DESCRIPTION, vaultId); }

std::string LocalizeKeys::GetStatName(Gameplay::StatType statType) {
    return FillAddress(KEY_STAT_NAME, SnakeName(statType));
}

std::string LocalizeKeys::GetStatDescription(Gameplay::StatType statType) {
    return FillAddress(KEY_STAT_DESCRIPTION, SnakeName(statType));
}

std::string LocalizeKeys::GetLootingStatName(Looting::StatType statType) {
    return FillAddress(KEY_LOOTING_STAT_NAME, SnakeName(statType));
}

std::string LocalizeKeys::GetLootingStatDescription(Looting::StatType statType) {
    return FillAddress(KEY_LOOTING_STAT_DESCRIPTION, SnakeName(statType));
}

std::string LocalizeKeys::GetEquipmentName(int equipmentId) { return FillAddress(KEY_EQUIPMENT_NAME, equipmentId); }

std::string LocalizeKeys::GetPetName(int petId) { return FillAddress(KEY_PET_NAME, petId); }

std::string LocalizeKeys::GetBattlePetName(int petId) { return FillAddress(KEY_BATTLE_PET, petId); }

std::string LocalizeKeys::GetRarity(RarityType rarityType) { return FillAddress(KEY_RARITY, SnakeName(rarityType)); }

std::string LocalizeKeys::GetRarityGearDescription(RarityType rarityType) {
    return FillAddress(KEY_RARITY_DESCRIPTION_GEAR, SnakeName(rarityType));
}

std::string LocalizeKeys::GetRaritySurvivorDescription(RarityType rarityType) {
    return FillAddress(KEY_RARITY_DESCRIPTION_SURVIVOR, SnakeName(rarityType));
}

std::string LocalizeKeys::GetRarityBlueprintDescription(RarityType rarityType) {
    return FillAddress(KEY_RARITY_DESCRIPTION_BLUEPRINT, SnakeName(rarityType));
}

std::string LocalizeKeys::GetRarityItemsDescription(RarityType rarityType) {
    return FillAddress(KEY_RARITY_ITEMS_WITH_NUMBER, SnakeName(rarityType));
}

std::string LocalizeKeys::GetCharacterName(int characterId) { return FillAddress(KEY_CHARACTER_NAME, characterId); }

std::string LocalizeKeys::GetCharacterDescription(int characterId) {
    return FillAddress(KEY_CHARACTER_DESCRIPTION, characterId);
}

std::string LocalizeKeys::GetCharacterFamilyName(int familyId) { return FillAddress(KEY_FAMILY_NAME, familyId); }

std::string LocalizeKeys::GetBossName(int bossId) { return FillAddress(KEY_BOSS_NAME, bossId); }

std::string LocalizeKeys::GetQuestDescription(QuestType questType, int targetId) {
    // Gacha and costume quests have a key per target, such as "quest_open_gacha_3" for target 3.
    // The other quest types ignore targetId.
    if (questType == QuestType::OpenGacha) return FillAddress("quest_open_gacha_{0}", targetId);
    if (questType == QuestType::OpenCostume) return FillAddress("quest_open_costume_{0}", targetId);
    // World 1 has its own key for crates. The world is read at the time of the call, so a key
    // built there is out of date once the player moves on.
    if (questType == QuestType::OpenCrates && CurrentPlayer::WorldId() == 1) return "quest_open_crates_1";
    return FillAddress(KEY_QUEST_DESCRIPTION, SnakeName(questType));
}

// The second argument is ignored: unlike the long description, the short one varies by quest type
// only, even for gacha and costume quests.
std::string LocalizeKeys::GetQuestShortDescription(QuestType questType, int) {
    return FillAddress(KEY_QUEST_SHORT_DESCRIPTION, SnakeName(questType));
}

std::string LocalizeKeys::GetLootingEquipmentName(int equipmentId) {
    return FillAddress(KEY_LOOTING_EQUIPMENT_NAME, equipmentId);
}

std::string LocalizeKeys::GetLootingEquipmentDescription(int equipmentId) {
    return FillAddress(KEY_LOOTING_EQUIPMENT_DESCRIPTION, equipmentId);
}

std::string LocalizeKeys::GetLootingEquipmentTypeName(LootingEquipmentCostumeType type) {
    return FillAddress(KEY_LOOTING_EQUIPMENT_TYPE_NAME, SnakeName(type));
}

std::string LocalizeKeys::GetLootingSkinCollectionName(LootingEquipmentCostumeType type) {
    return FillAddress(KEY_LOOTING_SKIN_COLLECTION, SnakeName(type));
}

std::string LocalizeKeys::GetSkinSetName(int id) { return FillAddress(KEY_LOOTING_SKIN_SET_NAME, id); }

std::string LocalizeKeys::GetSkinSetDescription(int id) { return FillAddress(KEY_LOOTING_SKIN_SET_DESCRIPTION, id); }

std::string LocalizeKeys::GetTacticalName(int equipmentId) { return FillAddress(KEY_TACTICAL_NAME, equipmentId); }

std::string LocalizeKeys::GetFlagName(int flagId) { return FillAddress(KEY_FLAG_NAME, flagId); }

std::string LocalizeKeys::GetFlagDescription(int flagId) { return FillAddress(KEY_FLAG_DESCRIPTION, flagId); }

std::string LocalizeKeys::GetFlagCommunity(int flagId) { return FillAddress(KEY_FLAG_COMMUNITY_NAME, flagId); }

std::string LocalizeKeys::GetArenaName(int arenaId) { return FillAddress(KEY_ARENA_NAME, arenaId); }

std::string LocalizeKeys::GetTopRewardsTitle(int id) { return FillAddress(KEY_TOP_REWARDS_TITLE, id); }

std::string LocalizeKeys::GetZombieHuntZoneTitle(int zoneId) { return FillAddress("zombie_zone_{0}", zoneId); }

std::string LocalizeKeys::GetZombieHuntZoneDescription(int zoneId) {
    return FillAddress("zombie_zone_description_{0}", zoneId);
}

std::string LocalizeKeys::GetZombieSkillDescription(std::string_view skillName) {
    // The skill name goes in without SnakeName, so the caller must pass it spelled as in the
    // stored keys.
    return FillAddress(KEY_ZOMBIE_SKILL_DESCRIPTION, skillName);
}

std::string LocalizeKeys::GetRushEventTitle(RushEventType rushEventId) {
    // Rush events are keyed by number: renaming an enumerator leaves the keys alone, while
    // renumbering it changes both title and description keys.
    return FillAddress(KEY_RUSH_EVENT_TITLE, int(rushEventId));
}

std::string LocalizeKeys::GetRushEventDescription(RushEventType rushEventId) {
    return FillAddress(KEY_RUSH_EVENT_DESCRIPTION, int(rushEventId));
}

std::string LocalizeKeys::GetBoatBreakerTitle(int visualId) {
    return FillAddress("boat_breaker_event_title_{0}", visualId);
}

std::string LocalizeKeys::GetEasterEggTitle(int visualId) {
    return FillAddress("easter_egg_event_title_{0}", visualId);
}

std::string LocalizeKeys::GetSlotMachineTitle(int visualId) {
    return FillAddress("slot_machine_event_title_{0}", visualId);
}

std::string LocalizeKeys::GetMiniGameEvent(EventId eventId, int visualId) {
    switch (eventId) {
        case EventId::BoatBreaker:
            return GetBoatBreakerTitle(visualId);
        case EventId::EasterEgg:
            return GetEasterEggTitle(visualId);
        case EventId::SlotMachine:
            return GetSlotMachineTitle(visualId);
        case EventId::ZombieHunt:
            // One title serves all visuals, so visualId is dropped.
            return KEY_ZOMBIE_HUNT_EVENT_TITLE;
        default:
            // An event without a case gives an empty key rather than an error, so callers have to
            // be ready for one.
            return {};
    }
}

std::string LocalizeKeys::GetEventTitle(EventId eventId, int visualId) {
    // GetMiniGameEvent has no EventOffer case and would return an empty key, so offers are split
    // off first. The visual id is passed on as it came, because GetEventOfferName converts it.
    return eventId == EventId::EventOffer ? GetEventOfferName(visualId) : GetMiniGameEvent(eventId, visualId);
}

std::string LocalizeKeys::GetMiniEventQuestTitle(int visualId) {
    return FillAddress(KEY_MINI_EVENT_QUEST_TITLE, visualId);
}

std::string LocalizeKeys::GetEventQuestTitle(EventId eventId, int visualId) {
    return FillAddress(KEY_EVENT_QUEST_TITLE, SnakeName(eventId), visualId);
}

std::string LocalizeKeys::GetMiniEventBattlePassDescription(EventId eventId, int visualId) {
    return FillAddress(KEY_MINI_EVENT_BATTLE_PASS_DESCRIPTION, SnakeName(eventId), visualId);
}

std::string LocalizeKeys::GetEventOfferName(int visualId) {
    // Offer texts use the converted visual id, which may differ from the argument. The offer
    // methods below convert in the same way, so pass them the unconverted id, or the conversion is
    // applied twice.
    return FillAddress(KEY_EVENT_OFFER_NAME, EventOfferConstant::ConvertVisualIdToVisualId(visualId));
}

std::string LocalizeKeys::GetEventOfferDescription(int visualId) {
    return FillAddress(KEY_EVENT_OFFER_DESCRIPTION, EventOfferConstant::ConvertVisualIdToVisualId(visualId));
}

std::string LocalizeKeys::GetEventOfferTutDescription1(int visualId) {
    return FillAddress(KEY_EVENT_OFFER_TUT_DESCRIPTION_1, EventOfferConstant::ConvertVisualIdToVisualId(visualId));
}

std::string LocalizeKeys::GetEventOfferTutDescription2(int visualId) {
    return FillAddress(KEY_EVENT_OFFER_TUT_DESCRIPTION_2, EventOfferConstant::ConvertVisualIdToVisualId(visualId));
}

std::string LocalizeKeys::GetEventOfferChestName(int chestId, int visualId) {
    // The order of arguments turns round here: the visual fills the first place and the chest the
    // second.
    return FillAddress(KEY_EVENT_OFFER_CHEST_NAME, EventOfferConstant::ConvertVisualIdToVisualId(visualId), chestId);
}

// Each call draws anew, so keep the returned key if the same line must be shown again.
std::string CharacterTalkLocalizeKeys::GetRandomTalkWhenWaitOrder() { return OneOf(WAIT_ORDERS); }
std::string CharacterTalkLocalizeKeys::GetRandomReceivedOrderTalk() { return OneOf(RECEIVE_ORDERS); }
std::string CharacterTalkLocalizeKeys::GetRandomToiletPaperTalk() { return OneOf(RECEIVE_TOILET); }

}  // namespace Runtime
