/*
 * Binds rivals, ranking rows and hosted tables to their stored keys, and converts the amounts in
 * hosted tables between numbers and short texts. A CloudRankData holds its members as
 * CloudRankItemData, whose amount is written through Value and read back through SetValue, so
 * whatever arrives from a table passes the checks there.
 */
#include "data/documents/EventRankRecords.h"

#include "core/util/StringExtensions.h"

namespace Runtime {

void PlayerEventOfferBotData::describe(engine::Fields<PlayerEventOfferBotData>& f) {
    f.saved<&PlayerEventOfferBotData::Id>("Id", "0");
    f.saved<&PlayerEventOfferBotData::TierId>("TierId", "1");
    f.saved<&PlayerEventOfferBotData::BotName>("BotName", "2");
    f.saved<&PlayerEventOfferBotData::ProfitInMinutes>("ProfitInMinutes", "3");
    f.saved<&PlayerEventOfferBotData::StartMilestoneInday>("StartMilestoneInday", "4");
    f.saved<&PlayerEventOfferBotData::DayOfStart>("DayOfStart", "5");
    f.saved<&PlayerEventOfferBotData::AvatarId>("AvatarId", "6");
    f.saved<&PlayerEventOfferBotData::HoursPlayingInDay>("HoursPlayingInDay", "7");
    f.saved<&PlayerEventOfferBotData::DayOfEnd>("DayOfEnd", "8");
    f.saved<&PlayerEventOfferBotData::TargetEndProfit>("TargetEndProfit", "20");
    f.saved<&PlayerEventOfferBotData::TargetStartProfit>("TargetStartProfit", "21");
    f.saved<&PlayerEventOfferBotData::NumberOfStepsBreak>("NumberOfStepsBreak", "22");
    f.saved<&PlayerEventOfferBotData::TotalPlayTimeInMinutes>("TotalPlayTimeInMinutes", "23");
}

void PlayerEventOfferRankDisplayData::describe(engine::Fields<PlayerEventOfferRankDisplayData>& f) {
    f.saved<&PlayerEventOfferRankDisplayData::Id>("Id", "0");
    f.saved<&PlayerEventOfferRankDisplayData::Name>("Name", "1");
    f.saved<&PlayerEventOfferRankDisplayData::AvatarId>("AvatarId", "2");
    f.saved<&PlayerEventOfferRankDisplayData::CurrentValue>("CurrentValue", "3");
    // From here on the keys are whole words instead of numbers. They are just as much part of the
    // stored form, so renaming a member must leave its key alone.
    f.saved<&PlayerEventOfferRankDisplayData::IsBot>("IsBot", "IsBot");
    f.saved<&PlayerEventOfferRankDisplayData::IsPlayer>("IsPlayer", "IsPlayer");
    f.saved<&PlayerEventOfferRankDisplayData::RankOrder>("RankOrder", "RankOrder");
    f.saved<&PlayerEventOfferRankDisplayData::IsConfig>("IsConfig", "IsConfig");
    f.saved<&PlayerEventOfferRankDisplayData::Threshold>("Threshold", "Threshold");
}

// The keys resemble those of PlayerEventOfferBotData but don't mean the same: "7" is BaseCoin here
// and HoursPlayingInDay there, so neither record can be read as the other.
void PlayerEventOfferRankCoinData::describe(engine::Fields<PlayerEventOfferRankCoinData>& f) {
    f.saved<&PlayerEventOfferRankCoinData::Id>("Id", "0");
    f.saved<&PlayerEventOfferRankCoinData::BotName>("BotName", "2");
    f.saved<&PlayerEventOfferRankCoinData::CoinInMinutes>("CoinInMinutes", "3");
    f.saved<&PlayerEventOfferRankCoinData::AvatarId>("AvatarId", "6");
    f.saved<&PlayerEventOfferRankCoinData::BaseCoin>("BaseCoin", "7");
}

void CloudRankItemData::describe(engine::Fields<CloudRankItemData>& f) {
    f.saved<&CloudRankItemData::AvatarId>("AvatarId", "0", "0");
    f.saved<&CloudRankItemData::UserId>("UserId", "1", "1");
    f.saved<&CloudRankItemData::UserName>("UserName", "2", "2");
    f.savedText<&CloudRankItemData::Value, &CloudRankItemData::SetValue>("value", "3", "3");
}

void CloudRankData::describe(engine::Fields<CloudRankData>& f) {
    f.saved<&CloudRankData::CountJoined>("CountJoined", "0", "count_joined");
    f.saved<&CloudRankData::Members>("Members", "1", "member", engine::CloudForm::StringMap);
    f.saved<&CloudRankData::Platform>("Platform", "2", "platform");
}

std::string CloudRankItemData::Value() const { return StringExtensions::ParseToString(value, true); }

void CloudRankItemData::SetValue(std::string text) {
    // Strangers write these, and a long suffix would make a number that fills the memory.
    const size_t lastDigit = text.find_last_of("0123456789");
    try {
        // The difference counts the last digit itself, so at most two characters may follow it:
        // "12ab" gives 4 - 1 = 3 and is parsed, "12abc" gives 4 and becomes 0. The test for npos
        // must come first, because for an empty text the subtraction would wrap around to 1 and
        // pass.
        value = lastDigit != text.npos && text.size() - lastDigit <= 3 ? StringExtensions::ParseToBigInteger(text) : 0;
    } catch (const std::logic_error&) {
        // Text that can't be parsed counts as 0, so one bad member doesn't stop the rest of the
        // table from being read.
        value = 0;
    }
}

}  // namespace Runtime
