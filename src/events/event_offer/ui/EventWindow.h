// What the sources of the event map's windows share. Not for headers.
#pragma once
#include "core/ids/AssetKeys.h"
#include "core/messages/EventOfferMessages.h"
#include "core/messages/SceneMessages.h"
#include "core/util/Constants.h"
#include "data/operations/event_offer/LevelLadder.h"
#include "events/event_offer/ui/EventOfferWindowData.h"
#include "gameplay/event_offer/RunningEvent.h"
#include "gameplay/stage/GameplayManager.h"
#include "shop/offers/OfferParts.h"
#include "ui/common/resources/ResourceInfo.h"

namespace Runtime::EventMap {

PlayerResourceOperation& Purse();
void Save();
/// Into the season's leaderboard, or only refreshes it. False when that failed.
Task<bool> JoinTable();

/// A manager's card or a stall's renovation.
ResourceId CardOf(int id, bool isManager);
LevelLadder LadderOf(ResourceId card);
int CharacterOf(int managerId);
std::string BuffIcon(const EventsOfferManagersCardConfigItem& manager);

std::string Times(const BigInt& multiplier);  ///< "x1.2K"
std::string LevelWords(int level);            ///< "Level 3"
/// "3/5", with what the player has in red or green.
std::string Requirement(const BigInt& have, int need);
void ShowShare(engine::Slider& bar, const BigInt& have, const BigInt& need);
std::string SeasonSourceId();  ///< for analytics

void GoTo(GameSceneType scene, bool playAnimation = true);
void OpenManager(int managerId);
/// The map closes all windows and shows the new factor at these stalls; without any, at all.
void ShowBoost(const BigInt& multiplier, const std::vector<int>& stallIds = {});
ResourceRows GiveTournamentCoins(IntervalTournamentActivityType activity, int times, ResourceEarnSourceType source,
                                 const std::string& sourceId);
int TournamentCoins(IntervalTournamentActivityType activity);  ///< for one; 0 while no tournament runs

/// Calls after each change of this currency, for this opening.
void OnChange(WindowLife& window, MoneyType money, std::function<void()> redraw);
/// The same for a card: more of it, or a new level.
void OnChange(WindowLife& window, ResourceId card, std::function<void()> redraw);

}  // namespace Runtime::EventMap
