/*
 * Supplies the conditions behind the notification dots of the mini events and registers each under
 * a NotificationType during static initialization. A check has two halves: its constructor names
 * the look level, the resources and the message types that cause a new question, and `IsDue`
 * answers from the player's current data. The class templates hold what several events share, and
 * the aliases bind them to an event with its messages and coins; the remaining structs read one
 * operation directly. Checks keep no result, so a change that none of their triggers covers goes
 * unseen until something else makes the icon ask.
 */
#include "core/tables/events/EasterEggEventConfig.h"
#include "core/tables/events/SlotMachineEventConfig.h"
#include "core/tables/events/ZombieHuntEventConfig.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/events/MiniEventClaims.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "data/save/SaveLoadManager.h"
#include "features/notifications/NotificationCheck.h"

namespace Runtime {
namespace {

using MiniEventChange = NotificationMessageType;

// Ties a check to one event at compile time, so that the templates below differ by `Id` alone. It
// adds no condition of its own: a derived `IsDue` has to call `IsOpen` where access matters.
template <EventId Id>
struct MiniEventCheck : NotificationCheck {
    using NotificationCheck::NotificationCheck;
    // Looks the season up on each call instead of storing it, because the player's operations can
    // be replaced while a check lives on.
    static MiniEventSeason& Event() { return MiniEventClaims::Season(Id); }
    /// The board events' dots stand under their open buttons; the hunt's ask themselves.
    static bool IsOpen() { return Id != EventId::ZombieHunt || Player().PlayerZombieHuntEventOperation->CanAccess(); }
};

// ---- What all have

// A bought pass is recorded after the purchase's message, hence the tick.
template <EventId Id, MoneyType... Coins>
struct NotificationCheckCanClaimMiniEventBattlePass : MiniEventCheck<Id> {
    // The coin pack becomes the watched resources, so earning pass points asks again without a
    // message type for it. `TickSecond` makes an active icon with this check ask every second, so
    // `IsDue` has to stay cheap.
    NotificationCheckCanClaimMiniEventBattlePass()
        : MiniEventCheck<Id>(2, {Coins...},
                             {MiniEventChange::UpdateMiniEventBattlePassState, MiniEventChange::TickSecond}) {}
    // `this->` is required here: the base depends on `Id`, and an unqualified `Event()` would not
    // be looked up in it. Neither `IsOpen` nor `IsCanShow` is consulted for a pass.
    bool IsDue() const override { return this->Event().IsCanClaimAnyRewardBattlePass(); }
};

// Due when a quest of the event can be claimed. `Change` has to be the message type that `SOURCES`
// maps to this event's quest group, otherwise a finished quest wouldn't refresh the dot.
template <EventId Id, MiniEventChange Change>
struct MiniEventQuestCheck : MiniEventCheck<Id> {
    // No resource is watched, so quest progress reaches the icon through `Change` alone.
    MiniEventQuestCheck() : MiniEventCheck<Id>(2, {}, {Change}) {}
    bool IsDue() const override {
        // The two gates come first and short-circuit: quests are not read while the event is
        // closed or not to be shown.
        return this->IsOpen() && this->Event().IsCanShow() && this->Event().GetQuests().CanClaimAny();
    }
};

// Due when the next unclaimed milestone has been reached. `Points` are the currencies whose change
// asks again; the pack may be empty, and then only `Change` does.
template <EventId Id, MiniEventChange Change, MoneyType... Points>
struct MiniEventMilestoneCheck : MiniEventCheck<Id> {
    // The coins serve only as triggers. The score itself comes from `GetCurrentMilestonePoint`, so
    // a coin missing from the pack would delay the dot but not alter the answer.
    MiniEventMilestoneCheck() : MiniEventCheck<Id>(2, {Points...}, {Change}) {}
    bool IsDue() const override {
        const MiniEventSeason& event = this->Event();
        // Only the first unclaimed row decides, which relies on the rows being sorted by rising
        // `milestoneRequired`. With rows at 10, 20 and 30, the first claimed and 25 points, the
        // row at 20 is tested and 25 >= 20 gives true. With 15 points it gives false and the row
        // at 30 is never looked at.
        for (const MiniEventGameMilestoneConfigItem& row : event.GetMilestones())
            if (!event.IsClaimedMilestone(row.milestoneId))
                return this->IsOpen() && event.GetCurrentMilestonePoint() >= row.milestoneRequired;
        // Reached when the table is empty or all its milestones are claimed.
        return false;
    }
};

// Covers the daily and the start rewards with one dot. Both are refreshed by the same message
// type, so claiming one asks again and the dot stays while the other is still open.
template <EventId Id>
struct MiniEventDailyCheck : MiniEventCheck<Id> {
    MiniEventDailyCheck() : MiniEventCheck<Id>(2, {}, {MiniEventChange::UpdateMiniEventDailyReward}) {}
    bool IsDue() const override {
        return this->IsOpen() && (this->Event().ShouldClaimDailyRewards() || this->Event().ShouldClaimStartRewards());
    }
};

// Has level 1, below the claims at 2, so an icon that holds both shows this look only when none of
// the claims is due.
template <EventId Id>
struct MiniEventAdCheck : MiniEventCheck<Id> {
    // Listens to the daily reward message as well as the ad message, so the answer is also renewed
    // when the daily rewards change.
    MiniEventAdCheck()
        : MiniEventCheck<Id>(
              1, {},
              {MiniEventChange::UpdateMiniEventWatchAdsGetCoinState, MiniEventChange::UpdateMiniEventDailyReward}) {}
    bool IsDue() const override { return this->Event().CanWatchAds(); }
};

// Works for any operation whose `Row()` has `setRewards` with a `setRequired` and which offers
// `ShouldClaimSet`. The operation decides about each set; an empty list gives false.
template <class Operation>
bool CanClaimAnySetOf(const Operation& event) {
    return std::ranges::any_of(event.Row().setRewards,
                               [&](const auto& row) { return event.ShouldClaimSet(row.setRequired); });
}

// One dot for the wheels of all normal mini games: a single event that is shown and has a
// claimable milestone is enough. An event that isn't shown is skipped before its milestones are
// asked for.
struct NotificationCheckCanClaimMilestoneMiniEventLuckyWheel : NotificationCheck {
    NotificationCheckCanClaimMilestoneMiniEventLuckyWheel()
        : NotificationCheck(2, {}, {UpdatedMiniEventLuckyWheelMilestone}) {}
    bool IsDue() const override {
        return std::ranges::any_of(Player().GetAllNormalMiniGameEventOperation(), [](const auto& event) {
            return event->IsCanShow() && event->CanClaimAnyLuckyWheelMilestoneReward();
        });
    }
};
// The registration is a static object, so it runs before the factory is first asked in play.
// Without such a line the class would still compile, but its type would count as having no check.
NOTIFICATION_CHECK(CanClaimMilestoneMiniEventLuckyWheel, NotificationCheckCanClaimMilestoneMiniEventLuckyWheel);

// A start claim takes the tickets without a message of their own.
struct NotificationCheckCanSpinMiniEventLuckyWheel : NotificationCheck {
    // Watches the ticket balance and also the daily reward message, which stands in for the
    // balance message that a start claim doesn't send.
    NotificationCheckCanSpinMiniEventLuckyWheel()
        : NotificationCheck(2, {MoneyType::MiniEventLuckyWheelSpin}, {UpdateMiniEventDailyReward}) {}
    // One ticket is enough, and no event is asked whether it is open.
    bool IsDue() const override { return Owns(MoneyType::MiniEventLuckyWheelSpin, 1); }
};
NOTIFICATION_CHECK(CanSpinMiniEventLuckyWheel, NotificationCheckCanSpinMiniEventLuckyWheel);

// ---- Boats

struct NotificationCheckCanClaimBoatBoatBreaker : NotificationCheck {
    NotificationCheckCanClaimBoatBoatBreaker() : NotificationCheck(2, {}, {UpdateBoatBreakerClaimBoatState}) {}
    bool IsDue() const override {
        const PlayerBoatBreakerEventOperation& event = *Player().PlayerBoatBreakerEventOperation;
        // The entries are pairs, and only the key in `first` identifies the boat. If boats 1 and 2
        // are found and 1 is claimed, boat 2 keeps the dot on.
        return std::ranges::any_of(event.BoatPositions(), [&](const auto& boat) {
            return event.IsBoatFound(boat.first) && !event.IsClaimedBoatRevealed(boat.first);
        });
    }
};
NOTIFICATION_CHECK(CanClaimBoatBoatBreaker, NotificationCheckCanClaimBoatBoatBreaker);

// Used in place of `MiniEventDailyCheck` because a completed board counts here too. That is also
// why it listens to the boat claim message besides the daily one.
struct NotificationCheckCanClaimDailyRewardBoatBreaker : NotificationCheck {
    NotificationCheckCanClaimDailyRewardBoatBreaker()
        : NotificationCheck(2, {}, {UpdateMiniEventDailyReward, UpdateBoatBreakerClaimBoatState}) {}
    bool IsDue() const override {
        const PlayerBoatBreakerEventOperation& event = *Player().PlayerBoatBreakerEventOperation;
        return event.ShouldClaimCompleteBoardReward() || event.ShouldClaimDailyRewards() ||
               event.ShouldClaimStartRewards();
    }
};
NOTIFICATION_CHECK(CanClaimDailyRewardBoatBreaker, NotificationCheckCanClaimDailyRewardBoatBreaker);

using NotificationCheckCanClaimBoatBreakerQuest =
    MiniEventQuestCheck<EventId::BoatBreaker, MiniEventChange::UpdatedBoatBreakerQuestState>;
// The macro pastes the check's name into a variable name, so it needs a plain identifier. A
// template with its arguments can't be passed directly, hence the alias.
NOTIFICATION_CHECK(CanClaimQuestBoatBreaker, NotificationCheckCanClaimBoatBreakerQuest);
using NotificationCheckCanClaimBoatBreakerProgress =
    MiniEventMilestoneCheck<EventId::BoatBreaker, MiniEventChange::UpdateBoatBreakerClaimProgressState,
                            MoneyType::ValentineMilestone, MoneyType::HarvestMilestoneCoin>;
// Both milestone coins are watched, and a change in either one asks again.
NOTIFICATION_CHECK(CanClaimProgressBoatBreaker, NotificationCheckCanClaimBoatBreakerProgress);
using NotificationCheckCanWatchAdsBoatBreaker = MiniEventAdCheck<EventId::BoatBreaker>;
NOTIFICATION_CHECK(CanWatchAdsBoatBreaker, NotificationCheckCanWatchAdsBoatBreaker);
using NotificationCheckBoatBreakerCanClaimMiniEventBattlePass =
    NotificationCheckCanClaimMiniEventBattlePass<EventId::BoatBreaker, MoneyType::ValentineBattlePassCoin,
                                                 MoneyType::HarvestBattlePassCoin>;
NOTIFICATION_CHECK(CanClaimBoatBreakerBattlePassReward, NotificationCheckBoatBreakerCanClaimMiniEventBattlePass);

// ---- Dice

struct NotificationCheckCanClaimEasterEggSet : NotificationCheck {
    NotificationCheckCanClaimEasterEggSet() : NotificationCheck(2, {}, {UpdatedEasterEggSetState}) {}
    bool IsDue() const override { return CanClaimAnySetOf(*Player().PlayerEasterEggEventOperation); }
};
NOTIFICATION_CHECK(CanClaimSetEasterEgg, NotificationCheckCanClaimEasterEggSet);

using NotificationCheckCanClaimEasterEggQuest =
    MiniEventQuestCheck<EventId::EasterEgg, MiniEventChange::UpdatedEasterEggQuestState>;
NOTIFICATION_CHECK(CanClaimQuestEasterEgg, NotificationCheckCanClaimEasterEggQuest);
using NotificationCheckCanClaimEasterEggProgress =
    MiniEventMilestoneCheck<EventId::EasterEgg, MiniEventChange::UpdateEasterEggClaimProgressState,
                            MoneyType::PatrickDayMilestoneCoin, MoneyType::IndependenceDayMilestoneCoin>;
NOTIFICATION_CHECK(CanClaimProgressEasterEgg, NotificationCheckCanClaimEasterEggProgress);
using NotificationCheckCanClaimDailyRewardEasterEgg = MiniEventDailyCheck<EventId::EasterEgg>;
NOTIFICATION_CHECK(CanClaimDailyRewardEasterEgg, NotificationCheckCanClaimDailyRewardEasterEgg);
using NotificationCheckCanWatchAdsEasterEgg = MiniEventAdCheck<EventId::EasterEgg>;
NOTIFICATION_CHECK(CanWatchAdsEasterEgg, NotificationCheckCanWatchAdsEasterEgg);
using NotificationCheckEasterEggCanClaimMiniEventBattlePass =
    NotificationCheckCanClaimMiniEventBattlePass<EventId::EasterEgg, MoneyType::PatrickDayBattlePassCoin,
                                                 MoneyType::IndependenceDayBattlePassCoin>;
NOTIFICATION_CHECK(CanClaimEasterEggClaimBattlePassReward, NotificationCheckEasterEggCanClaimMiniEventBattlePass);

// ---- Slots

struct NotificationCheckCanClaimSlotMachineSet : NotificationCheck {
    NotificationCheckCanClaimSlotMachineSet() : NotificationCheck(2, {}, {UpdatedSlotMachineSetState}) {}
    bool IsDue() const override {
        const PlayerSlotMachineEventOperation& event = *Player().PlayerSlotMachineEventOperation;
        // The reward for all sets isn't a row of `setRewards`, so it has to be asked for
        // separately. It can keep the dot on after the single sets are claimed.
        return CanClaimAnySetOf(event) || event.ShouldClaimSetAll();
    }
};
NOTIFICATION_CHECK(CanClaimSetSlotMachine, NotificationCheckCanClaimSlotMachineSet);

using NotificationCheckCanClaimSlotMachineQuest =
    MiniEventQuestCheck<EventId::SlotMachine, MiniEventChange::UpdatedSlotMachineQuestState>;
NOTIFICATION_CHECK(CanClaimQuestSlotMachine, NotificationCheckCanClaimSlotMachineQuest);
using NotificationCheckCanClaimSlotMachineProgress =
    MiniEventMilestoneCheck<EventId::SlotMachine, MiniEventChange::UpdateSlotMachineClaimProgressState,
                            MoneyType::SlotMachineMilestoneCoin, MoneyType::NoelSlotmachineMilestoneCoin>;
NOTIFICATION_CHECK(CanClaimProgressSlotMachine, NotificationCheckCanClaimSlotMachineProgress);
using NotificationCheckCanClaimDailyRewardSlotMachine = MiniEventDailyCheck<EventId::SlotMachine>;
NOTIFICATION_CHECK(CanClaimDailyRewardSlotMachine, NotificationCheckCanClaimDailyRewardSlotMachine);
using NotificationCheckCanWatchAdsSlotMachine = MiniEventAdCheck<EventId::SlotMachine>;
NOTIFICATION_CHECK(CanWatchAdsSlotMachine, NotificationCheckCanWatchAdsSlotMachine);
using NotificationCheckSlotMachineCanClaimMiniEventBattlePass =
    NotificationCheckCanClaimMiniEventBattlePass<EventId::SlotMachine, MoneyType::SlotMachineBattlePassCoin,
                                                 MoneyType::NoelSlotmachineBattlePassCoin>;
NOTIFICATION_CHECK(CanClaimSlotMachineBattlePassReward, NotificationCheckSlotMachineCanClaimMiniEventBattlePass);

// ---- The hunt

using NotificationCheckCanClaimDailyRewardZombieHunt = MiniEventDailyCheck<EventId::ZombieHunt>;
NOTIFICATION_CHECK(CanClaimDailyRewardZombieHunt, NotificationCheckCanClaimDailyRewardZombieHunt);
using NotificationCheckCanClaimZombieHuntProgress =
    MiniEventMilestoneCheck<EventId::ZombieHunt, MiniEventChange::UpdatedZombieHuntClaimProgressState>;
// No points are passed, so hunt progress is asked again on its own message and not on a change of
// balance.
NOTIFICATION_CHECK(CanClaimZombieHuntProgress, NotificationCheckCanClaimZombieHuntProgress);
using NotificationCheckCanClaimZombieHuntQuest =
    MiniEventQuestCheck<EventId::ZombieHunt, MiniEventChange::UpdatedZombieHuntQuestState>;
NOTIFICATION_CHECK(CanClaimZombieHuntQuest, NotificationCheckCanClaimZombieHuntQuest);

// Due when the player can afford a shop item or the next level of one of the two buffs. It has
// level 1, so a claimable reward on the same icon takes precedence.
struct NotificationCheckCanLevelUpBuffOrBuyItemsZombieHunt : NotificationCheck {
    NotificationCheckCanLevelUpBuffOrBuyItemsZombieHunt()
        : NotificationCheck(1, {MoneyType::ZombieSerum}, {UpdatedZombieHuntBuff}) {}
    bool IsDue() const override {
        const PlayerZombieHuntEventOperation& hunt = *Player().PlayerZombieHuntEventOperation;
        // Leaves before any shop or level row is read while the hunt can't be entered.
        if (!hunt.CanAccess()) return false;
        // Generic because shop items, spots and chests are different row types that share only a
        // `cost`.
        const auto canPay = [](const auto& row) {
            return Player().PlayerResourceOperation->IsEnoughResource(row.cost);
        };
        const auto& spots = hunt.GetNextIncreaseSpotConfigItem();
        const auto& chest = hunt.GetNextRarityChestConfigItem();
        // A next row counts only if its level lies above the current one. At level 3 a row for
        // level 4 is tested for its price, while a row for level 3 is ignored even if it is
        // affordable. Testing the price alone would keep the dot on with nothing left to raise.
        return std::ranges::any_of(hunt.Row().shopItems, canPay) ||
               (hunt.ZombieHuntCurrentIncreaseTargetLevel() < spots.increaseSpotItemLevel && canPay(spots)) ||
               (hunt.ZombieHuntCurrentRarityLevel() < chest.rarityChestLevel && canPay(chest));
    }
};
NOTIFICATION_CHECK(CanBuyOrLevelUpZombieHuntBuff, NotificationCheckCanLevelUpBuffOrBuyItemsZombieHunt);

struct NotificationCheckCanClaimZombieHuntRankRewards : NotificationCheck {
    NotificationCheckCanClaimZombieHuntRankRewards() : NotificationCheck(2, {}, {UpdatedMiniEventReward}) {}
    // Claimed is the resting state: the dot is on for as long as the previous season's rewards are
    // reported as not claimed, and goes off after `UpdatedMiniEventReward` has caused a new
    // question.
    bool IsDue() const override { return !Player().PlayerZombieHuntEventOperation->PreviousSeasonClaimedRewards(); }
};
NOTIFICATION_CHECK(CanClaimZombieHuntRankRewards, NotificationCheckCanClaimZombieHuntRankRewards);

struct NotificationCheckCanPlayZombieHunt : NotificationCheck {
    NotificationCheckCanPlayZombieHunt() : NotificationCheck(2, {MoneyType::ZombieHuntTicket, MoneyType::Gem}, {}) {}
    // Both balances are needed, and no message type is listed since the two watched resources are
    // all it depends on. One ticket with 7 gems gives false, one ticket with 8 gives true.
    bool IsDue() const override { return Owns(MoneyType::ZombieHuntTicket, 1) && Owns(MoneyType::Gem, 8); }
};
NOTIFICATION_CHECK(CanPlayZombieHunt, NotificationCheckCanPlayZombieHunt);

}  // namespace
}  // namespace Runtime
