// The discount, the coin ranking and the scripted plays of the event's wheel or slot machine.
#include <algorithm>

#include "core/bus/WorldMessenger.h"
#include "core/messages/EventOfferMessages.h"
#include "data/documents/PlayerEventOfferData.h"
#include "data/documents/PlayerResourceInventoryData.h"
#include "data/operations/QuestManager.h"
#include "data/operations/event_offer/EventOfferTables.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/events/Ranking.h"
#include "data/operations/shop/ShopRuleHelpers.h"
#include "engine/number/StrongRandom.h"

namespace Runtime {
namespace {

// Runs the coin ranking of the event's mini game, its discount and its scripted results.
// PlayCoinRank holds the state: negative while a ranking runs, 0 for none, positive for a rank
// that waits for its claim. TriggerPlayCoinRank starts one and draws the bots, spins add points,
// ProcessFinishedMiniGameRank fixes the rank, and ClaimMiniGameRankReward clears it or goes on to
// a ranking begun meanwhile. The scores of the bots aren't stored but worked out from the time
// since the start, so that start must last until the rank is fixed.
constexpr int COIN_RANKING_RUNS = -1;  // in place of a rank; 0 is no ranking

// The message carries no data, so publish it after the change, when listeners can read the new
// state.
void AnnounceCoinRanking() { WorldMessenger::Publish(EventOfferScope{}, EventOfferMiniGameRankUpdateMessage{}); }

}  // namespace

// Compares with the first cost only. The check for an empty list must stay ahead of front().
bool PlayerEventOfferOperation::CanPlayMiniGame() const {
    const EventsOfferMiniGameItem& game = _tables->miniGame;
    return game.isOpen && !game.costs.empty() &&
           _resourceData->GetResource(MoneyType::EventsOfferPlayCoin) >= game.costs.front().cost;
}

// The time since the trigger counts as negative: 100 seconds into a discount of 600 leaves 500, or
// 300 if the event ends by then. The result drops below 0 once it is over.
double PlayerEventOfferOperation::GetRemainTimeToDiscountMiniGame() const {
    return std::min(ShopRules::SecondsUntil(_data->TriggeredDiscountTime) + _tables->miniGame.discountDuration,
                    GetRemainTime());
}

// Triggering again starts the full duration over.
void PlayerEventOfferOperation::TriggerDiscountMiniGame() {
    _data->TriggeredDiscountTime = ShopRules::Now();
    WorldMessenger::Publish(EventOfferScope{}, EventOfferMiniGameDiscountUpdateMessage{});
}

/// The season, which closes the map, ends it too.
engine::DateTime PlayerEventOfferOperation::EndOfMiniGameRank() const {
    return std::min(ShopRules::After(_data->PlayCoinRankStartTime, _tables->miniGame.rankDuration),
                    _data->EventEndTime);
}

double PlayerEventOfferOperation::GetRemainTimeToRankMiniGame() const {
    return ShopRules::SecondsUntil(EndOfMiniGameRank());
}

engine::Task<> PlayerEventOfferOperation::TriggerPlayCoinRank() {
    // Holds the operation alive while the coroutine waits for the names.
    const engine::Ref<PlayerEventOfferOperation> self(this);
    _data->PlayCoinRankStartTime = ShopRules::Now();
    // Cleared before the wait, so that points from spins made during it count for the new ranking.
    _data->CurrentMiniGamePoint = 0;
    _data->BotRankCoinsData = co_await GenerateMiniGameBots();
    if (_data->PlayCoinRank < 1) _data->PlayCoinRank = COIN_RANKING_RUNS;  // a rank that waits keeps its claim
    // This also announces the ranking, so it comes after the bots and the state are in place.
    SetEventMiniGameAppear(true);
    Get<SaveLoadManager>().SaveForEventOfferDataOnly();
}

auto PlayerEventOfferOperation::GenerateMiniGameBots() const
    -> engine::Task<engine::List<engine::Ref<PlayerEventOfferRankCoinData>>> {
    std::vector<std::string> names = co_await RivalDraw::LoadNames();
    // Names that the event's other bots bear are taken out, and this has to happen before the draw
    // takes the list over.
    for (const auto& bot : _data->Bots) std::erase(names, bot->BotName);
    RivalDraw draw(_data->CurrentDocumentId, std::move(names));
    const auto bots = decltype(_data->BotRankCoinsData)::make();
    for (const EventsOfferMiniGameBotConfig& row : _tables->miniGame.bots) {
        // A row without variants brings no bot, and OneOf isn't handed an empty list.
        if (row.variants.empty()) continue;
        const EventsOfferMiniGameBotVariantConfig& variant = draw.OneOf(row.variants);
        const auto bot = engine::make<PlayerEventOfferRankCoinData>();
        bot->Id = engine::newGuid();
        bot->BotName = draw.Name();
        bot->AvatarId = draw.Face();
        bot->CoinInMinutes = variant.coinInMinutes;
        bot->BaseCoin = variant.baseCoin;
        bots.add(bot);
    }
    co_return bots;
}

RankRows PlayerEventOfferOperation::GetDisplayMiniGameBots() const {
    // Stops the clock at the end of the ranking, so the bots' scores stand still however late this
    // is asked.
    const engine::DateTime until = std::min(ShopRules::Now(), EndOfMiniGameRank());
    const double minutes = (until - _data->PlayCoinRankStartTime).totalSeconds() / 60;
    std::vector<RankRow> rows{Ranking::PlayerRow(_data->CurrentMiniGamePoint)};
    // Scores grow by fractions of a minute and are cut to whole coins: after 90 seconds, 4 coins a
    // minute on a base of 10 make 16.
    for (const auto& bot : _data->BotRankCoinsData)
        rows.push_back(Ranking::BotRow(bot->Id, bot->BotName, bot->AvatarId,
                                       int64_t(minutes * bot->CoinInMinutes + bot->BaseCoin)));
    return Ranking::Order(std::move(rows)).rows;
}

int PlayerEventOfferOperation::GetCurrentRankMiniGame() const {
    for (const RankRow& row : GetDisplayMiniGameBots())
        if (row->IsPlayer) return row->RankOrder;
    return 0;
}

// Does nothing unless a ranking runs, so calling it again does no harm. It doesn't check that the
// time is up; that is for the caller.
void PlayerEventOfferOperation::ProcessFinishedMiniGameRank() {
    if (_data->PlayCoinRank >= 0) return;
    // Must come before the start time is cleared, since the bots' scores are measured from it.
    _data->PlayCoinRank = GetCurrentRankMiniGame();
    // It pays once: a clock that ran ahead and is right again would go on with it.
    _data->PlayCoinRankStartTime = engine::DateTime();
    AnnounceCoinRanking();
}

int PlayerEventOfferOperation::PreviousMiniGameRank() const { return std::max(_data->PlayCoinRank, 0); }

// Grants nothing. Read PreviousMiniGameRank and pay for it first, because the rank is gone
// afterwards.
void PlayerEventOfferOperation::ClaimMiniGameRankReward() {
    // Another one may have begun while this rank waited. It pays too, also when it has ended by now.
    const bool hasNext = _data->PlayCoinRankStartTime != engine::DateTime();
    _data->PlayCoinRank = hasNext ? COIN_RANKING_RUNS : 0;
    if (hasNext && !IsRankingMiniGame()) return ProcessFinishedMiniGameRank();
    AnnounceCoinRanking();
}

// Their claim is on the map, which closes with the season.
void PlayerEventOfferOperation::PayMiniGameRanks() {
    // Can go round twice: with rank 3 waiting and a later ranking already over, 3 is paid, the
    // claim fixes the later rank, and that is paid next.
    for (ProcessFinishedMiniGameRank(); CanClaimMiniGameRankReward(); ClaimMiniGameRankReward())
        Get<SaveLoadManager>().PlayerResourceOperation->AddResources(
            _tables->miniGame.GetRankRewards(PreviousMiniGameRank()).rankRewards,
            ResourceEarnSourceType::MiniGameRankRewards, std::to_string(EventId()));
}

bool PlayerEventOfferOperation::IsMiniGameAppear() const { return _data->IsMiniRankAppear; }

void PlayerEventOfferOperation::SetEventMiniGameAppear(bool isAppear) {
    _data->IsMiniRankAppear = isAppear;
    AnnounceCoinRanking();
}

// Points are added whether or not a ranking runs; starting one sets them back to 0.
void PlayerEventOfferOperation::RollSpinEventMiniGame(int value) {
    _data->CurrentMiniGamePoint += value;
    Get<QuestManager>().UpdateQuests(QuestType::PlayMiniEventOfferGame, 0, value);
}

// Counts from 1, to match rollTime in the scripts: with no custom rolls made yet, this is roll 1.
int PlayerEventOfferOperation::CurrentMiniGameRollTime() const { return _data->MiniGameCustomRollCount + 1; }
void PlayerEventOfferOperation::IncreaseMiniGameCustomRollCount() { ++_data->MiniGameCustomRollCount; }

// Goes from the roll to its script, from the script to a slot id, and from that to a position in
// rewardsData. If slot 7 is the third reward, the answer is 2. It is -1 when the roll has no
// script or the slot isn't among the rewards.
int PlayerEventOfferOperation::TryGetCustomMiniGameRewardIndex(int multiCount) const {
    const EventsOfferMiniGameItem& game = _tables->miniGame;
    const auto script = std::ranges::find(game.rewardsCustom, CurrentMiniGameRollTime(),
                                          &EventsOfferMiniGameItemRewardCustom::rollTime);
    if (script == game.rewardsCustom.end()) return -1;
    const auto slot = std::ranges::find(game.rewardsData, script->GetSlotIdByMultiCount(multiCount),
                                        &EventsOfferMiniGameItemReward::slotId);
    return slot == game.rewardsData.end() ? -1 : int(slot - game.rewardsData.begin());
}

// Points into the event's tables, not to a copy.
const EventsOfferMiniGameItemReward* PlayerEventOfferOperation::TryGetCustomMiniGameReward(int multiCount) const {
    const int index = TryGetCustomMiniGameRewardIndex(multiCount);
    return index < 0 ? nullptr : &_tables->miniGame.rewardsData[size_t(index)];
}

// Drops a rank that still waits for its claim, so pay with PayMiniGameRanks first. Nothing is
// announced.
void PlayerEventOfferOperation::ResetAllMiniGameData() {
    _data->CurrentMiniGamePoint = _data->PlayCoinRank = _data->MiniGameCustomRollCount = 0;
    _data->PlayCoinRankStartTime = _data->TriggeredDiscountTime = engine::DateTime();
    // These belong to the pack of the stalls' presents, but are reset along with the game.
    _data->ClaimedUnlockStallsPack.clear();
    _data->BotRankCoinsData.clear();
    _data->IsMiniRankAppear = false;
}

}  // namespace Runtime
