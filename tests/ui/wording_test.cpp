/*
 * Checks the text players read: some tests compare finished sentences with exact English wording,
 * others sweep enums and config tables to see that a usable text comes back at all. Each test runs
 * on the fixture, whose constructor starts the game so that config, save data and strings can be
 * queried. The sweeps pass finished text to one helper and localization keys to another, which
 * looks the key up and hands the result to the first. The checks are non-fatal, so one run can
 * report several bad texts.
 */
#include <regex>

#include "core/config/DataConfigManager.h"
#include "core/ids/LocalizeKeys.h"
#include "core/tables/looting/ArenaItemPackConfig.h"
#include "core/tables/shop/IAPConfig.h"
#include "core/tables/world/CurrencyGuideConfig.h"
#include "core/tables/world/UnlockFeatureConfig.h"
#include "core/util/Constants.h"
#include "data/operations/DataUtils.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/localize/Strings.h"
#include "shop/purchase/Checkout.h"
#include "support/GameTest.h"
#include "ui/common/Words.h"

namespace Runtime {
namespace {

using engine::enumValues;

struct Wording : GameTest {
    Wording() { start(); }

    /// Neither a key nor a gap that wasn't filled.
    static void expectWords(const std::string& text) {
        // An underscore is taken as the mark of a raw key and a brace as that of an open
        // placeholder, so real wording must contain neither. The text is printed on failure
        // because a sweep does not otherwise say which entry broke.
        EXPECT_TRUE(!text.empty() && text.find_first_of("_{}") == std::string::npos) << text;
    }
    static void expectKey(const std::string& key) { expectWords(Words(key)); }
};

TEST_F(Wording, OfQuestsNamesTargetAndNumber) {
    using enum QuestType;
    // Strips opening and closing color tags only, so "<color=red>Water</color>" becomes "Water";
    // other markup stays and would fail the comparison.
    const auto plain = [](const std::string& text) {
        return std::regex_replace(text, std::regex("</?color[^>]*>"), "");
    };
    // The same arguments can read differently by form: 1500 bosses is "1.5K" in the long
    // description but "1500" in the short one. A play time of 150 gives 2 minutes, as the
    // remainder is dropped. For boss quests, target 0 means any boss, while 20 names a particular
    // one.
    const std::pair<std::string, const char*> cases[] = {
        {DataUtils::GetQuestDescription(KillBoss, 1, 1, FoodType::None, "settings"), "Settings"},
        {DataUtils::GetQuestDescription(KillBoss, 20, 1), "Defeat Big Spook (2-10)"},
        {DataUtils::GetQuestDescription(KillBoss, 40, 1), "Defeat Count Bite (4-10)"},
        {DataUtils::GetQuestDescription(KillBoss, 0, 1500), "Defeat 1.5K bosses"},
        {DataUtils::GetQuestShortDescription(KillBoss, 0, 1500), "Defeat 1500 bosses"},
        {DataUtils::GetQuestDescription(PlayTime, 0, 150), "Play for 2 minutes"},
        {DataUtils::GetQuestDescription(SpendMoney, int(MoneyType::Gem), 300), "Spend 300 Gems"},
        {DataUtils::GetQuestDescription(UpgradeStallToLevel, 1, 25), "Raise all stalls to level 25"},
        {DataUtils::GetQuestDescription(UpgradeStallToLevel, 1, 25, FoodType::Water),
         "Raise the Water stall to level 25"},
        {DataUtils::GetQuestDescription(PassWorld, 2, 1), "Finish Dry Gulch"},
        {DataUtils::GetQuestShortDescriptionEventOffer(GetEventCurrency, 0, 5, 6), "Get event tokens"},
        {DataUtils::GetWorldName(3), "3. Palm Bay"}};
    for (const auto& [text, expected] : cases) EXPECT_EQ(plain(text), expected);
}

TEST_F(Wording, NamesTheStallOnlyOnTheStageThatHasIt) {
    // Stall 1 belongs to stage 1-1, so the condition ends with the stall level. Designated
    // initializers must follow the field order of the struct.
    UnlockFeatureConfigItem row{.unlockWorldId = 1, .unlockStageId = 1, .unlockStallId = 1, .unlockStallLevel = 10};
    EXPECT_TRUE(DataUtils::GetUnlockCondition(row, "red").ends_with(" Lv.10</color>"));
    // Stall 9 is not on that stage, so the text falls back to the stage name and leaves out level
    // 10.
    row.unlockStallId = 9;
    EXPECT_EQ(DataUtils::GetUnlockCondition(row, "red"), "Unlocks at <color=red>Corner Shop (1-1)</color>");
}

TEST_F(Wording, CallsAWeaponTheSameWhereItIsPaidFor) {
    for (const IAPConfigItem& row : Get<DataConfigManager>().GetData<IAPConfig>()->items) {
        // Products are picked by the prefix of their enum name, so renaming one takes it out of
        // this check.
        if (!engine::enumName(row.productId).starts_with("ArenaWeapon")) continue;
        // The first reward's resource id leads to an item pack, whose equipment id gives the name
        // the shop must match.
        const int gear = Get<SaveLoadManager>()
                             .PlayerResourceOperation->GetArenaItemPackConfigItem(row.rewards.at(0).resourceId)
                             .equipmentId;
        EXPECT_EQ(ProductWords::Name(row.productId), Words(LocalizeKeys::GetLootingEquipmentName(gear)));
    }
}

TEST_F(Wording, ExistsForEveryQuest) {
    for (const QuestType type : enumValues<QuestType>()) {
        const int target = type == QuestType::OpenGacha ? 0 : 1;
        expectWords(DataUtils::GetQuestDescription(type, target, 5, FoodType::Water));
        // Event offer visuals count from 1 up to and including the maximum. Card upgrades are
        // checked with both 0 and 1, stall automation only with 1.
        for (int visual = 1; visual <= Constants::EVENT_OFFER_MAX_VISUAL_ID; ++visual)
            for (const int managerOrStall : {0, 1})
                if (type == QuestType::UpgradeEventCardToLevel || (type == QuestType::AutomateStall && managerOrStall))
                    expectWords(DataUtils::GetQuestShortDescriptionEventOffer(type, managerOrStall, 5, visual));
        // The first two types have their short text checked in the loop above; the third is
        // checked only through its long description.
        if (type != QuestType::UpgradeEventCardToLevel && type != QuestType::AutomateStall &&
            type != QuestType::PlayMiniEventOfferGame)
            expectWords(DataUtils::GetQuestShortDescription(type, target, 5));
    }
}

TEST_F(Wording, ExistsForEveryMemberOfAFamily) {
    for (const GoToType way : enumValues<GoToType>())
        if (way != GoToType::None) expectKey(LocalizeKeys::GetGoToDescription(way));
    for (const UnlockFeatureType feature : enumValues<UnlockFeatureType>())
        if (feature != UnlockFeatureType::None)
            expectKey(LocalizeKeys::GetUnlockFeatureName(feature, 0, EventId::None));
    // These events are listed by hand, so a new one must be added here. Visuals start at 0 here,
    // not 1.
    for (const EventId event : {EventId::BoatBreaker, EventId::EasterEgg, EventId::SlotMachine, EventId::ZombieHunt})
        for (int visual = 0; visual <= Constants::GetMaxVisualId(event); ++visual)
            expectKey(LocalizeKeys::GetUnlockFeatureName(UnlockFeatureType::MiniGameEvent, visual, event));
    for (const MoneyType money : enumValues<MoneyType>()) {
        // The range test relies on enum order: any member placed between ForAll and Avatar is
        // skipped too.
        if (money == MoneyType::None || (money >= MoneyType::ForAll && money <= MoneyType::Avatar))
            continue;  // no currencies
        expectKey(LocalizeKeys::GetResourceName(ResourceType::Money, int(money)));
        expectKey(LocalizeKeys::GetResourceDescription(ResourceType::Money, int(money)));
    }
    for (const CurrencyGuideConfigItem& guide : Get<DataConfigManager>().GetData<CurrencyGuideConfig>()->items)
        if (guide.haveUseDescription) expectKey(LocalizeKeys::GetHowToUseMoney(guide.moneyType));
    for (int world = 1; world <= Constants::MAX_WORLD; ++world) {
        expectWords(DataUtils::GetWorldName(world));
        for (int stage = 1; stage <= 7; ++stage) expectWords(DataUtils::GetStageName(world, stage));
    }
    for (const GraphicQuality quality : enumValues<GraphicQuality>()) {
        expectKey(LocalizeKeys::GetGraphicQuality(quality));
        expectKey(LocalizeKeys::GetGraphicQualityDescription(quality));
    }
    // No code is exempt, so a new member needs its own text before this passes.
    for (const ErrCode code : enumValues<ErrCode>()) expectKey(LocalizeKeys::GetServerCode(code));
}

}  // namespace
}  // namespace Runtime
