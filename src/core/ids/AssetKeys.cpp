/*
 * Turns ids and enumeration values into the addresses of prefabs and sprites. A typical method is
 * one `FillAddress` call that puts its arguments into the numbered places of a pattern;
 * enumeration values go in as their snake-case name or as their number. The resource methods first
 * choose a pattern by the type of the resource, and some pass the work on to another. What belongs
 * to the event offer also depends on its current visual or on the map where the player is, so the
 * same argument can give another address later. Nothing here loads an asset or checks that it
 * exists.
 */
#include "core/ids/AssetKeys.h"

#include "core/ids/AddressText.h"
#include "core/util/Constants.h"
#include "core/util/CostumeIds.h"
#include "core/util/CurrentPlayer.h"

namespace Runtime {

std::string PrefabKeys::GetEventOfferMap(int visualId) { return FillAddress(PREFAB_EVENT_OFFER_MAP, visualId); }
std::string PrefabKeys::GetZombie(int zombieId) { return FillAddress(PREFAB_ZOMBIE, zombieId); }
std::string PrefabKeys::GetLootingMap(int worldId) { return FillAddress(PREFAB_LOOTING_MAP, worldId); }
std::string PrefabKeys::GetBell(int bellId) { return FillAddress("arena_bell_{0}", bellId); }
std::string PrefabKeys::GetBattlePetVisual(int petId) { return FillAddress(PREFAB_BATTLE_PET, petId); }
std::string PrefabKeys::GetFlag(int flagId) { return FillAddress(PREFAB_FLAG, flagId); }
std::string PrefabKeys::GetBattleZombiePetVisual(int zombieId) { return FillAddress(PREFAB_ZOMBIE_VISUAL, zombieId); }
// Arguments fill the places by position, so their order matters: world 2 and stage 5 give
// "stage_2_5".
std::string PrefabKeys::GetStage(int worldId, int stageId) { return FillAddress(PREFAB_STAGE, worldId, stageId); }
// The enumerator's own name becomes part of the address. Renaming a `FoodType` value therefore
// changes its machine, food, held item and food sprite at once, and the assets have to follow.
std::string PrefabKeys::GetMachine(FoodType foodType) { return FillAddress(PREFAB_MACHINE, SnakeName(foodType)); }
std::string PrefabKeys::GetFood(FoodType foodType) { return FillAddress("f_{0}", SnakeName(foodType)); }
std::string PrefabKeys::GetGuestHoldItem(FoodType foodType) { return FillAddress("item_{0}", SnakeName(foodType)); }
std::string PrefabKeys::GetAura(int setId, int number) {
    return FillAddress("looting-skin-aura-{0}-{1}", setId, number);
}
std::string PrefabKeys::GetBodyPart(CharacterBodyPartType bodyPartType, int bodyPartId) {
    return FillAddress("{0}_{1}", SnakeName(bodyPartType), bodyPartId);
}

std::string PrefabKeys::GetEquipment(CostumeType costumeType, int equipmentId) {
    // The id alone decides this. For a glass the name of the type is left out, so id n gives
    // "equipment-glass-n" whichever `costumeType` was passed.
    const bool glass = CostumeConfigExtensions::IsMainGameGlass(equipmentId);
    return FillAddress(PREFAB_EQUIPMENT, glass ? "glass" : SnakeName(costumeType), equipmentId);
}

std::string PrefabKeys::GetLootingEquipment(LootingEquipmentCostumeType type, int equipmentId) {
    // Looting equipment has a test of its own, so this id must be one of the looting game and not
    // of a main game costume.
    const bool glass = CostumeConfigExtensions::IsLootingGameGlass(equipmentId);
    return FillAddress(LOOTING_PREFAB_EQUIPMENT, glass ? "glass" : SnakeName(type), equipmentId);
}

std::string PrefabKeys::GetStaffCostumeVisual(int costumeId, int worldId, StaffVisualType visualType) {
    // Costume 0 means none is worn, and the look then comes from the world: costume 0 in world 3
    // ends in "-3" after "staff-costume-world-". With costume 7 the world is ignored and the
    // address ends in "-7".
    if (costumeId != 0) return FillAddress(PREFAB_STAFF_COSTUME, SnakeName(visualType), costumeId);
    return FillAddress(PREFAB_STAFF_DEFAULT_COSTUME, SnakeName(visualType), worldId);
}

std::string PrefabKeys::GetPetVisual(int petId, RarityType rarityType) {
    // Pet 0 has one prefab for each rarity: a rarity with the value 2 gives "pet_0_2". For other
    // pets the rarity is not used, and pet 5 is "pet_5".
    return petId != 0 ? FillAddress(PREFAB_PET, petId) : FillAddress("pet_0_{0}", int(rarityType));
}

std::string UISpriteKeys::GetGachaIconOpen(int gachaId) {
    return FillAddress("HomeSpriteAtlas[sprite-ui-resource-4-{0}-open]", gachaId);
}
std::string UISpriteKeys::GetGachaIconClose(int gachaId) {
    return FillAddress("HomeSpriteAtlas[sprite-ui-resource-4-{0}-closed]", gachaId);
}
std::string UISpriteKeys::GetSpriteFood(FoodType foodType) { return FillAddress(SPRITE_UI_FOOD, SnakeName(foodType)); }
std::string UISpriteKeys::GetSpriteUnlockFeature(UnlockFeatureType featureType) {
    return FillAddress(SPRITE_UI_UNLOCK_FEATURE_ICON, SnakeName(featureType));
}
std::string UISpriteKeys::GetSpriteUpgradeIcon(UpgradeType upgradeType) {
    return FillAddress(SPRITE_UI_UPGRADE_ICON, SnakeName(upgradeType));
}
std::string UISpriteKeys::GetEquipmentTypeIcon(CostumeType costumeType) {
    return FillAddress(SPRITE_UI_EQUIPMENT_TYPE, SnakeName(costumeType));
}
std::string UISpriteKeys::GetLootingStatIcon(Looting::StatType statType) {
    return FillAddress(SPRITE_UI_LOOTING_STAT, SnakeName(statType));
}
std::string UISpriteKeys::GetBadgeIcon(EventBadge badge) { return FillAddress(SPRITE_UI_BADGE_ICON, SnakeName(badge)); }
std::string UISpriteKeys::GetWorldEventIcon(EventId eventId) {
    return FillAddress(SPRITE_WORLD_EVENT_ICON, SnakeName(eventId));
}
std::string UISpriteKeys::GetWorldEventBackground(EventId eventId) {
    return FillAddress(SPRITE_WORLD_EVENT_BACKGROUND, SnakeName(eventId));
}
std::string UISpriteKeys::GetWorldEventOfferIcon(EventId eventId) {
    return FillAddress(SPRITE_WORLD_EVENT_OFFER_ICON, SnakeName(eventId));
}
std::string UISpriteKeys::GetTutCharacter(int characterId) {
    return FillAddress("TutorialSpriteAtlas[sprite-ui-tutorial-char-{0}]", characterId);
}
std::string UISpriteKeys::GetZombieSkillIcon(std::string_view skillIconName) {
    // The name goes in as it is, with no change of case, so it must already be spelled as in the
    // atlas.
    return FillAddress(SPRITE_UI_ZOMBIE_SKILL_ICON, skillIconName);
}
std::string UISpriteKeys::GetFlagCountry(std::string_view systemLanguage) {
    // Unlike the skill's name above, the language is brought into snake case first.
    return FillAddress(SPRITE_UI_FLAG_COUNTRY, StringExtensions::SnakeCase(systemLanguage));
}
std::string UISpriteKeys::GetVaultIcon(int id) { return FillAddress(SPRITE_UI_VAULT, id); }
std::string UISpriteKeys::GetEquipmentIcon(int id) { return FillAddress(SPRITE_UI_EQUIPMENT, id); }
std::string UISpriteKeys::GetStaffEquipmentIcon(int id) { return FillAddress(SPRITE_UI_STAFF_EQUIPMENT, id); }
std::string UISpriteKeys::GetLootingEquipmentIcon(int id) { return FillAddress(SPRITE_UI_LOOTING_EQUIPMENT, id); }
std::string UISpriteKeys::GetLootingSkinTierIcon(int id) { return FillAddress(SPRITE_UI_LOOTING_SKIN_TIER, id); }
std::string UISpriteKeys::GetLootingTacticalEquipmentIcon(int id) {
    return FillAddress(SPRITE_UI_LOOTING_TACTICAL_EQUIPMENT, id);
}
std::string UISpriteKeys::GetLootingPetIcon(int id) { return FillAddress(SPRITE_UI_LOOTING_PET, id); }
std::string UISpriteKeys::GetLootingFlagIcon(int id) { return FillAddress(SPRITE_UI_LOOTING_FLAG, id); }
std::string UISpriteKeys::GetLootingCharacterIcon(int id) { return FillAddress(SPRITE_UI_LOOTING_CHARACTER, id); }
std::string UISpriteKeys::GetLootingCharacterBigIcon(int id) {
    return FillAddress(SPRITE_UI_LOOTING_CHARACTER_BIG, id);
}
std::string UISpriteKeys::GetLootingZombiePetIcon(int id) { return FillAddress(SPRITE_UI_LOOTING_ZOMBIE_PET, id); }
std::string UISpriteKeys::GetLootingSkinSet(int id) { return FillAddress(SPRITE_UI_LOOTING_SKIN_SET, id); }
std::string UISpriteKeys::GetLootingSkinSymbol(int id) { return FillAddress(SPRITE_UI_LOOTING_SKIN_SYMBOL, id); }
std::string UISpriteKeys::GetSpriteRushEventBanner(int id) { return FillAddress(SPRITE_UI_RUSH_EVENT_BANNER, id); }

std::string UISpriteKeys::GetSpriteMoney(MoneyType moneyType) {
    int id = int(moneyType);
    if (moneyType == MoneyType::EventCurrency || moneyType == MoneyType::EventRankCurrency)
        id = id * 10 + EventOfferConstant::CurrentVisual();
    return FillAddress(SPRITE_UI_RESOURCE_SINGLE, int(ResourceType::Money), id);
}

/// Gold that a reward measures in time is that of the map where the player is.
static MoneyType GoldOfMap() { return CurrentPlayer::IsInEventOffer() ? MoneyType::GoldEventOffer : MoneyType::Gold; }

std::string UISpriteKeys::GetSpriteResource(ResourceId resourceId) {
    const ResourceType type = resourceId.ResourceType();
    const int id = resourceId.Id();
    switch (type) {
        case ResourceType::Money:
            // Money leaves this switch because its sprites stand alone, outside the atlas, and two
            // currencies need the visual in their number.
            return GetSpriteMoney(MoneyType(id));
        case ResourceType::GachaBox:
            // Only the last two digits choose the picture, so boxes 105 and 205 both show number
            // 5.
            return FillAddress(SPRITE_UI_RESOURCE, int(type), id % 100);
        case ResourceType::GivingGold:
        case ResourceType::GivingGoldEvent:
            // The resource's own id is dropped here; only the map decides which gold is shown.
            return GetSpriteMoney(GoldOfMap());
        case ResourceType::StageChest:
            // One picture serves all stage chests, whatever their id.
            return FillAddress(SPRITE_UI_RESOURCE, int(type), 0);
        case ResourceType::EventCharacterCard:
        case ResourceType::EventMachineShard:
            // The id is dropped here as well, but these pictures are sprites of their own and not
            // part of the atlas.
            return FillAddress(SPRITE_UI_RESOURCE_SINGLE, int(type), 0);
        case ResourceType::EventOfferGachaBox:
            // The visual stands before the id: visual 2 and box 3 end in "-2-3".
            return FillAddress(SPRITE_UI_RESOURCE_EXTEND, int(type), EventOfferConstant::CurrentVisual(), id);
        default:
            return FillAddress(SPRITE_UI_RESOURCE, int(type), id);
    }
}

std::string UISpriteKeys::GetSpriteResourceSimple(ResourceId resourceId) {
    const ResourceType type = resourceId.ResourceType();
    const int id = resourceId.Id();
    switch (type) {
        case ResourceType::Money:
        case ResourceType::ArenaBell:
            if (id == int(MoneyType::EventCurrency))
                return FillAddress(SPRITE_UI_RESOURCE_SIMPLE, int(type), 200000 + EventOfferConstant::CurrentVisual());
            if (id == int(MoneyType::EventRankCurrency))
                return FillAddress(SPRITE_UI_RESOURCE_SINGLE, int(type), 200010 + EventOfferConstant::CurrentVisual());
            return FillAddress(SPRITE_UI_RESOURCE_SIMPLE, int(type), id);
        case ResourceType::GachaBox:
            return FillAddress(SPRITE_UI_RESOURCE_SIMPLE, int(type), id % 100);
        case ResourceType::GivingGold:
        case ResourceType::GivingGoldEvent:
            // Calls itself with the gold of the map, which is converted to a `ResourceId`, so that
            // gold measured in time looks the same as gold given as an amount.
            return GetSpriteResourceSimple(GoldOfMap());
        case ResourceType::StageChest:
        case ResourceType::RandomEventMachineShard:
        case ResourceType::RandomEventCharacterCard:
            // These types have one picture each, number 0, so the id is not needed.
            return FillAddress(SPRITE_UI_RESOURCE_SIMPLE, int(type), 0);
        case ResourceType::EventOfferGachaBox:
            return FillAddress(SPRITE_UI_RESOURCE_EXTEND_SIMPLE, int(type), EventOfferConstant::CurrentVisual(), id);
        default:
            return FillAddress(SPRITE_UI_RESOURCE, int(type), id);
    }
}

std::string UISpriteKeys::GetGachaIcon(int gachaId) {
    // The cast keeps the low 16 bits, so an id has to lie between 0 and 65535; 65537 would become
    // 1. `GetSpriteResource` then takes the last two digits, and box 305 shows picture 5.
    return GetSpriteResource(ResourceId(ResourceType::GachaBox, uint16_t(gachaId)));
}

std::string UISpriteKeys::GetSpriteQuest(QuestType questType, int targetId) {
    // Here `targetId` is the kind of money to spend, and the quest shows that money. For the other
    // quest types the target plays no part in the icon.
    if (questType == QuestType::SpendMoney) return GetSpriteMoney(MoneyType(targetId));
    return FillAddress(SPRITE_UI_QUEST_ICON, SnakeName(questType));
}

std::string UISpriteKeys::GetWorldIcon(int worldId) {
    // `GetEventId` is asked only for worlds that passed this test.
    if (!ConstanstExtensions::IsWorldEventId(worldId)) return {};
    return GetWorldEventIcon(ConstanstExtensions::GetEventId(worldId));
}

std::string UISpriteKeys::GetStageIcon(int worldId, int stageId) {
    // The world goes in twice, once for the atlas and once for the sprite: world 3, stage 12 gives
    // "World3IconSpriteAtlas[sprite-ui-world-3-12]".
    if (!ConstanstExtensions::IsWorldEventId(worldId)) return FillAddress(SPRITE_STAGE_ICON, worldId, worldId, stageId);
    return GetWorldIcon(worldId);  // no event world has several stages
}

std::string UISpriteKeys::GetRenovate(int stallId, int visualId) {
    // Converted once and used for both the atlas and the sprite, so the two can't disagree. If the
    // result is 2, stall 5 gives "EventOffer2IconSpriteAtlas[sprite-ui-renovate-2-5]".
    const int visual = EventOfferConstant::ConvertVisualIdToVisualId(visualId);
    return FillAddress("EventOffer{0}IconSpriteAtlas[sprite-ui-renovate-{1}-{2}]", visual, visual, stallId);
}

std::string UISpriteKeys::GetEventOfferBanner(int visualId) {
    const int visual = EventOfferConstant::ConvertVisualIdToVisualId(visualId);
    return FillAddress("EventOffer{0}IconSpriteAtlas[sprite-ui-event-offer-banner-{1}]", visual, visual);
}

std::string UISpriteKeys::GetEventOfferIcon(int visualId) {
    const int visual = EventOfferConstant::ConvertVisualIdToVisualId(visualId);
    return FillAddress("EventOffer{0}IconSpriteAtlas[sprite-ui-event-offer-icon-{1}]", visual, visual);
}

std::string UISpriteKeys::GetPetIcon(int petId, RarityType rarityType) {
    if (petId != 0) return FillAddress(SPRITE_UI_PET, petId);
    // The leading 0 is the pet's id, written out because the pattern has a place for it: a rarity
    // with the value 3 gives "sprite-ui-pet-0-3".
    return FillAddress(SPRITE_UI_EGG, 0, int(rarityType));
}

}  // namespace Runtime
