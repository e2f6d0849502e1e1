/*
 * Helpers shared by the windows of the event map: they turn ids into resources, format amounts,
 * publish messages and register redraws. Data of the season is read through RunningEvent() at the
 * time of the call and not kept here. The resource id that CardOf makes carries the choice between
 * manager and renovation on to LadderOf and OnChange.
 */
#include "events/event_offer/ui/EventWindow.h"

#include <algorithm>

#include "data/leaderboards/GeneralRankService.h"
#include "data/operations/events/PlayerIntervalTournamentEventOperation.h"

namespace Runtime::EventMap {

PlayerResourceOperation& Purse() { return *Get<SaveLoadManager>().PlayerResourceOperation; }
void Save() { Get<SaveLoadManager>().Save(); }

Task<bool> JoinTable() {
    const PlayerEventOfferOperation& rules = RunningEvent();
    // With no event to show there is nothing to join, which counts as success.
    if (!rules.IsCanShow()) co_return true;
    // The callback can run after the season has changed. It compares the season captured here with
    // the running one, so that a late document id isn't stored for the wrong season; in that case
    // it does nothing.
    const GeneralRankService::Seat seat{
        RankBoard(EventId::EventOffer, rules.EventId()), rules.CurrentDocumentId(), rules.Score(),
        [season = rules.EventId()](std::string documentId) {
            return RunningEvent().EventId() == season ? RunningEvent().SetCurrentDocumentId(documentId) : Task<>();
        }};
    co_return co_await Get<GeneralRankService>().JoinOrRefresh(seat);
}

// The same number names two different cards: 7 with true is a manager's card, 7 with false a
// stall's shard.
ResourceId CardOf(int id, bool isManager) {
    return {isManager ? ResourceType::EventCharacterCard : ResourceType::EventMachineShard, uint16_t(id)};
}

// Whatever isn't a manager's card is taken for a renovation, so pass only ids of the kind that
// CardOf makes.
LevelLadder LadderOf(ResourceId card) {
    return card.ResourceType() == ResourceType::EventCharacterCard ? RunningEvent().ManagerLadder(card.Id())
                                                                   : RunningEvent().RenovationLadder(card.Id());
}

int CharacterOf(int managerId) {
    return EventOfferConstant::GetEventOfferManagerCharacterId(managerId, RunningEvent().VisualId());
}

// A bonus for one station shows the shard of that station. Of the other types, speed gets the time
// icon and the rest the profit icon.
std::string BuffIcon(const EventsOfferManagersCardConfigItem& manager) {
    if (manager.type == EventOfferCardBuffType::BonusProfitStation)
        return ResourceInfo::Icon(CardOf(manager.buffProfitTargetId, false));
    return manager.type == EventOfferCardBuffType::BuffSpeed ? UISpriteKeys::SPRITE_UI_EVENT_OFFER_TIME
                                                             : UISpriteKeys::SPRITE_UI_EVENT_OFFER_PROFIT;
}

std::string Times(const BigInt& multiplier) { return "x" + NumberExtensions::GetFormatNumber(multiplier); }
std::string LevelWords(int level) { return formatText(Words("level_with_value"), level); }

// Having exactly what is needed counts as reached. Only the first number is coloured and
// shortened; the need is written out as it is.
std::string Requirement(const BigInt& have, int need) {
    return formatText("{0}/{1}", InColor(have < need ? "lacking" : "reached", NumberExtensions::GetFormatNumber(have)),
                      need);
}

void ShowShare(engine::Slider& bar, const BigInt& have, const BigInt& need) {
    // Comparing first caps the bar at full and also keeps a need of 0 from reaching the division.
    // Having 3 of 4 gives 0.75.
    bar.setValue(have >= need ? 1 : float(have.toDouble() / need.toDouble()));
}

// Data id 12 with visual id 3 gives "12_3".
std::string SeasonSourceId() { return formatText("{0}_{1}", RunningEvent().DataId(), RunningEvent().VisualId()); }

void GoTo(GameSceneType scene, bool playAnimation) {
    WorldMessenger::Publish(UIScope{}, GameSceneChangedMessage{scene, playAnimation});
}

void OpenManager(int managerId) {
    OpenModal(ModalIds::EVENT_OFFER_CHARACTER_UPGRADE, make<EventOffersCharacterUpgradeModalData>(managerId));
}

void ShowBoost(const BigInt& multiplier, const std::vector<int>& stallIds) {
    const auto targets = engine::List<int32_t>::make();
    for (const int stallId : stallIds) targets.add(stallId);
    // The message names its stalls one by one, so an empty list is filled with each machine of the
    // table.
    if (stallIds.empty())
        for (const auto& stall : EventTables().stalls.machines) targets.add(stall.stallId);
    WorldMessenger::Publish(EventOfferScope{}, EventOfferTriggerTutBoostProfitMessage{multiplier, targets});
}

int TournamentCoins(IntervalTournamentActivityType activity) {
    const auto& tournament = *Get<SaveLoadManager>().PlayerIntervalTournamentEventOperation;
    return tournament.CanAccess() ? tournament.GetEarnCoin(activity) : 0;
}

ResourceRows GiveTournamentCoins(IntervalTournamentActivityType activity, int times, ResourceEarnSourceType source,
                                 const std::string& sourceId) {
    // An activity worth 5 coins done 3 times gives 15. While no tournament is accessible the
    // product is 0, the purse stays untouched and the answer is empty.
    const int coins = TournamentCoins(activity) * times;
    if (coins <= 0) return {};
    return Purse().AddResource(ResourceData(MoneyType::IntervalTournamentCoin, coins), source, sourceId);
}

// The listener keeps a copy of redraw, so whatever that captures has to live as long as the window
// listens.
void OnChange(WindowLife& window, MoneyType money, std::function<void()> redraw) {
    window.Listen<UpdatedResourceMessage>(DataScope{}, [money, redraw](const UpdatedResourceMessage& message) {
        if (message.ResourceId == ResourceId(money)) redraw();
    });
}

// Listens for both kinds of update, because the card may be either. Building the id with the kind
// of the message keeps manager 3 from redrawing for renovation 3.
void OnChange(WindowLife& window, ResourceId card, std::function<void()> redraw) {
    window.Listen<EventOfferUpdatedManagerMessage>(EventOfferScope{},
                                                   [card, redraw](const EventOfferUpdatedManagerMessage& message) {
                                                       if (CardOf(message.ManagerId, true) == card) redraw();
                                                   });
    window.Listen<EventOfferUpdatedRenovateMessage>(EventOfferScope{},
                                                    [card, redraw](const EventOfferUpdatedRenovateMessage& message) {
                                                        if (CardOf(message.RenovateId, false) == card) redraw();
                                                    });
}

}  // namespace Runtime::EventMap
