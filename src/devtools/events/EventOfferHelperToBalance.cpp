/*
 * Plays an event offer map automatically: it opens boxes, claims gold, gifts and quests, pays for
 * automation and upgrades stalls. StartRunning checks the map, ends any earlier run and starts
 * Play, which repeats these steps until its token is cancelled or the map is left. The steps are
 * static and work on the current player's data and purse, so everything earned and spent is real
 * and gets saved.
 */
#include "data/documents/PlayerEventOfferData.h"
#include "data/operations/characters/BoxRolls.h"
#include "devtools/cheats/DebugBehavior.h"
#include "events/event_offer/ui/EventWindow.h"
#include "events/event_offer/ui/home/IEventQuestCell.h"
#include "gameplay/event_offer/EventGift.h"
#include "gameplay/event_offer/EventOfferFigures.h"
#include "gameplay/event_offer/EventOfferStall.h"
#include "gameplay/event_offer/EventOfferStallUI.h"
#include "gameplay/event_offer/RunningEvent.h"
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {
namespace {

/// Plays the event's map as an idle player would, with the real player, until it is stopped or the map goes.
struct EventOfferHelperToBalance : engine::DebugGroup {
    static constexpr int LAST_BOX = 7;

    int _targetSeconds = 300;  ///< limits nothing, but below 1 nothing runs
    engine::CancelSource _cts;

    void describePage(DebugPage& page) override {
        page.title = "Event Map Run";
        page.input("Target Seconds", _targetSeconds);
        page.command("Start Running Collect", [this] { StartRunning(); });
        page.command("Finished Collect", [this] { _cts.cancel(); });
    }

    // A run is a task of its own and would otherwise go on after this component is destroyed.
    void onDestroy() override { _cts.cancel(); }

    void StartRunning() {
        const GameplayManager& gameplay = Get<GameplayManager>();
        if (!gameplay.IsInEventOffer() || !gameplay.EventOfferStageContainer())
            return ShowToast("Enter the event's map first");
        // The old run must be cancelled before its source is replaced, since afterwards nothing
        // here could reach it. A fresh source is needed because a cancelled one would stop the new
        // run too.
        _cts.cancel();
        _cts = {};
        if (_targetSeconds > 0) run(Play(_cts.token(), gameplay.StageToken()));
    }

    // The two tokens work differently: the run's own token is handed to the waits, while the map's
    // token is tested between steps.
    static Task<> Play(engine::Token token, engine::Token map) {
        const auto isThere = [&] { return !map.isCancelled() && Get<GameplayManager>().IsInEventOffer(); };
        while (isThere()) {
            Collect();
            Automate();
            // Each stall is upgraded, one step a frame, until OnUpgrade refuses, so the stalls
            // with the highest ids get the gold first. The map is tested again after every frame,
            // before the stall's UI is touched, because it may have closed during the wait.
            for (const Ref<EventOfferStall>& stall : BuiltStalls())
                while (isThere() && stall->UI()->OnUpgrade()) co_await engine::nextFrame(token);
            // This wait is reached even when nothing could be upgraded; without it such a round
            // would never hand control back to the engine.
            co_await engine::delay(0.01f, token);
        }
    }

    /// The newest first.
    static std::vector<Ref<EventOfferStall>> BuiltStalls() {
        std::vector<int> ids = RunningEvent().BuiltStallIds();
        std::ranges::sort(ids, std::greater());
        std::vector<Ref<EventOfferStall>> stalls;
        // A stall that is built in the player's data but has no counterpart on the map is left
        // out, so callers need no null check.
        for (const int id : ids)
            if (const auto stall = Get<GameplayManager>().TryGetEventOfferStall(id)) stalls.push_back(stall);
        return stalls;
    }

    static void Collect() {
        for (int box = 1; box <= LAST_BOX; ++box) BoxRolls::OpenEventBoxForTest(box);
        for (const Ref<EventOfferStall>& stall : BuiltStalls())
            if (stall->UI()->CurrentHoldingGold() > 0) stall->UI()->OnClaimHoldingGold(false, true);
        TakeGifts();
        for (const auto& cell : engine::scene().findAll<IEventQuestCell>(true)) cell->OnClaim(true);
        // One save serves the whole round. It also covers the automation and upgrades of the round
        // before, which do not save here themselves.
        Cheats::Save();
    }

    static void TakeGifts() {
        PlayerEventOfferOperation& event = RunningEvent();
        const auto giver = engine::scene().find<EventOfferGiveCurrencyCharacter>();
        // The character may be absent from the scene, so it is tested before it is asked.
        if (giver && giver->CanWatchAds()) {
            EventMap::Purse().AddResource(EventGift::Of(event.CurrencyMilestone().receiveCurrencyReward),
                                          ResourceEarnSourceType::EventOfferGiveCurrency, EventMap::SeasonSourceId());
            event.WatchAdsCurrency();
        }
        if (event.CanClaimDailyRewards()) {
            event.ClaimDailyRewards();
            EventMap::Purse().AddResource(event.Tables().shop.reward, ResourceEarnSourceType::None);
        }
        // Asked separately from the claim above, so one pass can pay the same shop reward twice,
        // once for each kind.
        if (event.CanWatchAdsDailyRewards()) {
            event.WatchAdsDailyRewards();
            EventMap::Purse().AddResource(event.Tables().shop.reward, ResourceEarnSourceType::None);
        }
    }

    static void Automate() {
        for (const EventsOfferManagersCardConfigItem& card : EventTables().managers.cards) {
            const auto stall = RunningEvent().TryGetPlayerStallData(card.buffProfitTargetId);
            const auto manager = RunningEvent().TryGetPlayerManagerData(card.id);
            const EventsOfferManagersCardLevelConfigItem& row = card.GetAutomateLevel();
            // The null tests come before the fields they guard, and the price is looked at last. A
            // manager below the row's level is passed over: with a row at level 3, level 2 is not
            // enough.
            if (!stall || stall->IsAutomated || !manager || !row.autoClaim || manager->Level < row.level ||
                !EventMap::Purse().IsEnoughResource(MoneyType::GoldEventOffer, row.autoClaimPriceBigInt))
                continue;
            // Paying inside the loop lets the next card see what is left: with 100 gold and two
            // cards at 60, the first is automated and the second waits for a later round.
            EventMap::Purse().RemoveResource(MoneyType::GoldEventOffer, row.autoClaimPriceBigInt,
                                             ResourceSpendSourceType::None);
            Get<GameplayManager>().AutomateStallEventOffer(stall->StallId);
        }
    }

    FIELDS(EventOfferHelperToBalance, _targetSeconds)
};
COMPONENT(EventOfferHelperToBalance);

}  // namespace
}  // namespace Runtime
