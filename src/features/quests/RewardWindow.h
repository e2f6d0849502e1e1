// What windows of quests, gifts and passes share. For sources only.
#pragma once
#include "app/ui/Window.h"
#include "core/types/Tutorials.h"
#include "shop/offers/OfferParts.h"
#include "ui/common/resources/ResourceItemControl.h"

namespace Runtime::RewardWindow {

inline SaveLoadManager& Saved() { return Get<SaveLoadManager>(); }
inline PlayerResourceOperation& Wallet() { return *Saved().PlayerResourceOperation; }

/// The window hears the timer until it closes. There may be none.
template <class Window, class Timer>
void FollowTimer(Window* window, const Ref<Timer>& timer) {
    Offer::Follow(window, timer);
}

bool NoteFirstOpening(TutorialSoftId lesson);  ///< records and saves it; true the first time
/// Ends a claim that was granted and recorded.
void SaveAndShow(const ResourceRows& granted, const engine::vec3& place, const RewardDisplay& how = {});
/// Coins of a bar that a claim pays on top, which only fly.
void GrantCoins(MoneyType coin, int64_t amount, ResourceEarnSourceType source, int sourceId, const engine::vec3& place);
using Offer::ShowReward;
void Append(ResourceRows& rows, const ResourceRows& more);

std::string TimeLeft(double seconds);                        ///< never below zero
std::string TimeLeft(std::string_view key, double seconds);  ///< within the words of a key
std::string ResetIn(double seconds);
std::string DayName(int dayId);

}  // namespace Runtime::RewardWindow
