/*
 * Answers questions about a resource from its type and id: whether it exists, what it is called,
 * which icon, rarity and amount text it has, and what opens when the player asks about it. Each
 * answer is a switch over the type, because the meaning of the id changes with it: a table key, a
 * row number, a currency or a rarity. IsKnown is the test for ids, and the other methods do not
 * repeat it. Names, icons and amounts of event resources also depend on the current event or
 * stage, so the same resource can give another answer later.
 */
#include "ui/common/resources/ResourceInfo.h"

#include "characters/ui/CharacterWindowData.h"
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/LocalizeKeys.h"
#include "core/tables/characters/CharacterConfig.h"
#include "core/tables/characters/CharacterGachaBoxConfig.h"
#include "core/tables/characters/ChestConfig.h"
#include "core/tables/characters/CostumeConfig.h"
#include "core/tables/characters/PetConfig.h"
#include "core/tables/characters/StageChestConfig.h"
#include "core/tables/looting/ArenaItemPackConfig.h"
#include "core/tables/looting/LootingEquipmentConfig.h"
#include "core/tables/looting/LootingFlagConfig.h"
#include "core/tables/looting/LootingPetChestConfig.h"
#include "core/tables/looting/LootingPetConfig.h"
#include "core/tables/looting/LootingZombieConfig.h"
#include "core/tables/shop/ShopBoostProfitConfig.h"
#include "core/tables/world/CurrencyGuideConfig.h"
#include "core/types/TypeExtensions.h"
#include "core/util/Constants.h"
#include "core/util/CurrentPlayer.h"
#include "core/util/CurrentStage.h"
#include "core/util/EventExtensions.h"
#include "core/util/StringExtensions.h"
#include "data/documents/LootingRecords.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/event_offer/EventOfferTables.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/graphics/Text.h"
#include "engine/text/Format.h"
#include "looting/ui/LootingWindowData.h"
#include "ui/common/ConfirmActionModal.h"
#include "ui/common/RarityTypeExtensions.h"
#include "ui/common/Words.h"
#include "ui/common/resources/SimpleBattleItemModal.h"
#include "ui/rewards/RewardWindowData.h"
#include "ui/routes/MoneyGuideModalData.h"

namespace Runtime {

using engine::BigInt;
using engine::make;
using enum ResourceType;

namespace {

// Gives the table without waiting and dereferences the result, so the table must already be
// loaded. Where that is not certain, the code awaits Load instead.
template <class Table>
const Table& Rows() {
    return *Get<DataConfigManager>().GetData<Table>();
}

// For tables whose ids are row numbers counted from 1: with 12 rows, 1 to 12 exist, while 0 and 13
// do not. The lower bound is needed, as 0 would pass the size test, and it also spares the load
// for such ids.
template <class Table>
engine::Task<bool> HasRowNumber(int id) {
    co_return id >= 1 && size_t(id) <= (co_await Get<DataConfigManager>().Load<Table>())->items.size();
}

void Open(const char* modalId, const engine::Ref<IModalData>& data) {
    WorldMessenger::Publish(UIScope{}, ShowModalMessage(modalId, data));
}

engine::Task<> OpenMoneyGuide(MoneyType money) {
    const auto guides = co_await Get<DataConfigManager>().Load<CurrencyGuideConfig>();
    // A currency whose guide row carries None has no guide, and nothing opens.
    if (guides->GetData(money).moneyType != MoneyType::None)
        Open(ModalIds::MONEY_GUIDE, make<MoneyGuideModalData>(money));
}

/// The id of what is drawn by chance is its rarity. The light shades can't be read on the dialog's cream.
void TellOfChance(const char* key, RarityType rarity) {
    // The rarity's name is coloured first and then put into the sentence, so that only the name
    // takes the colour.
    const std::string name =
        InColor(RarityTypeExtensions::GetRarityNormalColorString(rarity), Words(LocalizeKeys::GetRarity(rarity)));
    ConfirmActionModal::Tell(engine::formatText(Words(key), name));
}

}  // namespace

// Looks the id up in the way its type demands: by key in a map, by row number, or by the name of
// an enumeration value. It is a coroutine because some of the tables are loaded on demand; the
// cases that use Rows answer without a wait.
engine::Task<bool> ResourceInfo::IsKnown(ResourceId resource) {
    const int id = resource.Id();
    switch (resource.ResourceType()) {
        case None:
            co_return false;
        case Money:
            // Zero is refused on its own, whatever name the enumeration may have for it. Other ids
            // count when they name a currency.
            co_return id != 0 && !engine::enumName(MoneyType(id)).empty();
        case Costume:
        case Blueprint:
            co_return Rows<CostumeConfig>().map.contains(id);
        case Skin:
            co_return Rows<CharacterConfig>().map.contains(id);
        case Pet:
            co_return Rows<PetConfig>().map.contains(id);
        case LootingPet:
            co_return Rows<LootingPetConfig>().map.contains(id);
        case Flag:
            co_return Rows<LootingFlagConfig>().map.contains(id);
        case LootingSkin:
            co_return Rows<LootingEquipmentConfig>().map.contains(id);
        case ZombiePet:
            co_return Rows<LootingZombieConfig>().map.contains(id);
        case BoostProfit:
            // GetData is asked for a row in any case, so a row with a default product id is taken
            // to mean that there is none.
            co_return Rows<ShopBoostProfitConfig>().GetData(NormalProductId(id)).productId != NormalProductId{};
        case GachaBox:
            // The same idea with a number: a row whose id is 0 stands for no row.
            co_return (co_await Get<DataConfigManager>().Load<ChestConfig>())->GetData(id).id != 0;
        case LootingItemPack:
            co_return co_await HasRowNumber<ArenaItemPackConfig>(id);
        case StageChest:
            co_return co_await HasRowNumber<StageChestConfig>(id);
        case PetGachaBox:
            co_return co_await HasRowNumber<LootingPetChestConfig>(id);
        case CharacterGachaBox:
            co_return co_await HasRowNumber<CharacterGachaBoxConfig>(id);
        // These ids are rarities, not table keys, so the enumeration decides.
        case Egg:
        case RandomCostume:
        case RandomBlueprint:
        case RandomZombiePet:
            co_return !engine::enumName(RarityType(id)).empty();
        case RandomLootingSkin:
            co_return !engine::enumName(SkinTierType(id)).empty();
        // For the remaining types the id is not looked at: a type that has a name is enough.
        default:
            co_return !engine::enumName(resource.ResourceType()).empty();
    }
}

std::string ResourceInfo::Name(ResourceId resource) {
    // The visual id belongs to the player's current event. The event cases below need it, as the
    // same card id can stand for another character or food in another event.
    const int id = resource.Id(), visualId = CurrentPlayer::EventOfferVisualId();
    const std::string key = [&]() -> std::string {
        switch (resource.ResourceType()) {
            // A blueprint first takes the name of its costume; the words around it are added at
            // the end.
            case Costume:
            case Blueprint:
                return LocalizeKeys::GetEquipmentName(id);
            case Skin:
                return LocalizeKeys::GetCharacterName(id);
            case LootingSkin:
                return LocalizeKeys::GetLootingEquipmentName(id);
            case LootingPet:
                return LocalizeKeys::GetBattlePetName(id);
            case Egg:
                return "egg";
            // Giving gold borrows the name of plain gold, and its id plays no part.
            case GivingGold:
                return LocalizeKeys::GetResourceName(Money, int(MoneyType::Gold));
            case EventOfferGachaBox:
                return LocalizeKeys::GetEventOfferChestName(id, visualId);
            case EventCharacterCard:
                return LocalizeKeys::GetCharacterName(
                    EventOfferConstant::GetEventOfferManagerCharacterId(id, visualId));
            case EventMachineShard:
                return LocalizeKeys::GetFoodKey(FoodTypeExtensions::GetFoodTypeByEventOfferVisualId(visualId, id));
            default:
                return LocalizeKeys::GetResourceName(resource.ResourceType(), id);
        }
    }();
    const std::string name = Words(key);
    // A key that comes back unchanged has no text, and the answer is empty. This is tested before
    // the blueprint's sentence is built, so that a missing costume name does not end up inside it
    // as a raw key.
    if (name == key) return {};
    return resource.ResourceType() == Blueprint ? engine::formatText(Words("blueprint_of"), name) : name;
}

// An empty string means that there is no icon to load. The default hands type and id together to
// the general resource sprites.
std::string ResourceInfo::Icon(ResourceId resource) {
    const int id = resource.Id();
    switch (resource.ResourceType()) {
        case Costume:
        case Blueprint:
            return UISpriteKeys::GetEquipmentIcon(id);
        // Only the rarity is settled for these, so there is no single item to picture.
        case RandomCostume:
        case RandomBlueprint:
        case RandomZombiePet:
            return {};
        case Skin:
            return UISpriteKeys::GetLootingCharacterIcon(id);
        case Flag:
            return UISpriteKeys::GetLootingFlagIcon(id);
        // The id is that of the pack, so the equipment in it has to be looked up before its icon
        // can be named.
        case LootingItemPack:
            return UISpriteKeys::GetLootingEquipmentIcon(Rows<ArenaItemPackConfig>().GetData(id).equipmentId);
        case EventCharacterCard:
            // Card id 0 names no character and takes the picture of the random card. The test
            // comes before the lookup by event, which needs a real card.
            if (id == 0) return UISpriteKeys::GetSpriteResource({RandomEventCharacterCard, 0});
            return UISpriteKeys::GetLootingCharacterIcon(
                EventOfferConstant::GetEventOfferManagerCharacterId(id, CurrentPlayer::EventOfferVisualId()));
        case EventMachineShard:
            // As with the cards, 0 is the random shard and does not reach the food lookup.
            if (id == 0) return UISpriteKeys::GetSpriteResource({RandomEventMachineShard, 0});
            return UISpriteKeys::GetSpriteFood(
                FoodTypeExtensions::GetFoodTypeByEventOfferVisualId(CurrentPlayer::EventOfferVisualId(), id));
        case LootingSkin:
            return UISpriteKeys::GetLootingEquipmentIcon(id);
        case RandomLootingSkin:
            return UISpriteKeys::GetLootingSkinTierIcon(id);
        case LootingPet:
            return UISpriteKeys::GetLootingPetIcon(id);
        case ZombiePet:
            return UISpriteKeys::GetLootingZombiePetIcon(id);
        default:
            return UISpriteKeys::GetSpriteResource(resource);
    }
}

std::string ResourceInfo::TierIcon(ResourceId id) {
    // Only looting skins have a tier here; other types get an empty string.
    if (id.ResourceType() != LootingSkin) return {};
    return UISpriteKeys::GetLootingSkinTierIcon(int(Rows<LootingEquipmentConfig>().GetData(id.Id()).tierType));
}

RarityType ResourceInfo::Rarity(ResourceId resource) {
    const ResourceType type = resource.ResourceType();
    const int id = resource.Id();
    // An event card takes its rarity from its buff in the tables of the event. With the buff type
    // None it goes on to the common rule below.
    if (type == EventCharacterCard) {  // on the event's map
        const auto buff = Get<SaveLoadManager>().PlayerEventOfferOperation->Tables().Manager(id).type;
        if (buff != EventOfferCardBuffType::None) return EventOfferCardBuffTypeExtensions::GetRarityType(buff);
    }
    // The common rule expects a row from each of five tables, but only the one that fits the type
    // is looked up. For a Skin the character table is read and the other four arguments are empty
    // rows, so its id is not used as a key in tables where it means something else.
    return ResourceTypeExtensions::GetRarity(
        resource,
        type == Costume || type == Blueprint ? Rows<CostumeConfig>().GetData(id) : EmptyRow<CostumeConfigItem>(),
        type == LootingSkin ? Rows<LootingEquipmentConfig>().GetData(id) : EmptyRow<LootingEquipmentConfigItem>(),
        type == LootingItemPack ? Rows<ArenaItemPackConfig>().GetData(id) : EmptyRow<ArenaItemPackConfigItem>(),
        type == Skin ? Rows<CharacterConfig>().GetItem(id) : EmptyRow<CharacterConfigItem>(),
        type == ZombiePet ? Rows<LootingZombieConfig>().GetData(id) : EmptyRow<LootingZombieConfigItem>());
}

std::string ResourceInfo::AmountText(ResourceId id, const BigInt& amount) {
    switch (id.ResourceType()) {
        // The amount is a number of seconds: 7200 is shown as a duration of two hours.
        case BoostProfit:
            return StringExtensions::GetFormatedDuration(engine::TimeSpan::fromSeconds(amount.toDouble()));
        // The amount counts units whose worth is read at the time of the call: 3 units at 500 are
        // shown as 1500, and as 1800 once the unit has risen to 600.
        case GivingGold:
            return NumberExtensions::GetFormatNumber(amount * CurrentStage::UnitToGivingGold());
        case GivingGoldEvent:
            return NumberExtensions::GetFormatNumber(amount * CurrentStage::UnitToGivingGoldEventMiniGame());
        default:
            return NumberExtensions::GetFormatNumber(amount);
    }
}

// Sets the text once, and for the two kinds of giving gold again each second, because the worth of
// their unit can change while the text is visible. Other types finish after the first text. The
// loop has no end of its own, since the id stays the same; it is left through the token given to
// the delay, which must therefore not outlast the text.
Task<> ResourceInfo::ShowAmount(Ref<engine::Text> text, ResourceId id, BigInt amount, engine::Token whileOpen) {
    text->setText(AmountText(id, amount));
    while (id.ResourceType() == GivingGold || id.ResourceType() == GivingGoldEvent) {
        co_await engine::delay(1, whileOpen);
        text->setText(AmountText(id, amount));
    }
}

// Opens the window or the dialog that fits the type, and does nothing for types without one. The
// amount matters only for the event cards and shards whose description mentions it.
void ResourceInfo::Explain(ResourceId resource, const BigInt& amount) {
    const ResourceType type = resource.ResourceType();
    const int id = resource.Id();
    // Kept as a function so that the words are looked up only in the cases that use them.
    const auto description = [&] { return Words(LocalizeKeys::GetResourceDescription(type, id)); };
    switch (type) {
        case Money:
            // Runs on its own because the guide table may have to be loaded first; the window
            // opens after that, or not at all.
            return run(OpenMoneyGuide(MoneyType(id)));
        case Costume:
            return Open(ModalIds::EQUIPMENT_INFO, make<EquipmentInfoModalData>(id, 0, true, 1));
        case Blueprint:
            return Open(ModalIds::EQUIPMENT_FORGE, make<EquipmentForgeModalData>(id, true));
        case GachaBox:
            return Open(ModalIds::GACHA_RATE_INFO, make<GachaRateModalData>(id));
        case PetGachaBox:
            return Open(ModalIds::LOOTING_PET_CHEST_INFO, make<LootingPetChestInfoModalData>(id));
        case StageChest:
            return Open(ModalIds::STAGE_CHEST_INFO, make<StageChestRateModalData>(id));
        case CharacterGachaBox:
            return Open(ModalIds::CHARACTER_GACHA_RATE_INFO, make<CharacterGachaRateModalData>(id));
        case Skin:
            return Open(ModalIds::SKIN_INFO, make<SkinInfoModalData>(id));
        // The window shows a piece of equipment, not a pack, so one is created from the pack's id.
        // The result is dereferenced, so the id must be one that yields an item.
        case LootingItemPack:
            return Open(ModalIds::SIMPLE_BATTLE_ITEM,
                        make<SimpleBattleItemModalData>(
                            *Get<SaveLoadManager>().PlayerResourceOperation->CreateNewEquipmentByArenaItemPack(id)));
        case LootingSkin:
            return Open(ModalIds::LOOTING_SKIN_INFO, make<LootingSkinInfoModalData>(id));
        case RandomLootingSkin:
            return Open(ModalIds::LOOTING_SKIN_TIER_INFO, make<LootingSkinTierInfoModalData>(SkinTierType(id)));
        case BoostProfit:
            return ConfirmActionModal::Tell(description());
        case ArenaBell:
            return ConfirmActionModal::Tell(description(), Words(LocalizeKeys::GetResourceName(type, id)));
        // Their descriptions have a place for the amount, which is filled in as plain digits
        // without the shortening of AmountText.
        case RandomEventMachineShard:
        case RandomEventCharacterCard:
        case OptimizeEventCharacterCard:
            return ConfirmActionModal::Tell(engine::formatText(description(), amount.toString()));
        // For the three random kinds the id is read as a rarity, and each brings its own sentence
        // for TellOfChance to fill.
        case RandomCostume:
            return TellOfChance(LocalizeKeys::KEY_RANDOM_COSTUME_DESCRIPTION, RarityType(id));
        case RandomBlueprint:
            return TellOfChance(LocalizeKeys::KEY_RANDOM_BLUEPRINT_DESCRIPTION, RarityType(id));
        case RandomZombiePet:
            return TellOfChance(LocalizeKeys::KEY_RANDOM_ZOMBIE_DESCRIPTION, RarityType(id));
        default:
            return;
    }
}

}  // namespace Runtime
