/*
 * Turns quest, world and stage ids into text in the player's language. Each function gets a key
 * from LocalizeKeys, has LocalizationManager look it up and, where the text has places to fill,
 * passes it on to engine::formatText. Values that should stand out are wrapped in colour tags
 * before they go in, so the translations needn't hold those colours.
 */
#include "core/ids/LocalizeKeys.h"
#include "core/l10n/LocalizationManager.h"
#include "core/util/StringExtensions.h"
#include "data/operations/DataUtils.h"
#include "engine/text/Format.h"

namespace Runtime {
namespace {

std::string InGreen(const std::string& text) { return "<color=#78A72F>" + text + "</color>"; }
std::string InDarkGreen(const std::string& text) { return "<color=#629F6C>" + text + "</color>"; }

}  // namespace

std::string DataUtils::GetQuestShortDescription(QuestType type, int targetId, const engine::BigInt& requireNumber) {
    const auto words = [](const std::string& key) { return LocalizationManager::GetLocalize(key); };
    // The short form is looked up for every type, but HireStaff without a target and SalvageItem
    // put the longer description in its place.
    const std::string format = words(LocalizeKeys::GetQuestShortDescription(type, targetId));
    const std::string number = InGreen(NumberExtensions::GetFormatNumber(requireNumber));
    switch (type) {
        case QuestType::HireStaff:
            // A target of 0 names no character, so the text then takes the required number instead
            // of a name.
            if (targetId != 0)
                return engine::formatText(format, InDarkGreen(words(LocalizeKeys::GetCharacterName(targetId))));
            return engine::formatText(words(LocalizeKeys::GetQuestDescription(type, targetId)), number);
        case QuestType::SalvageItem:
            return engine::formatText(words(LocalizeKeys::GetQuestDescription(type, targetId)), number);
        case QuestType::DrawTactical:
        case QuestType::GetStar:
            return engine::formatText(format, number);
        case QuestType::SpendMoney:
            return engine::formatText(format,
                                      InDarkGreen(words(LocalizeKeys::GetResourceName(ResourceType::Money, targetId))));
        case QuestType::Looting:
            return engine::formatText(format, requireNumber.toString());
        case QuestType::PlayTime:
            // The division is between integers and drops the remainder: 150 becomes 2, and 59
            // becomes 0.
            return engine::formatText(format, requireNumber.toInt64() / 60);
        // The number shown here is the level in `targetId`, not `requireNumber`.
        case QuestType::LevelUpLootingBoxToLevel:
            return engine::formatText(format, "<color=#E24242>" + std::to_string(targetId) + "</color>");
        default:
            return format;
    }
}

std::string DataUtils::GetWorldName(int worldId) {
    // The id goes in first and the translated name second, so translations must count their places
    // in that order.
    return engine::formatText(LocalizationManager::GetLocalize(LocalizeKeys::KEY_WORLD_WITH_INDEX), worldId,
                              LocalizationManager::GetLocalize(LocalizeKeys::GetWorldName(worldId)));
}

std::string DataUtils::GetStageName(int worldId, int stageId) {
    return LocalizationManager::GetLocalize(LocalizeKeys::GetStageName(worldId, stageId));
}

}  // namespace Runtime
