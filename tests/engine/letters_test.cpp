/*
 * Checks how a text becomes lines and glyphs, and how fonts and sprites are chosen. A paragraph is
 * set once, then asked for lines of a given width, for glyphs with their tints, or for the order
 * in which a line is seen. Indices count characters of the text as stored, so the expected numbers
 * can be checked by counting letters. The face gives the fonts, and the sprites are looked up by
 * address in the shared store.
 */
#include <gtest/gtest.h>

#include "engine/assets/Catalogue.h"
#include "engine/base/Error.h"
#include "engine/base/Log.h"
#include "engine/draw/DrawList.h"
#include "engine/graphics/Face.h"
#include "engine/letters/Paragraph.h"
#include "engine/localize/Strings.h"

using namespace engine;

namespace {

struct LettersTest : testing::Test {
    Face face{"assets"};
    Paragraph words;

    /// How many characters each line gets.
    std::vector<uint32_t> lines(std::string_view text, float width) {
        words.set(text);
        std::vector<uint32_t> lengths;
        // A line runs from first up to but not including last, so the difference is its count.
        for (const auto& line : words.lines(width)) lengths.push_back(line.last - line.first);
        return lengths;
    }
};

using Lengths = std::vector<uint32_t>;

}  // namespace

TEST_F(LettersTest, BreaksLinesWhereTheLanguageAllows) {
    EXPECT_EQ(lines("one two three", 4), (Lengths{7, 5}));  // the blank between the lines is dropped
    // Two line ends in a row leave an empty line between them, and an empty text still has one
    // line.
    EXPECT_EQ(lines("one\n\ntwo", 100), (Lengths{3, 0, 3}));
    EXPECT_EQ(lines("", 5), (Lengths{0}));
    EXPECT_EQ(lines("屋台を屋台を", 4.5f), (Lengths{3, 3}));  // words stay with their endings
    EXPECT_EQ(lines("업그레이드 하고", 5.5f).front(), 5u);    // not inside a Korean word
    EXPECT_EQ(lines("รับของขวัญ", 4).front(), 3u);              // nor inside a Thai one
    const Lengths thai = lines("ร้านค้าของคุณเพื่อรับเงิน", 5);
    EXPECT_GT(thai.size(), 1u);
    EXPECT_GT(lines("Donaudampfschifffahrt", 4).size(), 1u);  // a word without any place to break is cut
}

TEST_F(LettersTest, ReadsColourTagsAndLeavesOthers) {
    // The inner colour holds for b only, then red returns for c, and d has no tint. The unknown
    // tag stays as three letters, so a, b, c, d and "<b>" make 7 glyphs.
    words.set("<color=red>a<color=#00FF00>b</color>c</color>d<b>");
    const auto& glyphs = words.glyphs();
    ASSERT_EQ(glyphs.size(), 7u);
    EXPECT_EQ(glyphs[1].tint, packColour({0, 1, 0, 1}));
    EXPECT_EQ(glyphs[0].tint, glyphs[2].tint);
    EXPECT_TRUE(glyphs[2].tinted);
    EXPECT_FALSE(glyphs[3].tinted);
    // An unknown colour name leaves the whole tag visible: 6 characters before it and 15 in it
    // make 21.
    words.set("5 < 6 <color=nothing>");
    EXPECT_EQ(words.glyphs().size(), 21u);
}

TEST_F(LettersTest, OrdersRightToLeftTextsForTheEye) {
    words.set("אב 12 ג");
    ASSERT_TRUE(words.rightToLeft());
    std::vector<uint32_t> order;
    words.order(words.lines(100).front(), order);
    // Positions in the text, listed from left to right as seen. The letters run backwards from 6
    // to 0, but the digits at 3 and 4 keep their order.
    EXPECT_EQ(order, (std::vector<uint32_t>{6, 5, 3, 4, 2, 1, 0}));

    words.set("אב +12 1-7");
    // The order vector is used again; its old contents are replaced, not added to.
    words.order(words.lines(100).front(), order);
    EXPECT_EQ(order, (std::vector<uint32_t>{7, 8, 9, 6, 3, 4, 5, 2, 1, 0})) << "numbers keep their signs on the left";

    const Installed<Catalogue> catalogue{"assets"};
    const Installed<Strings> strings;
    for (const char* language : {"English", "Arabic"}) {
        the<Strings>().select(language);
        // Both kinds of letter occur, so the chosen language decides: to the left for Arabic, to
        // the right for English.
        words.set("x2 אב");
        EXPECT_EQ(words.rightToLeft(), readsFromRight()) << "an amount at the start turns the line";
    }
}

TEST_F(LettersTest, OnlyLettersOfOneLanguageComeFromItsFont) {
    Fonts& fonts = *face.fonts;
    // Both references are taken before the language changes, and comparing addresses tells whether
    // the same font still answers. Chinese and Japanese share this character but draw it
    // differently.
    const Font &latin = fonts.fontFor('A'), &usual = fonts.fontFor(U'直');
    fonts.setLanguage("zh-CN");
    EXPECT_EQ(&fonts.fontFor('A'), &latin);
    EXPECT_NE(&fonts.fontFor(U'直'), &usual);
}

TEST_F(LettersTest, SpritesFollowTheMostExactLine) {
    Sprites& sprites = the<Sprites>();
    const int troubles = log::troubles();
    // The second search for the same missing name must not log again, so the count of troubles
    // rises by one only.
    for (int i = 0; i < 2; ++i) EXPECT_TRUE(sprites.find("no-such-thing")->missing);
    EXPECT_EQ(log::troubles(), troubles + 1);
    const auto shown = [&](const char* address) { return sprites.find(address)->layers.front().inner; };
    EXPECT_EQ(shown("FoodSpriteAtlas[sprite-ui-event-offer-time]"), sprites.find("⏱️"));
    EXPECT_EQ(shown("UpgradesSpriteAtlas[sprite-ui-quest-win_arena_streak]"), sprites.find("⚔️"));
    const auto model = [&](const char* address) { return sprites.find(address)->layers.front().model.address; };
    // The same sprite name in two atlases leads to two models, so the atlas part of an address
    // matters.
    EXPECT_EQ(model("EquipmentSpriteAtlas[sprite-ui-equipment-1001]"), "equipment-hat-1001");
    EXPECT_EQ(model("LootingEquipmentSpriteAtlas[sprite-ui-equipment-1001]"), "looting-equipment-gun-1001");
    EXPECT_EQ(sprites.find("coin"), sprites.find("coin"));
    Ref<Sprite> sprite;
    ASSERT_TRUE(fromText("coin", sprite));
    EXPECT_EQ(toText(sprite), "coin");
}
