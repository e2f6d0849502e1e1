// The dots of the event's map.
#include <algorithm>

#include "data/documents/PlayerEventOfferData.h"
#include "data/operations/event_offer/EventOfferTables.h"
#include "data/operations/event_offer/LevelLadder.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/save/SaveLoadManager.h"
#include "features/notifications/NotificationCheck.h"

namespace Runtime {
namespace {

// Common access to the event's operation, with the base's constructor inherited so that each check
// states its level, resources and messages itself.
struct EventOfferCheck : NotificationCheck {
    using NotificationCheck::NotificationCheck;
    // Being static, it can be called from the captureless lambdas in the checks that search a
    // list. The reference is const, so the checks cannot alter the event's progress.
    static const PlayerEventOfferOperation& Event() { return *Player().PlayerEventOfferOperation; }
};

struct NotificationCheckCanClaimEventOfferShopDaily : EventOfferCheck {
    NotificationCheckCanClaimEventOfferShopDaily() : EventOfferCheck(2, {}, {UpdatedShopInDayStateEventOffer}) {}
    bool IsDue() const override { return Event().CanClaimDailyRewards(); }
};
NOTIFICATION_CHECK(EventOfferCanClaimDaily, NotificationCheckCanClaimEventOfferShopDaily);

struct NotificationCheckCanClaimEventOfferShopDailyByAds : EventOfferCheck {
    // Same message as the plain daily check, but level 1 instead of 2, because this reward costs
    // an ad.
    NotificationCheckCanClaimEventOfferShopDailyByAds() : EventOfferCheck(1, {}, {UpdatedShopInDayStateEventOffer}) {}
    bool IsDue() const override { return Event().CanWatchAdsDailyRewards(); }
};
NOTIFICATION_CHECK(EventOfferCanClaimDailyByAds, NotificationCheckCanClaimEventOfferShopDailyByAds);

struct NotificationCheckCanClaimUnlockStallsPack : EventOfferCheck {
    NotificationCheckCanClaimUnlockStallsPack()
        : EventOfferCheck(2, {}, {UpdatedEventOfferUnlockStallPack, UpdatedBoughtIAP}) {}
    bool IsDue() const override {
        // Walks all rewards of the pack in the event's table and stops at the first that can be
        // claimed. An empty list gives no dot.
        return std::ranges::any_of(Event().Tables().matrix.unlockPackRewards,
                                   [](const auto& item) { return Event().CanClaimUnlockStallPackItem(item); });
    }
};
NOTIFICATION_CHECK(EventOfferCanClaimUnlockStallsPack, NotificationCheckCanClaimUnlockStallsPack);

struct NotificationCheckCanPlayEventOfferMiniGame : EventOfferCheck {
    // No message is listed, so the coin balance is the only thing here that prompts a new look.
    NotificationCheckCanPlayEventOfferMiniGame() : EventOfferCheck(2, {MoneyType::EventsOfferPlayCoin}, {}) {}
    bool IsDue() const override { return Event().CanPlayMiniGame(); }
};
NOTIFICATION_CHECK(EventOfferCanPlayEventOfferMiniGame, NotificationCheckCanPlayEventOfferMiniGame);

struct NotificationCheckHaveNewMiniGameEventAppear : EventOfferCheck {
    NotificationCheckHaveNewMiniGameEventAppear() : EventOfferCheck(1, {}, {UpdatedEventOfferMiniGameRank}) {}
    // Asks whether the mini game has appeared, although the check is registered under a name that
    // speaks of its rank.
    bool IsDue() const override { return Event().IsMiniGameAppear(); }
};
NOTIFICATION_CHECK(EventOfferHaveNewEventOfferMiniGameRank, NotificationCheckHaveNewMiniGameEventAppear);

/// Some manager, or some renovation, can go up a level.
template <auto records, auto ladderOf, NotificationMessageType changed>
struct EventOfferLadderCheck : EventOfferCheck {
    // Both ladders share the event's currency, so a change of balance concerns managers and
    // renovations alike. The message differs and comes in as the template's last argument.
    EventOfferLadderCheck() : EventOfferCheck(3, {MoneyType::EventCurrency}, {changed}) {}
    bool IsDue() const override {
        // Both template arguments are member functions. For managers, Managers() gives the
        // entries, and each entry's key goes to ManagerLadder, whose ladder says whether a level
        // is open. Only what has an entry is considered, and the first that can rise ends the
        // search.
        return std::ranges::any_of((Event().*records)(),
                                   [](const auto& entry) { return (Event().*ladderOf)(entry.first).CanLevelUp(); });
    }
};

using NotificationCheckCanRenovateEventOffer =
    EventOfferLadderCheck<&PlayerEventOfferOperation::Renovates, &PlayerEventOfferOperation::RenovationLadder,
                          NotificationMessageType::UpdatedRenovateCardEventOffer>;
// The alias is needed: written out here, the commas between the template's arguments would be
// taken by the preprocessor as separators of the macro's own arguments.
NOTIFICATION_CHECK(EventOfferCanRenovate, NotificationCheckCanRenovateEventOffer);

using NotificationCheckCanUpgradeManagerEventOffer =
    EventOfferLadderCheck<&PlayerEventOfferOperation::Managers, &PlayerEventOfferOperation::ManagerLadder,
                          NotificationMessageType::UpdatedManagerCardEventOffer>;
// To add another ladder, supply a function that returns keyed entries, one that turns a key into a
// ladder, and the message for changes.
NOTIFICATION_CHECK(EventOfferCanUpgradeManager, NotificationCheckCanUpgradeManagerEventOffer);

struct NotificationCheckHaveNewEventOfferStageRewards : EventOfferCheck {
    NotificationCheckHaveNewEventOfferStageRewards() : EventOfferCheck(3, {}, {UpdatedHaveNewStageEventOffer}) {}
    bool IsDue() const override { return Event().HaveNewStageRewards(); }
};
NOTIFICATION_CHECK(EventOfferHaveNewStageRewards, NotificationCheckHaveNewEventOfferStageRewards);

}  // namespace
}  // namespace Runtime
