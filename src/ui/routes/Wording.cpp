/*
 * Composes localized sentences for quests, worlds, stages and unlock conditions. Each method picks
 * a key from the type and ids, looks up its words and fills the gaps with names or numbers, mostly
 * coloured by the small helpers at the top. The quest methods differ in what targetId means:
 * depending on the type it is a level, a currency, a boss, a character or a place, and 0 often
 * stands for no particular one. The short forms fall back on the long description where they have
 * no fitting words.
 */
#include "core/Get.h"
#include "core/config/DataConfigManager.h"
#include "core/ids/LocalizeKeys.h"
#include "core/tables/looting/LootingEnemyConfig.h"
#include "core/tables/world/UnlockFeatureConfig.h"
#include "core/types/TypeExtensions.h"
#include "core/util/CharacterLootingConstant.h"
#include "core/util/Constants.h"
#include "core/util/CurrentPlayer.h"
#include "core/util/StringExtensions.h"
#include "data/operations/DataUtils.h"
#include "engine/text/Format.h"
#include "gameplay/stage/GameplayManager.h"
#include "ui/common/Words.h"

namespace Runtime {
namespace {

using engine::BigInt;
using engine::formatText;
using enum QuestType;

// Used by both the long and the short description when a KillBoss quest names no boss.
constexpr const char* KILL_BOSSES = "quest_short_kill_boss_with_number";

std::string InGreen(const std::string& text) { return InColor("marked", text); }
std::string InDarkGreen(const std::string& text) { return InColor("name", text); }
std::string InRed(const std::string& text) { return InColor("danger", text); }

// Whole minutes, with the rest dropped: 150 seconds give 2, and anything under 60 gives 0.
std::string Minutes(const BigInt& seconds) { return (seconds / 60).toString(); }
/// A sentence may have a singular of its own, under its key with "_once" behind it.
std::string WordsFor(const std::string& key, const BigInt& number) {
    // A lookup that returns the key itself counts as missing. For KILL_BOSSES and the number 1
    // this tries "quest_short_kill_boss_with_number_once" and takes the plain key if that has no
    // words; for 3 it goes to the plain key directly.
    const std::string once = key + "_once";
    return number == 1 && Words(once) != once ? Words(once) : Words(key);
}

std::string MoneyName(int id) { return Words(LocalizeKeys::GetResourceName(ResourceType::Money, id)); }
std::string FoodName(FoodType food) { return Words(LocalizeKeys::GetFoodKey(food)); }
std::string CharacterName(int id) { return Words(LocalizeKeys::GetCharacterName(id)); }
/// Figures return after the last listed boss, and bring their names.
std::string BossName(int id) {
    // The name comes from the config item's id, which may differ from the id asked for, while the
    // level is worked out from the id asked for. Bosses that share a figure are thus told apart by
    // the level in brackets.
    const int figure = Get<DataConfigManager>().GetData<LootingEnemyConfig>()->GetLootingEnemyConfigItem(id).id;
    return InRed(Words(LocalizeKeys::GetBossName(figure)) + " (" +
                 CharacterLootingConstant::GetDisplayedFightEnemyLevel(id) + ")");
}

/// The stall that opens a feature, if it stands on the player's stage.
const StallConfigItem* OpeningStall(const UnlockFeatureConfigItem& row) {
    const GameplayManager& game = Get<GameplayManager>();
    // Null when the player is on another stage, and also when the stage has no stall with that id.
    // The result points into the current stage's stall list, so read it at once instead of keeping
    // it.
    if (game.CurrentWorldId() != row.unlockWorldId || game.CurrentStageId() != row.unlockStageId) return nullptr;
    const auto& stalls = game.CurrentStallsConfig();
    const auto stall = std::ranges::find(stalls, row.unlockStallId, &StallConfigItem::stallId);
    return stall == stalls.end() ? nullptr : &*stall;
}

}  // namespace

// ---- Quests

std::string DataUtils::GetQuestDescription(QuestType type, int targetId, const BigInt& requiredNumber,
                                           FoodType foodType, const std::string& customKey) {
    // A custom key overrides everything else, and its words are returned as they are, with neither
    // number nor target filled in.
    if (!customKey.empty()) return Words(customKey);
    // The singular is chosen by requiredNumber, even for types whose sentence then shows targetId.
    const std::string format = WordsFor(LocalizeKeys::GetQuestDescription(type, targetId), requiredNumber);
    const std::string number = InGreen(NumberExtensions::GetFormatNumber(requiredNumber));
    switch (type) {
        case UpgradeItemToLevel:
            return formatText(format, targetId);
        case SpendMoney:
            return formatText(format, MoneyName(targetId), number);
        case UnlockStall:
            return formatText(format, InGreen(FoodName(foodType)));
        case UpgradeStallToLevel:
            // Without a certain food the quest means all stalls. That sentence has a key of its
            // own and takes only the number, so format goes unused.
            if (foodType != FoodType::None) return formatText(format, FoodName(foodType), number);
            return formatText(Words(LocalizeKeys::KEY_QUEST_UPGRADE_ALL_STALL_TO_LEVEL), number);
        case KillBoss:
            // Target 0 means any boss and counts them; a certain boss is named with its level and
            // no number.
            return targetId != 0 ? formatText(format, BossName(targetId))
                                 : formatText(WordsFor(KILL_BOSSES, requiredNumber), number);
        case PlayTime:
            return formatText(format, InGreen(Minutes(requiredNumber)));
        // For these types the level to reach is in targetId, whereas UpgradeStallToLevel has it in
        // requiredNumber.
        case LevelUpTacticalBoxLevel:
        case UpgradePetToLevel:
        case LevelUpCharmBoxLevel:
            return formatText(format, InGreen(std::to_string(targetId)));
        case LevelUpLootingBoxToLevel:
            return formatText(format, InRed(std::to_string(targetId)));
        case PassWorld:
            return formatText(format, InGreen(Words(LocalizeKeys::GetWorldName(targetId))));
        case ReachedArena:
            return formatText(format, InGreen(Words(LocalizeKeys::GetArenaName(targetId))));
        case PassTierOneEventOffer:
        case PassTierTwoEventOffer:
            return formatText(format, InGreen(Words(LocalizeKeys::GetEventOfferName(targetId))));
        default:
            return formatText(format, number);
    }
}

std::string DataUtils::GetQuestShortDescription(QuestType type, int targetId, const BigInt& requireNumber) {
    // Looked up without the singular form; in this method only the KillBoss count goes through
    // WordsFor.
    const std::string format = Words(LocalizeKeys::GetQuestShortDescription(type, targetId));
    switch (type) {
        case HireStaff:
            if (targetId != 0) return formatText(format, InDarkGreen(CharacterName(targetId)));
            // With nobody named, the short words have no name to show, so the long description
            // with its number is used.
            return GetQuestDescription(type, targetId, requireNumber);
        case SalvageItem:
            return GetQuestDescription(type, targetId, requireNumber);
        case DrawTactical:
        case GetStar:
            return formatText(format, InGreen(NumberExtensions::GetFormatNumber(requireNumber)));
        case SpendMoney:
            return formatText(format, InDarkGreen(MoneyName(targetId)));
        case KillBoss:
            if (targetId != 0) return formatText(format, BossName(targetId));
            return formatText(WordsFor(KILL_BOSSES, requireNumber), requireNumber.toString());
        case QuestType::Looting:
            return formatText(format, requireNumber.toString());
        case PlayTime:
            return formatText(format, Minutes(requireNumber));
        case LevelUpLootingBoxToLevel:
            return formatText(format, InRed(std::to_string(targetId)));
        default:
            // Returned without formatting, so a type whose short words contain a gap needs a case
            // of its own above.
            return format;
    }
}

std::string DataUtils::GetQuestShortDescriptionEventOffer(QuestType type, int targetId, const BigInt& requireNumber,
                                                          int visualId) {
    const std::string format = Words(LocalizeKeys::GetQuestShortDescription(type, targetId));
    // The converted id serves both the food lookup and the keys built below, so the two follow the
    // same visual.
    const int visual = EventOfferConstant::ConvertVisualIdToVisualId(visualId);
    // A lambda, so the food is looked up only for the stall quests; for other types targetId isn't
    // a stall.
    const auto food = [&] { return FoodName(FoodTypeExtensions::GetFoodTypeByEventOfferVisualId(visual, targetId)); };
    switch (type) {
        case UnlockStall:
            // The stall quests up to UpgradeStall use fixed keys for the event and ignore format,
            // while AutomateStall fills the common short words.
            return formatText(Words("quest_short_unlock_stall_detail"), food());
        case UpgradeStallToLevel:
            return formatText(Words("quest_short_upgrade_stall_to_level_detail"), food());
        case UpgradeStall:
            return Words("quest_short_upgrade_stall_detail");
        case AutomateStall:
            return formatText(format, food());
        case EarnCashBoss:
            // The number becomes part of the key before the lookup: visual 2 reads
            // "earn_cash_boss_2". Each visual therefore needs its own entry for this and the two
            // currency quests.
            return Words(formatText("earn_cash_boss_{0}", visual));
        case GetEventCurrency:
            return Words(formatText("get_event_currency_{0}", visual));
        case SpendEventCurrency:
            return Words(formatText("spend_event_currency_{0}", visual));
        case UpgradeEventCardToLevel: {
            // Any manager will do: the short words have a gap for a name.
            if (targetId == 0) return GetQuestDescription(type, targetId, requireNumber);
            const int manager =
                EventOfferConstant::GetEventOfferManagerCharacterId(targetId, CurrentPlayer::EventOfferVisualId());
            return formatText(format, CharacterName(manager), requireNumber.toString());
        }
        case PlayMiniEventOfferGame:
            // Zero or less means there is no count to show, so a sentence without a number is
            // used.
            if (requireNumber <= 0) return Words("quest_short_play_mini_event_offer_game_simple");
            return formatText(format, NumberExtensions::GetFormatNumber(requireNumber));
        default:
            return format;
    }
}

// ---- Places

std::string DataUtils::GetWorldName(int worldId) {
    // An event's world goes by the event's name alone. Other worlds get their index as well: world
    // 3 fills the sentence with 3 and its name.
    if (ConstanstExtensions::IsWorldEventId(worldId))
        return Words(LocalizeKeys::GetWorldEventName(ConstanstExtensions::GetEventId(worldId)));
    return formatText(Words(LocalizeKeys::KEY_WORLD_WITH_INDEX), worldId, Words(LocalizeKeys::GetWorldName(worldId)));
}

std::string DataUtils::GetStageName(int worldId, int stageId) {
    if (!ConstanstExtensions::IsWorldEventId(worldId)) return Words(LocalizeKeys::GetStageName(worldId, stageId));
    const EventId eventId = ConstanstExtensions::GetEventId(worldId);
    // An event with a single stage has no stage names to tell apart, so the name of the world
    // stands in.
    if (!EventIdExtenstions::IsWorldEventHaveManyStages(eventId)) return GetWorldName(worldId);
    return Words(LocalizeKeys::GetWorldEventStageName(eventId, stageId));
}

std::string DataUtils::GetUnlockCondition(const UnlockFeatureConfigItem& row, std::string_view color) {
    using enum UnlockFeatureType;
    const int worldId = row.unlockWorldId, stageId = row.unlockStageId;
    // The general answer names the stage with its numbers: world 2, stage 5 ends in "(2-5)". It is
    // kept unless the player is on that very stage and the stall is found there.
    std::string place = formatText("{0} ({1}-{2})", GetStageName(worldId, stageId), worldId, stageId);
    // On the right stage its name would tell the player nothing new, so the stall and the level it
    // must reach are named instead.
    if (const StallConfigItem* stall = OpeningStall(row)) {
        // The big zombie there opens these modes, too, and falls long before.
        if (row.featureType == Arena) return Words(LocalizeKeys::KEY_TUT_UNLOCK_FEATURE_ARENA);
        if (row.featureType == Looting || row.featureType == Equipments)
            return Words(LocalizeKeys::KEY_TUT_UNLOCK_FEATURE_LOOTING);
        place = FoodName(stall->foodType) + " " + LevelText(row.unlockStallLevel);
    }
    // Only the place is coloured, not the sentence around it. The arena and looting sentences
    // above return earlier and ignore color.
    return formatText(Words(LocalizeKeys::UNLOCK_AT_WITH_VALUE), InColor(color, place));
}

}  // namespace Runtime
