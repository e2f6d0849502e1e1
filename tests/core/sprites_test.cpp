/*
 * Builds the sprite addresses that the key functions and patterns give over fixed ranges of ids,
 * and looks each one up in the sprite catalogue of one shared Face. The fixture's check hands the
 * found sprite to fault, which walks its layers and answers with a text; that text, empty for a
 * good sprite, becomes the failure message beside the address. A last pass takes the addresses
 * from the catalogue itself.
 */
#include <gtest/gtest.h>

#include "core/ids/AddressText.h"
#include "core/ids/AssetKeys.h"
#include "engine/graphics/Face.h"
#include "engine/letters/Paragraph.h"

using namespace Runtime;

namespace {

/// What is wrong with a sprite's picture; empty when nothing is.
std::string fault(const engine::Sprite& sprite) {
    if (sprite.missing) return "has no line in assets/sprites";
    for (const engine::SpriteLayer& layer : sprite.layers) {
        // A nested sprite is searched the same way, and its problem comes back unchanged, without
        // naming the outer sprite.
        if (layer.inner)
            if (const std::string inside = fault(*layer.inner); !inside.empty()) return inside;
        engine::Paragraph letters;
        letters.set(layer.text);
        // Counts the glyphs that have something to draw; one whose letter is empty does not make a
        // single picture look like several.
        size_t shown = 0;
        for (const auto& glyph : letters.glyphs()) {
            // Glyph 0 is what a font gives for a character it lacks.
            if (glyph.number == 0) return "shows \"" + layer.text + "\", which no font has";
            shown += !glyph.font->letter(glyph.number).empty();
        }
        // Plain words may have many letters, so this concerns only text that starts outside ASCII,
        // such as an emoji whose parts did not join. Without the cast a signed char of 0xF0 would
        // compare as -16 and never reach 0x80.
        if (shown > 1 && uint8_t(layer.text[0]) >= 0x80) return "shows \"" + layer.text + "\" as several pictures";
    }
    return {};
}

struct SpriteAddresses : testing::Test {
    engine::Face face{"assets"};

    void check(const std::string& address) {
        // A key function may answer with no address at all, which passes as "no picture wanted".
        if (address.empty()) return;
        const std::string problem = fault(*face.sprites->find(address));
        EXPECT_EQ(problem, "") << address;
    }
    // E is deduced from the function passed in. The value to skip is found by its name, so an enum
    // without a "None" works too.
    template <class E>
    void checkEach(std::string (*address)(E)) {
        for (const E value : engine::enumValues<E>())
            if (engine::enumName(value) != "None") check(address(value));
    }
};

}  // namespace

// Every address that the game builds has a picture, so that no window shows the plain mark.
TEST_F(SpriteAddresses, AllHaveAPicture) {
    using Keys = UISpriteKeys;
    checkEach(&Keys::GetSpriteFood);
    checkEach(&Keys::GetSpriteUnlockFeature);
    checkEach(&Keys::GetSpriteUpgradeIcon);
    checkEach(&Keys::GetEquipmentTypeIcon);
    checkEach(&Keys::GetLootingStatIcon);
    checkEach(&Keys::GetBadgeIcon);
    checkEach(&Keys::GetWorldEventIcon);
    checkEach(&Keys::GetWorldEventBackground);
    checkEach(&Keys::GetWorldEventOfferIcon);
    for (const QuestType quest : engine::enumValues<QuestType>()) check(Keys::GetSpriteQuest(quest, 1));
    for (int id = 0; id < 40; ++id) {
        for (const char* pattern :
             {Keys::SPRITE_UI_VAULT, Keys::SPRITE_UI_PET, Keys::SPRITE_UI_STAFF_EQUIPMENT,
              Keys::SPRITE_UI_LOOTING_TACTICAL_EQUIPMENT, Keys::SPRITE_UI_LOOTING_SKIN_TIER,
              Keys::SPRITE_UI_LOOTING_PET, Keys::SPRITE_UI_LOOTING_FLAG, Keys::SPRITE_UI_LOOTING_CHARACTER,
              Keys::SPRITE_UI_LOOTING_CHARACTER_BIG, Keys::SPRITE_UI_LOOTING_ZOMBIE_PET,
              Keys::SPRITE_UI_LOOTING_SKIN_SET, Keys::SPRITE_UI_LOOTING_SKIN_SYMBOL, Keys::SPRITE_UI_RUSH_EVENT_BANNER})
            check(FillAddress(pattern, id));
        // Kinds run from 1000 to 6000, so kind 3000 with id 7 asks for 3007.
        for (int kind = 1000; kind < 7000; kind += 1000) {
            check(FillAddress(Keys::SPRITE_UI_EQUIPMENT, kind + id));
            check(FillAddress(Keys::SPRITE_UI_LOOTING_EQUIPMENT, kind + id));
        }
        check(FillAddress(Keys::SPRITE_STAGE_ICON, id / 4, id / 4, id));
        check(FillAddress(Keys::SPRITE_UI_RESOURCE_EXTEND, 20, 3, id));
        check(FillAddress(Keys::SPRITE_UI_RESOURCE_EXTEND_SIMPLE, 20, 3, id));
        check(Keys::GetTutCharacter(id));
    }
    for (const ResourceType type : engine::enumValues<ResourceType>())
        for (int item = 0; item < 12; ++item) {
            // Money's items are values of MoneyType and not 0 to 11; the next loop goes through
            // them.
            if (type == ResourceType::None || type == ResourceType::Money || type == ResourceType::EventOfferGachaBox)
                continue;
            check(FillAddress(Keys::SPRITE_UI_RESOURCE, int(type), item));
            check(FillAddress(Keys::SPRITE_UI_RESOURCE_SIMPLE, int(type), item));
        }
    for (const MoneyType money : engine::enumValues<MoneyType>()) {
        if (money == MoneyType::ForAll || money == MoneyType::Dummy) continue;  // places among the balances
        check(FillAddress(Keys::SPRITE_UI_RESOURCE_SINGLE, 1, int(money)));
        check(FillAddress(Keys::SPRITE_UI_RESOURCE_SIMPLE, 1, int(money)));
    }
    for (int visual = 1; visual < 7; ++visual) {
        check(FillAddress(Keys::SPRITE_UI_RESOURCE_SINGLE, 1, 200000 + visual));
        check(Keys::GetEventOfferBanner(visual));
        check(Keys::GetEventOfferIcon(visual));
        check(Keys::GetRenovate(visual * 3, visual));
    }
    for (const char* address :
         {Keys::SPRITE_UI_EVENT_OFFER_PROFIT, Keys::SPRITE_UI_EVENT_OFFER_TIME, Keys::SPRITE_UI_CHECK_ICON,
          Keys::SPRITE_UI_EVENT_OFFER_RENOVATE, Keys::SPRITE_UI_EVENT_OFFER_MANAGER,
          Keys::SPRITE_UI_QUEST_UPGRADE_STALL_ANY, Keys::SPRITE_UI_QUEST_RENOVATE})
        check(address);
    // The checks above find addresses that are built but not listed; this one finds listed sprites
    // that are broken, whether or not a loop above reaches them.
    for (const std::string& address : face.sprites->addresses()) check(address);
}
