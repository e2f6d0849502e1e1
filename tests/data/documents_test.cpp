/*
 * Checks that saved documents survive both of their formats, the JSON on the device and the fields
 * in the cloud. A recursive filler walks the type descriptions and gives each field a value, so a
 * new field is covered without a change here. Each document is then written, read into a fresh one
 * and written again, and the two outputs are compared. Further tests hold the stored names fixed
 * and check some rules of the records themselves.
 */
#include <set>

#include "PlayerDevice.h"
#include "data/documents/LootingRecords.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerResourceInventoryData.h"
#include "engine/cloud/Documents.h"
#include "engine/json/Json.h"

using namespace Runtime;

namespace {

struct Documents : testing::Test {
    TempFolder hosted;
    PlayerDevice phone{hosted.path()};
};

/// Puts something into every saved field.
void fill(const engine::TypeInfo& type, void* value);

void fillFields(const engine::RecordInfo& info, void* record) {
    std::set<std::string_view> saved, cloud;
    for (const engine::FieldInfo& field : info.fields) {
        // Two fields with one saved name would overwrite each other in the file. Cloud names are
        // checked apart, and an empty one is skipped since several fields may lack one.
        EXPECT_TRUE(saved.insert(field.saved).second) << field.name << " has another field's name";
        if (!field.cloud.empty()) {
            EXPECT_TRUE(cloud.insert(field.cloud).second) << field.name;
        }
        fill(*field.type, field.in(record));
    }
}

// Calls itself through fillFields for nested records, so it ends only if no record type contains
// itself.
void fill(const engine::TypeInfo& type, void* value) {
    switch (type.kind) {
        case engine::Kind::Flag:
        case engine::Kind::Integer:
        case engine::Kind::Enum:
            // Half of the highest value is large, yet still fits int64_t when the field is an
            // unsigned 64-bit number. Flags and enums get 1, which differs from zero.
            return type.setInteger(value, type.kind == engine::Kind::Integer ? int64_t(type.highest / 2) : 1);
        case engine::Kind::Float:
        case engine::Kind::Double:
            // 0.1 has no exact binary form, so digits lost on the way through text would show.
            return type.setNumber(value, 0.1f);
        case engine::Kind::Record:
            return fillFields(type.record(), value);
        case engine::Kind::Reference:
            // A reference may be null, so an object is created in it first and then filled.
            return fillFields(type.record(), type.create(value));
        case engine::Kind::List:
            // Emptied first, so that the list holds exactly the one element added here and nothing
            // from its defaults.
            type.reset(value);
            return fill(type.element(), type.append(value));
        case engine::Kind::Map:
            type.reset(value);
            // The key is filled in the callback, because its place in the map depends on it; the
            // value is filled afterwards.
            return fill(type.element(), type.insert(value, [&](void* key) { fill(type.key(), key); }));
        default:
            // Thirty digits exceed 64 bits and so test big numbers in full. A type that refuses
            // them has to accept the date.
            ASSERT_TRUE(type.setText(value, "123456789012345678901234567890") ||
                        type.setText(value, "2026-03-02T12:00:00Z"));
    }
}

TEST_F(Documents, EveryFieldReturnsFromDeviceAndCloud) {
    for (size_t i = 0; i < DocumentKind::Count; ++i) {
        const DocumentKind& kind = DocumentKind::Of(DocumentType(i));
        SCOPED_TRACE(kind.Collection);
        const auto create = [&] { return kind.Create(); };
        const auto written = create(), read = create(), downloaded = create();
        // The type description works on raw addresses, so it needs the start of the whole object.
        // dynamic_cast to void* gives that even when the pointer is to a base class.
        const auto address = [](const auto& document) { return dynamic_cast<void*>(document.get()); };
        fillFields(kind.Type().record(), address(written));

        const std::string text = engine::json::write(kind.Type(), address(written));
        engine::json::read(text, kind.Type(), address(read));
        // Since the filled values differ from plain defaults, a field lost while reading changes
        // the second text.
        EXPECT_EQ(engine::json::write(kind.Type(), address(read)), text);

        const auto fields = engine::cloud::toFields(kind.Type().record(), address(written));
        engine::cloud::fromFields(fields, kind.Type().record(), address(downloaded));
        EXPECT_EQ(engine::cloud::toFields(kind.Type().record(), address(downloaded)).toJson(), fields.toJson());
    }
}

// Progress that is stored somewhere depends on these names.
TEST_F(Documents, KeepTheirFormat) {
    // The device uses short numbers as names, and 65537 is the key under which Gold is stored. The
    // field 99 is unknown and has to be passed over without an error.
    const auto stored = engine::json::read<PlayerResourceInventoryData>(R"({"0":{"65537":{"1":1000}},"99":[1]})");
    EXPECT_EQ(stored->GetResource(MoneyType::Gold), 1000);
    const auto fields = engine::cloud::toFields(*stored);
    // The cloud uses words for names and holds the amount as text.
    EXPECT_EQ(fields["resource"].toJson(), R"({"65537":{"number":"1000"}})");
    // Taking five from nothing leaves 0, not a negative amount.
    stored->RemoveResource(MoneyType::Gem, 5);
    EXPECT_EQ(stored->GetResource(MoneyType::Gem), 0);
    // A negative amount is refused, and the old one stays.
    stored->SetResource(MoneyType::Gold, -1);
    EXPECT_EQ(stored->GetResource(MoneyType::Gold), 1000);
}

TEST_F(Documents, PetsWakeTheirStats) {
    const auto pet = engine::make<PlayerLootingPetData>();
    pet->RarityType = RarityType::Epic;
    // One star at the next rarity gives more than two stars at Epic: 3 against 2.
    for (const auto& [rarity, stars, active] : {std::tuple(RarityType::Epic, 1, 1u),
                                                {RarityType::Epic, 2, 2u},
                                                {RarityType::Legendary, 1, 3u},
                                                {RarityType::Ultimate, 1, 4u}}) {
        pet->RarityType = rarity;
        pet->Stars = stars;
        EXPECT_EQ(pet->UnlockedStatsData().size(), active);
    }
}

}  // namespace
