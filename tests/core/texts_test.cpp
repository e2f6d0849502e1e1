/*
 * Pins the exact texts and numbers the helpers give for amounts, lookup keys and rewards by
 * comparing each answer with a literal. Amounts are formatted, parsed and scaled; names pass
 * through SnakeCase and the key builders; reward lists are merged. The tests set up no engine core
 * and no player. One of them touches shared state: it swaps the static
 * CurrentPlayer::EventOfferVisualId and puts it back before it ends.
 */
#include "core/ids/AssetKeys.h"
#include "core/ids/LocalizeKeys.h"
#include "core/ids/WindowIds.h"
#include "core/resources/ResourceData.h"
#include "core/util/CurrentPlayer.h"
#include "core/util/MathHelper.h"
#include "core/util/StringExtensions.h"

using namespace Runtime;
using engine::BigInt;

namespace {

TEST(Amounts, AreShortAndReadBack) {
    // Fractions are cut to three significant digits: 10500 is 10.5K, but 100500 is 100K. The unit
    // is chosen before rounding, so 999999 stays in thousands and becomes 1000K. Above T the units
    // are pairs of letters, one for each factor of a thousand: 10^15 is aa, 10^90 lies 25 steps
    // further at az, and 10^93 carries over to ba. A negative amount is written in full.
    const std::pair<BigInt, const char*> shown[] = {{999, "999"},
                                                    {1000, "1K"},
                                                    {1500, "1.5K"},
                                                    {10500, "10.5K"},
                                                    {100500, "100K"},
                                                    {999999, "1000K"},
                                                    {1999999, "2M"},
                                                    {1234567, "1.23M"},
                                                    {1500000000, "1.5B"},
                                                    {BigInt::pow(10, 12), "1T"},
                                                    {BigInt::pow(10, 15), "1aa"},
                                                    {BigInt::pow(10, 16) * 3, "30aa"},
                                                    {BigInt::pow(10, 18), "1ab"},
                                                    {BigInt::pow(10, 90), "1az"},
                                                    {BigInt::pow(10, 93), "1ba"},
                                                    {-5000, "-5000"}};
    for (const auto& [amount, text] : shown) EXPECT_EQ(StringExtensions::ParseToString(amount, true), text);

    // The number is multiplied by its unit, so 1.5aa is 1.5 × 10^15. An unknown unit such as x
    // gives 0. 123456789 comes back as 123456792, the nearest single-precision value, so long
    // numbers are not read back digit for digit.
    const std::pair<const char*, BigInt> read[] = {{"1.5K", 1500},
                                                   {"2.5M", 2500000},
                                                   {"", 0},
                                                   {"5x", 0},
                                                   {"700", 700},
                                                   {"1.5aa", BigInt::pow(10, 14) * 15},
                                                   {"10ba", BigInt::pow(10, 94)},
                                                   {"123456789", 123456792}};
    for (const auto& [text, amount] : read) EXPECT_EQ(StringExtensions::ParseToBigInteger(text), amount) << text;
    // Letters in front of the digits, or a unit in capitals, throw instead of giving 0, so a
    // caller has to expect both outcomes for bad input.
    EXPECT_THROW(StringExtensions::ParseToBigInteger("abc1"), std::exception);
    EXPECT_THROW(StringExtensions::ParseToBigInteger("2AA"), std::exception);
}

TEST(Amounts, AreScaledToTheLastDigit) {
    EXPECT_EQ(MathHelper::Multiply(1, 0.5), 1);
    // Halves go towards positive infinity: 0.5 above becomes 1, and -1.5 becomes -1.
    EXPECT_EQ(MathHelper::Multiply(-3, 0.5), -1);
    // 1.05f lies slightly below 1.05, so the product is about 104.999995. It rounds to 105 here,
    // while MultiplyFloor gives 104 for the same input.
    EXPECT_EQ(MathHelper::Multiply(100, 1.05f), 105);
    EXPECT_EQ(MathHelper::MultiplyCeil(10, 1.01), 11);
    EXPECT_EQ(MathHelper::MultiplyCeil(10, 1.009), 10);
    EXPECT_EQ(MathHelper::MultiplyCeil(7, 1.5f), 11);
    EXPECT_EQ(MathHelper::MultiplyCeil(100000, 1.3f), 129999);
    EXPECT_EQ(MathHelper::MultiplyFloor(10, 1.05), 11);
    EXPECT_EQ(MathHelper::MultiplyFloor(10, 0.95), 9);
    EXPECT_EQ(MathHelper::MultiplyFloor(100, 1.05f), 104);
    EXPECT_EQ(MathHelper::MultiplyFloor(0, 0.5), -1);
}

TEST(Names, BecomeKeys) {
    // A run of capitals counts as one word whose last capital starts the next, so IAPProductId
    // splits into iap and product. Digits stay with the letters before them, and a capital after a
    // digit starts a new word.
    const std::pair<const char*, const char*> names[] = {
        {"BoatBreaker", "boat_breaker"},
        {"IAPProductId", "iap_product_id"},
        {"Map4", "map4"},
        {"SkipAdsFomoPacket1Option2", "skip_ads_fomo_packet1_option2"}};
    for (const auto& [name, key] : names) EXPECT_EQ(StringExtensions::SnakeCase(name), key);
    EXPECT_STREQ(ModalIds::LUCKY_WHEEL, "ui-modal-lucky-wheel-new");
    EXPECT_EQ(ModalIds::GetMiniEventModal(EventId::ZombieHunt, 1), "");
    EXPECT_EQ(LocalizeKeys::GetResourceName(ResourceType::GachaBox, 105), "resource_4_5");
    EXPECT_EQ(LocalizeKeys::GetQuestDescription(QuestType::OpenCrates, 3), "quest_open_crates_1");
    EXPECT_EQ(LocalizeKeys::GetUnlockFeatureName(UnlockFeatureType::MiniGameEvent, 2, EventId::BoatBreaker),
              "unlock_feature_mini_game_event_boat_breaker_2");
    EXPECT_EQ(UISpriteKeys::GetSpriteResource({ResourceType::GachaBox, uint16_t(104)}),
              "ResourceSpriteAtlas[sprite-ui-resource-4-4]");

    // The answer is a replaceable static function, so the old one is kept and restored below.
    // EXPECT does not leave the test on a mismatch, so a failed comparison still reaches that
    // restoring line.
    const auto before = std::exchange(CurrentPlayer::EventOfferVisualId, [] { return 6; });
    EXPECT_EQ(UISpriteKeys::GetSpriteMoney(MoneyType::EventCurrency), "sprite-ui-resource-1-200003");
    EXPECT_EQ(LocalizeKeys::GetEventOfferChestName(4, 6), "event_offer_chest_3_4");
    CurrentPlayer::EventOfferVisualId = before;
}

TEST(Rewards, MergeByResource) {
    const ResourceRows merged =
        ResourceDataExtenstions::MergeRewards({{{MoneyType::Gold, 100}, {MoneyType::Gem, 5}}, {{MoneyType::Gold, 50}}});
    // ASSERT ends the test here on a wrong size, since the next lines index into the rows.
    ASSERT_EQ(merged.size(), 2u);
    EXPECT_EQ(merged[0].ResourceId(), ResourceId(MoneyType::Gold));
    EXPECT_EQ(merged[0].resourceNumber, 150);
    // 10^20 is beyond the 64-bit range, so resourceNumber stops at INT64_MAX while the big number
    // keeps the full value.
    const ResourceData huge(ResourceId(MoneyType::Gold), BigInt::pow(10, 20));
    EXPECT_EQ(huge.resourceNumber, INT64_MAX);
    EXPECT_EQ(huge.ResourceNumberBigInt(), BigInt::pow(10, 20));
    EXPECT_EQ((ResourceData(MoneyType::Gold, 1000) * 0.333f).resourceNumber, 333);
}

}  // namespace
