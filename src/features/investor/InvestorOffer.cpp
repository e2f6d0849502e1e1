/*
 * Works out the investor's gold, gems and interval from the state of the game. On the event offer
 * map, gold and interval come from the row that fits the current stage, while elsewhere they come
 * from the config that the caller passes in. Gems are rolled the same way on both. Nothing is
 * stored here, so each call reads the managers afresh and RollGems can differ from one call to the
 * next.
 */
#include "features/investor/InvestorOffer.h"

#include "core/Get.h"
#include "core/tables/event_offer/EventsOfferStageRewardsConfig.h"
#include "core/tracking/FirebaseManager.h"
#include "core/util/MathHelper.h"
#include "data/documents/PlayerEventOfferData.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/number/Random.h"
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {

using engine::BigInt;

namespace {

EventsOfferInvestorConfigItem GetInvestorEventOfferConfig() {
    const GameplayManager& game = Get<GameplayManager>();
    const auto& rows = game.EventOfferGeneralConfig().investorTypes;
    // An empty table is logged with the ids of the event and does not stop the game: EventOfferRow
    // then returns its default row.
    if (rows.empty()) {
        const PlayerEventOfferOperation& event = *Get<SaveLoadManager>().PlayerEventOfferOperation;
        Get<FirebaseManager>().LogEvent("bug_investor", {{"data_id", std::to_string(event.DataId())},
                                                         {"visual_id", std::to_string(event.VisualId())}});
    }
    return InvestorOffer::EventOfferRow(rows, game.CurrentEventOfferStageConfigItem().rewardId);
}

/// Stalls there earn nothing until they are automated, so that the dearest upgrade counts, too.
BigInt CalculateProfitGoldInEventOffer() {
    const EventsOfferInvestorConfigItem row = GetInvestorEventOfferConfig();
    BigInt offer = Get<GameplayManager>().CalculateGoldGainInSecondEventOffer(false) * row.investorFactorBasedProfit;
    // The offer is the highest of the profit and every stall's upgrade price, each times its own
    // factor. A profit of 100 with factor 60 gives 6000, but an upgrade of 5000 with factor 2
    // raises the offer to 10000. Without stall data the profit stands alone.
    if (const auto stalls = Get<SaveLoadManager>().PlayerEventOfferOperation->Stalls())
        for (const auto& [id, stall] : stalls)
            offer = std::max(offer, stall->CurrentGoldUpgrade * row.investorFactorBaseUpgrade);
    return offer;
}

}  // namespace

BigInt InvestorOffer::Gold(const InvestorConfigItem& config) {
    const GameplayManager& game = Get<GameplayManager>();
    if (game.IsInEventOffer()) return CalculateProfitGoldInEventOffer();
    return MathHelper::Multiply(
        game.CalculateGoldGainInSecond(),
        game.GetMainStatValue(Gameplay::StatType::InvestorProfitMultiplier) * config.profitFactor);
}

int InvestorOffer::RollGems(const InvestorConfigItem& config) {
    // The comparison is strict, so a roll equal to the rate brings no gems.
    const bool isGem =
        Get<GameplayManager>().GetMainStatValue(Gameplay::StatType::InvestorGemRate) > engine::Random::value();
    return isGem ? engine::Random::range(config.gemMinValue, config.gemMaxValue) : 0;
}

float InvestorOffer::Interval(const InvestorConfigItem& config) {
    return Get<GameplayManager>().IsInEventOffer() ? float(GetInvestorEventOfferConfig().investorDelay)
                                                   : config.interval;
}

EventsOfferInvestorConfigItem InvestorOffer::EventOfferRow(const std::vector<EventsOfferInvestorConfigItem>& rows,
                                                           int stage) {
    EventsOfferInvestorConfigItem reached;
    // The last match wins, not the highest, so the rows must be sorted by rising stage. With rows
    // for stages 1, 5 and 10, stage 7 gets the row for 5.
    for (const EventsOfferInvestorConfigItem& row : rows)
        if (row.investorStageRequired <= stage) reached = row;
    // A type id of 0 means that no row was reached, so a real row needs another id, or the first
    // row would replace it.
    return reached.investorTypeId != 0 || rows.empty() ? reached : rows.front();
}

}  // namespace Runtime
