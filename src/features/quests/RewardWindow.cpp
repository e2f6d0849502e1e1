/*
 * Small helpers for claiming and for texts: they record a lesson's first opening, save and display
 * granted rewards, pay coins, and put times and days into words.
 */
#include "features/quests/RewardWindow.h"

#include "data/operations/PlayerTrackingOperation.h"

namespace Runtime::RewardWindow {

// Saves only when the lesson was newly completed, so later openings write nothing.
bool NoteFirstOpening(TutorialSoftId lesson) {
    if (!Saved().PlayerTrackingOperation->CheckAndCompleteSoftTutorial(lesson)) return false;
    Saved().Save();
    return true;
}

// Saving comes first, so that the display never runs ahead of the record.
void SaveAndShow(const ResourceRows& granted, const engine::vec3& place, const RewardDisplay& how) {
    Saved().Save();
    DataUtils::DisplayRewards(granted, place, how);
}

void GrantCoins(MoneyType coin, int64_t amount, ResourceEarnSourceType source, int sourceId,
                const engine::vec3& place) {
    // Calls no Save itself, so the caller's claim has to end with one, such as SaveAndShow.
    Wallet().AddResource(coin, amount, source, std::to_string(sourceId));
    WorldMessenger::Publish(UIScope{}, DisplayCurrencyParticleMessage{false, amount, place, coin, 0});
}

void Append(ResourceRows& rows, const ResourceRows& more) { rows.insert(rows.end(), more.begin(), more.end()); }

// A timer that has run out, at -3 for instance, is shown as 0. The two functions below go through
// here and share this limit.
std::string TimeLeft(double seconds) { return StringExtensions::GetFormatedTime(std::max(seconds, 0.0)); }
std::string TimeLeft(std::string_view key, double seconds) { return formatText(Words(key), TimeLeft(seconds)); }
std::string ResetIn(double seconds) { return formatText(Words("reset_in"), InColor("countdown", TimeLeft(seconds))); }
std::string DayName(int dayId) { return formatText(Words("day_with_number"), dayId); }

}  // namespace Runtime::RewardWindow
