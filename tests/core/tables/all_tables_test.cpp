/*
 * Loads each design table in the catalogue, converts it and checks that whatever it gives away
 * exists and is sold or counted properly. EachOf walks a table through the field descriptions of
 * its type and hands every value of one type to a lambda, together with its place for the message.
 * Exists then settles a resource by looking into the table of its kind, which comes from the cache
 * of the base fixture. Currencies are checked on the rows as read, before conversion, and a second
 * test shows that this check can refuse a row.
 */
#include <functional>
#include <set>

#include "Tables.h"
#include "core/config/Currencies.h"
#include "core/resources/QuestConfigItem.h"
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
#include "core/tables/shop/IAPConfig.h"
#include "core/tables/shop/SubscriptionIAPConfig.h"
#include "core/tables/world/CurrencyGuideConfig.h"
#include "engine/graphics/Face.h"

namespace Runtime {
namespace {

// Callers of EachOf name T themselves, which is what lets a plain lambda convert to this type.
template <class T>
using Visit = std::function<void(const T&, const std::string& place)>;

/// Finds every value of a type in a table, however deep; `place` tells where it stands.
template <class T>
void EachOf(const engine::TypeInfo& type, const void* value, const std::string& place, const Visit<T>& visit) {
    // This comes before the record case, so a T that is itself a record is handed over whole and
    // not searched further. The equal type is also what makes the cast valid.
    if (*type.type == typeid(T)) {
        visit(*static_cast<const T*>(value), place);
    } else if (type.kind == engine::Kind::Record) {
        for (const engine::FieldInfo& field : type.record().fields)
            EachOf<T>(*field.type, field.in(value), place + "." + std::string(field.name), visit);
    } else if (type.kind == engine::Kind::List && !type.absent(value)) {
        // Places count from 1, so index 2 of a list named items reads "items[3]". An absent list
        // is passed over before its size is asked for.
        for (size_t i = 0; i < type.size(value); ++i)
            EachOf<T>(type.element(), type.at(value, i), place + "[" + std::to_string(i + 1) + "]", visit);
    }
}

class AllTables : public Tables {
protected:
    engine::Face face{engine::Catalogue::findFolder()};

    /// Whether something of this kind and id is in the game; kinds without a table of their own are only in range.
    static bool Exists(const ResourceData& item) {
        const int id = item.resourceId;
        // Both ends count, Common as well as Mythic.
        const auto isRarity = [&] { return id >= int(RarityType::Common) && id <= int(RarityType::Mythic); };
        switch (item.resourceType) {
            case ResourceType::None:
                return false;
            case ResourceType::Money:
                // Zero is refused even if the enum has a name for it; any other number needs a
                // name.
                return id != 0 && !engine::enumName(MoneyType(id)).empty();
            case ResourceType::Costume:
            case ResourceType::Blueprint:
                return Read<CostumeConfig>().map.contains(id);
            case ResourceType::GachaBox:
                // The id is compared because a returned row alone does not prove that it is the
                // one asked for.
                return Read<ChestConfig>().GetData(id).id == id;
            case ResourceType::StageChest:
                // These rows are found by their place, counted from 1. A negative id turns into a
                // huge size_t and fails the first half; 0 would pass it, hence the second half.
                return size_t(id) <= Read<StageChestConfig>().items.size() && id > 0;
            case ResourceType::Skin:
                return Read<CharacterConfig>().map.contains(id);
            case ResourceType::Flag:
                return Read<LootingFlagConfig>().map.contains(id);
            case ResourceType::Pet:
                return Read<PetConfig>().map.contains(id);
            case ResourceType::PetGachaBox:
                return size_t(id) <= Read<LootingPetChestConfig>().items.size() && id > 0;
            case ResourceType::LootingPet:
                return Read<LootingPetConfig>().map.contains(id);
            case ResourceType::LootingSkin:
                return Read<LootingEquipmentConfig>().map.contains(id);
            case ResourceType::ZombiePet:
                return Read<LootingZombieConfig>().map.contains(id);
            case ResourceType::LootingItemPack:
                return size_t(id) <= Read<ArenaItemPackConfig>().items.size() && id > 0;
            case ResourceType::CharacterGachaBox:
                return size_t(id) <= Read<CharacterGachaBoxConfig>().items.size() && id > 0;
            case ResourceType::Egg:
                // The range is tested first, so GetPets is asked for real rarities only. An egg
                // also needs at least one pet that can hatch from it.
                return isRarity() && !Read<PetConfig>().GetPets(RarityType(id)).empty();
            case ResourceType::RandomCostume:
            case ResourceType::RandomBlueprint:
                return isRarity();
            default:
                // A kind without a case above counts as existing, so a new ResourceType goes
                // unchecked until it gets one.
                return true;
        }
    }
};

TEST_F(AllTables, LoadAndConvertAndGiveOnlyWhatExists) {
    int count = 0;
    // Filled while all tables are walked and compared after the loop. Being a set, it counts a
    // chest once, however many tables give it.
    std::set<int> stageChests;
    for (const std::string& address : engine::the<engine::Catalogue>().addresses(".json")) {
        if (!address.starts_with("Runtime.DataConfig.")) continue;
        const TableType* type = TableTypes::OfAddress(address);
        // An unknown address ends the whole test here, while a table that throws below costs only
        // that table.
        ASSERT_TRUE(type) << address << " is no known table";
        try {
            // Reads a fresh copy, because the tables that the fixture's Read keeps are already
            // converted and CheckCurrencies is to see the rows before that.
            const engine::Ref<engine::Table> table = type->read(address);
            CheckCurrencies(*type, address, *table);
            if (auto* converts = dynamic_cast<IShouldConvertConfig*>(table.get())) converts->Convert();
            // A cast to void* gives the start of the complete object, which the field descriptions
            // count from. A pointer to the Table base could point elsewhere inside it.
            const void* rows = dynamic_cast<void*>(table.get());
            EachOf<ResourceData>(type->info(), rows, address, [&](const ResourceData& item, const std::string& place) {
                // None with a number other than 0 is not excused: it goes on to Exists, which
                // refuses it.
                if (item.resourceType == ResourceType::None && item.resourceNumber == 0) return;  // an empty price
                EXPECT_TRUE(Exists(item))
                    << place << ": no " << engine::enumName(item.resourceType) << " " << item.resourceId;
                EXPECT_GT(item.resourceNumber, 0) << place;
                if (item.resourceType == ResourceType::StageChest) stageChests.insert(item.resourceId);
            });
            EachOf<IAPProductId>(type->info(), rows, address, [](IAPProductId id, const std::string& place) {
                if (id == IAPProductId::None) return;
                // A product may be sold in either table, so the higher cost counts: 0 in one and 5
                // in the other gives 5.
                const float price =
                    std::max(Read<IAPConfig>().GetData(id).cost, Read<SubscriptionIAPConfig>().GetData(id).cost);
                EXPECT_GT(price, 0) << place << ": nobody sells " << engine::enumName(id);
            });
            EachOf<QuestConfigItem>(
                type->info(), rows, address, [](const QuestConfigItem& quest, const std::string& place) {
                    // A world event names its stalls by stage × 1000 + stall.
                    if (place.find("RewardEventWorldConfig") == std::string::npos) {
                        EXPECT_LT(quest.questTargetId, 100) << place << " would count for the next type of quest";
                    }
                    EXPECT_FALSE(quest.items.empty()) << place;
                });
            ++count;
        } catch (const std::exception& problem) {
            ADD_FAILURE() << address << ": " << problem.what();
        }
    }
    // Without this, a folder in which no table is found would pass.
    EXPECT_GT(count, 0);
    // Each id was held to the range from 1 to the number of rows, so equal sizes mean that every
    // stage chest is given somewhere.
    EXPECT_EQ(stageChests.size(), Read<StageChestConfig>().items.size()) << "nothing gives the others";
}

TEST_F(AllTables, RefuseACurrencyThatNobodyCouldTell) {
    CurrencyGuideConfig guide;
    // The guide is captured by reference, so the second call sees both rows, and one bad row
    // beside a good one is enough to throw.
    const auto check = [&] { CheckCurrencies(TableTypes::Of(typeid(guide)), "guide", guide); };
    guide.items.push_back({.moneyType = MoneyType::Gem});
    EXPECT_NO_THROW(check());
    guide.items.push_back({.moneyType = MoneyType(99)});
    EXPECT_THROW(check(), engine::InputError);
}

}  // namespace
}  // namespace Runtime
