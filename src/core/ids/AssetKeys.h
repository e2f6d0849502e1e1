/*
 * Gathers the address patterns of prefabs and sprites, with the functions that fill them in. Code
 * that needs an asset passes ids or enumeration values to a static method and gets the address as
 * a string; texts without places in braces are already whole addresses and can be used directly.
 * The structs hold no state. The compiler can't compare these texts with the assets, so a change
 * to a pattern has to go together with the names of the assets, and a change to its places with
 * the call that fills them.
 */
#pragma once
#include <string>
#include <string_view>

#include "core/resources/ResourceId.h"
#include "core/types/Actors.h"
#include "core/types/Events.h"
#include "core/types/Features.h"
#include "core/types/Foods.h"
#include "core/types/LootingGear.h"
#include "core/types/LootingStats.h"
#include "core/types/Quests.h"
#include "core/types/Resources.h"

namespace Runtime {

/// Addresses of object templates that stand in the world.
struct PrefabKeys {
    // The places are numbered from 0 and take the arguments of the filling method in their order,
    // here the id of the world.
    static constexpr const char* PREFAB_LOOTING_MAP = "looting_background_{0}";
    static constexpr const char* PREFAB_STAGE = "stage_{0}_{1}";
    static constexpr const char* PREFAB_EVENT_OFFER_MAP = "map_event_offer_{0}";
    static constexpr const char* PREFAB_MACHINE = "mk_{0}";
    // The first place takes the name of the costume type or the word "glass", the second the id.
    static constexpr const char* PREFAB_EQUIPMENT = "equipment-{0}-{1}";
    static constexpr const char* LOOTING_PREFAB_EQUIPMENT = "looting-equipment-{0}-{1}";
    // Only for pets with an id other than 0; `GetPetVisual` builds the address of pet 0 from its
    // rarity.
    static constexpr const char* PREFAB_PET = "pet_{0}";
    static constexpr const char* PREFAB_BATTLE_PET = "battle_pet_equip_{0}";
    static constexpr const char* PREFAB_FLAG = "flag_equip_{0}";
    // The two staff patterns differ in what their last number means: a costume here, a world in
    // the next one, which serves staff without a costume.
    static constexpr const char* PREFAB_STAFF_COSTUME = "staff-costume-{0}-{1}";
    static constexpr const char* PREFAB_STAFF_DEFAULT_COSTUME = "staff-costume-world-{0}-{1}";
    // From here on the texts are whole addresses, apart from `PREFAB_ZOMBIE` and
    // `PREFAB_ZOMBIE_VISUAL`, which still need an id.
    static constexpr const char* PREFAB_MAIN_CHARACTER = "character_main";
    static constexpr const char* PREFAB_STAFF_CHARACTER = "character_staff";
    static constexpr const char* PREFAB_STAFF_CHARACTER_EVENT = "character_staff_event";
    static constexpr const char* PREFAB_HELPER_CHARACTER = "character_helper";
    static constexpr const char* PREFAB_EXTRA_WORKER = "character_extra_worker";
    static constexpr const char* PREFAB_ZOMBIE = "character_zombie_{0}";
    // Not the same object as `PREFAB_ZOMBIE`: zombie 4 is "character_zombie_4" there and
    // "zombie_4" here, where `GetBattleZombiePetVisual` uses it.
    static constexpr const char* PREFAB_ZOMBIE_VISUAL = "zombie_{0}";
    static constexpr const char* PREFAB_ZOMBIE_PET = "pvp_zombie_pet";
    static constexpr const char* PREFAB_NEW_BOX = "new-box";
    static constexpr const char* PREFAB_NEW_BOX_STAFF = "new-box-new-staff";
    static constexpr const char* PREFAB_NEW_BOX_MACHINE = "new-box-new-machine";
    static constexpr const char* PREFAB_NEW_BOX_FIRST_STAGE = "new-box-first-stage";
    static constexpr const char* PET = "pet";
    static constexpr const char* LOOTING_PET = "looting_pet";
    static constexpr const char* PVP_PET = "pvp_pet";
    static constexpr const char* PVP_FIGHT_PET = "pvp_fight_pet";
    static constexpr const char* PREFAB_LEVEL_UP_STALL = "prefab-effect-level-up-stall";
    static constexpr const char* PREFAB_LEVEL_UP_STALL_EVENT = "prefab-effect-level-up-stall-event";
    static constexpr const char* PREFAB_UNLOCK_STALL = "prefab-unlock-stall";
    static constexpr const char* PREFAB_NEW_BOX_APPEAR = "prefab-new-box-appear";
    static constexpr const char* PREFAB_OPEN_NEW_BOX = "prefab-open-new-box";
    static constexpr const char* PREFAB_INVESTOR = "prefab-investor";
    static constexpr const char* PREFAB_EFFECT_COIN = "prefab-effect-coin";
    static constexpr const char* PREFAB_EFFECT_COIN_EVENT = "prefab-effect-coin-event";
    static constexpr const char* PREFAB_RECEIVE_COIN = "prefab-receive-coin";
    static constexpr const char* PREFAB_RECEIVE_COIN_EVENT = "prefab-receive-coin-event";
    static constexpr const char* PREFAB_EFFECT_INSTANT = "prefab-effect-instant";
    static constexpr const char* PREFAB_EFFECT_PERFECT = "prefab-effect-perfect";
    static constexpr const char* PREFAB_EFFECT_DIVINE = "prefab-effect-divine";
    static constexpr const char* PREFAB_EFFECT_DOUBLED = "prefab-effect-doubled";
    static constexpr const char* PREFAB_EFFECT_GOLDEN = "prefab-effect-golden";
    static constexpr const char* PREFAB_EFFECT_GREEDY = "prefab-effect-greedy";
    static constexpr const char* PREFAB_EFFECT_ANOTHER = "prefab-effect-another";
    static constexpr const char* PREFAB_OPEN_STALL_ADS = "ads_gem_open_stall";
    static constexpr const char* PREFAB_EFFECT_SPEED_UP = "prefab-effect-speed-up";
    static constexpr const char* PREFAB_BLOOD = "prefab-blood";
    // The last two addresses are written in capitals and small letters without separators, unlike
    // the others; the spelling is part of the address.
    static constexpr const char* PREFAB_COIN_EVENT_OFFER = "EventOfferCoinText";
    static constexpr const char* PREFAB_LEVEL_UP_STALL_EVENT_OFFER = "EventOfferLevelUpStall";

    static std::string GetEventOfferMap(int visualId);
    static std::string GetZombie(int zombieId);
    static std::string GetLootingMap(int worldId);
    static std::string GetBell(int bellId);
    // Has no special case for 0, unlike `GetPetVisual`, so the caller must have a real pet.
    static std::string GetBattlePetVisual(int petId);
    static std::string GetFlag(int flagId);
    static std::string GetBattleZombiePetVisual(int zombieId);
    static std::string GetStage(int worldId, int stageId);
    static std::string GetMachine(FoodType foodType);
    static std::string GetFood(FoodType foodType);
    static std::string GetGuestHoldItem(FoodType foodType);
    // The type doesn't always appear in the result, because glasses share one name across types.
    static std::string GetEquipment(CostumeType costumeType, int equipmentId);
    static std::string GetLootingEquipment(LootingEquipmentCostumeType type, int equipmentId);
    static std::string GetAura(int setId, int number);
    static std::string GetBodyPart(CharacterBodyPartType bodyPartType, int bodyPartId);
    // Pass both ids in any case: `worldId` counts only when `costumeId` is 0.
    static std::string GetStaffCostumeVisual(int costumeId, int worldId, StaffVisualType visualType);
    // `rarityType` counts only when `petId` is 0.
    static std::string GetPetVisual(int petId, RarityType rarityType);
};

/// Addresses of sprites: a sprite of its own, or an atlas with the sprite's name in brackets.
struct UISpriteKeys {
    // The first place is the number of the resource type and the second the id within that type,
    // after `GetSpriteResource` has adjusted it.
    static constexpr const char* SPRITE_UI_RESOURCE = "ResourceSpriteAtlas[sprite-ui-resource-{0}-{1}]";
    // One place more than above, for the visual of the event offer between type and id.
    static constexpr const char* SPRITE_UI_RESOURCE_EXTEND = "ResourceSpriteAtlas[sprite-ui-resource-{0}-{1}-{2}]";
    // The same sprite name as in `SPRITE_UI_RESOURCE` but without an atlas around it. Choosing the
    // wrong one of the two gives an address that looks right and names another asset.
    static constexpr const char* SPRITE_UI_RESOURCE_SINGLE = "sprite-ui-resource-{0}-{1}";
    // The first two places both take the world's id, since the atlas and the sprite each carry it.
    static constexpr const char* SPRITE_STAGE_ICON = "World{0}IconSpriteAtlas[sprite-ui-world-{1}-{2}]";
    static constexpr const char* SPRITE_STAGE_EVENT_ICON = "WorldIconSpriteAtlas[sprite-ui-stage-{0}-{1}]";
    static constexpr const char* SPRITE_WORLD_EVENT_ICON = "HomeSpriteAtlas[sprite-ui-world-event-{0}]";
    static constexpr const char* SPRITE_WORLD_EVENT_BACKGROUND =
        "HomeSpriteAtlas[sprite-ui-world-event-background-{0}]";
    static constexpr const char* SPRITE_WORLD_EVENT_OFFER_ICON = "HomeSpriteAtlas[sprite-ui-world-event-offer-{0}]";
    static constexpr const char* SPRITE_UI_FOOD = "FoodSpriteAtlas[sprite-ui-{0}]";
    static constexpr const char* SPRITE_UI_VAULT = "UpgradesSpriteAtlas[sprite-ui-vault-{0}]";
    static constexpr const char* SPRITE_UI_EQUIPMENT_TYPE = "EquipmentSpriteAtlas[sprite-ui-equipment-type-{0}]";
    // Main game and looting equipment have the same sprite names, and so do their pets. Equipment
    // 12 is "sprite-ui-equipment-12" in both atlases, so only the atlas tells them apart.
    static constexpr const char* SPRITE_UI_EQUIPMENT = "EquipmentSpriteAtlas[sprite-ui-equipment-{0}]";
    static constexpr const char* SPRITE_UI_PET = "EquipmentSpriteAtlas[sprite-ui-pet-{0}]";
    // Begins like `SPRITE_UI_PET`; the second number, the rarity, makes the difference.
    static constexpr const char* SPRITE_UI_EGG = "EquipmentSpriteAtlas[sprite-ui-pet-{0}-{1}]";
    static constexpr const char* SPRITE_UI_STAFF_EQUIPMENT = "EquipmentSpriteAtlas[sprite-ui-staff-costume-{0}]";
    static constexpr const char* SPRITE_UI_LOOTING_TACTICAL_EQUIPMENT =
        "LootingEquipmentSpriteAtlas[sprite-ui-tactical-equipment-{0}]";
    static constexpr const char* SPRITE_UI_LOOTING_EQUIPMENT = "LootingEquipmentSpriteAtlas[sprite-ui-equipment-{0}]";
    static constexpr const char* SPRITE_UI_LOOTING_SKIN_TIER = "LootingSkinsSpriteAtlas[sprite-ui-tier-{0}]";
    static constexpr const char* SPRITE_UI_LOOTING_PET = "LootingEquipmentSpriteAtlas[sprite-ui-pet-{0}]";
    static constexpr const char* SPRITE_UI_LOOTING_FLAG = "LootingEquipmentSpriteAtlas[sprite-ui-flag-{0}]";
    static constexpr const char* SPRITE_UI_LOOTING_CHARACTER = "LootingCharacterSpriteAtlas[sprite-ui-character-{0}]";
    static constexpr const char* SPRITE_UI_LOOTING_ZOMBIE_PET = "LootingEquipmentSpriteAtlas[sprite-ui-zombie-pet-{0}]";
    static constexpr const char* SPRITE_UI_ZOMBIE_SKILL_ICON =
        "LootingEquipmentSpriteAtlas[sprite-ui-zombie-skill-{0}]";
    static constexpr const char* SPRITE_UI_LOOTING_CHARACTER_BIG =
        "LootingCharacterBigSpriteAtlas[sprite-ui-character-big-{0}]";
    static constexpr const char* SPRITE_UI_LOOTING_STAT = "LootingEquipmentSpriteAtlas[sprite-ui-icon-stat-{0}]";
    static constexpr const char* SPRITE_UI_LOOTING_SKIN_SET = "LootingSkinsSpriteAtlas[sprite-ui-looting-skin-{0}]";
    static constexpr const char* SPRITE_UI_UPGRADE_ICON = "UpgradesSpriteAtlas[sprite-ui-upgrade-{0}]";
    // Filled with the quest type's name in snake case, so words inside that name are joined by
    // underscores while the rest of the address has hyphens.
    static constexpr const char* SPRITE_UI_QUEST_ICON = "UpgradesSpriteAtlas[sprite-ui-quest-{0}]";
    static constexpr const char* SPRITE_UI_BADGE_ICON = "CommonSpriteAtlas[sprite-ui-badge-{0}]";
    static constexpr const char* SPRITE_UI_UNLOCK_FEATURE_ICON = "HomeSpriteAtlas[sprite-ui-unlock-feature-{0}]";
    static constexpr const char* SPRITE_UI_EVENT_OFFER_PROFIT = "FoodSpriteAtlas[sprite-ui-event-offer-profit]";
    static constexpr const char* SPRITE_UI_EVENT_OFFER_TIME = "FoodSpriteAtlas[sprite-ui-event-offer-time]";
    static constexpr const char* SPRITE_UI_CHECK_ICON = "CommonSpriteAtlas[sprite-ui-noti-check]";
    static constexpr const char* SPRITE_UI_EVENT_OFFER_RENOVATE = "HomeSpriteAtlas[sprite-ui-event-offer-renovate]";
    static constexpr const char* SPRITE_UI_EVENT_OFFER_MANAGER = "HomeSpriteAtlas[sprite-ui-event-offer-card]";
    // This and the next two are icons from the same atlas and with the same prefix as
    // `SPRITE_UI_QUEST_ICON`, but with the last part written out, so they need no `QuestType`.
    static constexpr const char* SPRITE_UI_QUEST_UPGRADE_STALL_ANY =
        "UpgradesSpriteAtlas[sprite-ui-quest-upgrade_stall_any]";
    static constexpr const char* SPRITE_UI_QUEST_RENOVATE = "UpgradesSpriteAtlas[sprite-ui-quest-renovate]";
    static constexpr const char* SPRITE_UI_QUEST_AUTOMATE_STALL = "UpgradesSpriteAtlas[sprite-ui-quest-automate_stall]";
    static constexpr const char* SPRITE_UI_RUSH_EVENT_BANNER = "EventRushSpriteAtlas[sprite-ui-rush-event-{0}]";
    // The same numbering as `SPRITE_UI_RESOURCE`, in another atlas and with "-wo" at the end of
    // the sprite's name.
    static constexpr const char* SPRITE_UI_RESOURCE_SIMPLE =
        "ResourceWhiteOutlineSpriteAtlas[sprite-ui-resource-{0}-{1}-wo]";
    static constexpr const char* SPRITE_UI_RESOURCE_EXTEND_SIMPLE =
        "ResourceWhiteOutlineSpriteAtlas[sprite-ui-resource-{0}-{1}-{2}-wo]";
    static constexpr const char* SPRITE_UI_FLAG_COUNTRY = "FlagSpriteAtlas[sprite-ui-flag-{0}]";
    static constexpr const char* SPRITE_UI_LOOTING_SKIN_SYMBOL =
        "LootingSkinsSpriteAtlas[sprite-ui-looting-skin-symbol-{0}]";

    // For the two event currencies the address holds the current visual, so ask again after the
    // visual changes and don't keep the string.
    static std::string GetSpriteMoney(MoneyType moneyType);
    // Takes each type of resource, those without a case of their own by type and id. Some types
    // ignore the id, so different resources can share an address.
    static std::string GetSpriteResource(ResourceId resourceId);
    // Meant for the atlas with white outlines, but a type without a case of its own gets the
    // ordinary address of `SPRITE_UI_RESOURCE`. Code that relies on the outline has to know which
    // types have one.
    static std::string GetSpriteResourceSimple(ResourceId resourceId);
    // The box as a resource, by way of `GetSpriteResource`. The open and closed pictures below
    // come from the home atlas instead and take the id whole, without cutting it to two digits.
    static std::string GetGachaIcon(int gachaId);
    static std::string GetGachaIconOpen(int gachaId);
    static std::string GetGachaIconClose(int gachaId);
    // `targetId` matters only for `SpendMoney`, where it must be the value of a `MoneyType`.
    static std::string GetSpriteQuest(QuestType questType, int targetId);
    static std::string GetSpriteFood(FoodType foodType);
    static std::string GetSpriteUnlockFeature(UnlockFeatureType featureType);
    static std::string GetSpriteUpgradeIcon(UpgradeType upgradeType);
    static std::string GetEquipmentTypeIcon(CostumeType costumeType);
    static std::string GetLootingStatIcon(Looting::StatType statType);
    static std::string GetBadgeIcon(EventBadge badge);
    // This and the next two put the same event name into three patterns, so a new event needs a
    // sprite for each one that is shown.
    static std::string GetWorldEventIcon(EventId eventId);
    static std::string GetWorldEventBackground(EventId eventId);
    static std::string GetWorldEventOfferIcon(EventId eventId);
    // Empty for a world that isn't an event's, so the caller has to check before loading.
    static std::string GetWorldIcon(int worldId);
    // For an event world `stageId` is ignored and the result is that of `GetWorldIcon`.
    static std::string GetStageIcon(int worldId, int stageId);
    // The stall comes first among the parameters but last in the address. Both are plain integers,
    // so the compiler won't notice if they are swapped.
    static std::string GetRenovate(int stallId, int visualId);
    // Takes the visual as the caller has it; the conversion to the number used in the atlas
    // happens inside, here and in the methods for the icon and the renovation.
    static std::string GetEventOfferBanner(int visualId);
    static std::string GetEventOfferIcon(int visualId);
    static std::string GetTutCharacter(int characterId);
    // Expects the last part of the sprite's name, not an id.
    static std::string GetZombieSkillIcon(std::string_view skillIconName);
    static std::string GetFlagCountry(std::string_view systemLanguage);
    // Follows the same rule as `PrefabKeys::GetPetVisual`, so picture and prefab agree on when the
    // rarity counts.
    static std::string GetPetIcon(int petId, RarityType rarityType);
    static std::string GetVaultIcon(int id);
    static std::string GetEquipmentIcon(int id);
    static std::string GetStaffEquipmentIcon(int id);
    // Easily confused with `GetEquipmentIcon`, as both take a bare id and differ in the result
    // only by the atlas.
    static std::string GetLootingEquipmentIcon(int id);
    static std::string GetLootingSkinTierIcon(int id);
    static std::string GetLootingTacticalEquipmentIcon(int id);
    static std::string GetLootingPetIcon(int id);
    static std::string GetLootingFlagIcon(int id);
    // The small and the big picture of a character take the same id but lie in separate atlases.
    static std::string GetLootingCharacterIcon(int id);
    static std::string GetLootingCharacterBigIcon(int id);
    static std::string GetLootingZombiePetIcon(int id);
    static std::string GetLootingSkinSet(int id);
    static std::string GetLootingSkinSymbol(int id);
    static std::string GetSpriteRushEventBanner(int id);
};

}  // namespace Runtime
