/*
 * Two home screen buttons, one for the event offer and one shared by the rush events. Timers tell
 * them whether an event runs or waits and how much time is left, and progress messages make them
 * look again at what is unlocked. The offer button keeps that state in flags and draws from them
 * together with the save; the rush button asks the save each time. Since both the running and the
 * waiting time can be reported, each handler first checks which of them applies.
 */
#include "ui/home/buttons/EventButtons.h"

#include "core/Get.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/LocalizeKeys.h"
#include "core/ids/WindowIds.h"
#include "core/l10n/LocalizationManager.h"
#include "core/messages/EventOfferMessages.h"
#include "core/util/StringExtensions.h"
#include "data/operations/DataUtils.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/events/PlayerEventRushOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/graphics/Text.h"
#include "engine/reflect/FieldLists.h"
#include "engine/text/Format.h"
#include "gameplay/stage/GameplayManager.h"
#include "ui/effects/ButtonMarks.h"

namespace Runtime {

using engine::Ref;

COMPONENT(HomeEventOfferItemControl);
COMPONENT(HomeEventRushItemControl);

namespace {

PlayerEventOfferOperation& EventOffer() { return *Get<SaveLoadManager>().PlayerEventOfferOperation; }
Ref<PlayerEventRushOperation> Rush(RushEventType type) { return Get<SaveLoadManager>().GetRushOperation(type); }

// Picks the smallest pair of "not running" and time. As false sorts before true, a rush with 5000
// seconds left beats one that starts in 60. Rushes that neither run nor wait are left out, on a
// tie the one earlier in the list stays, and with no candidate the result is empty.
std::optional<RushEventType> MostUrgentRush() {
    using enum RushEventType;
    std::optional<RushEventType> first;
    std::pair<bool, double> least;  // one that runs comes before all that wait
    for (const RushEventType type : {FeedPet, Tactical, Looting, WinArena}) {
        const Ref<PlayerEventRushOperation> rush = Rush(type);
        const bool runs = rush->IsCanShow();
        if (!runs && !rush->IsWaitingNextEvent()) continue;
        const std::pair turn(!runs, runs ? rush->GetRemainTime() : rush->GetRemainTimeToStart());
        if (first && turn >= least) continue;
        first = type;
        least = turn;
    }
    return first;
}

}  // namespace

// ---- The event offer

void HomeEventOfferItemControl::describe(engine::Fields<HomeEventOfferItemControl>& f) {
    f.base<HomeButtonControl>();
    FIELD_LIST(HomeEventOfferItemControl, _rewardObjects, _gateObjects, _tutHandContainer, _iconImage)
}

std::string HomeEventOfferItemControl::Window() const { return ModalIds::EVENT_OFFER_GATE; }

void HomeEventOfferItemControl::SetUp() {
    _isInitialized = false;  // it may be another player's turn
    Follow(this, [] { return Get<GameplayManager>().EventOfferTimer(); });
    On<EventOfferUpdatePreviousEventRewardStateMessage>(EventOfferScope{}, [this] { UpdateUI(); });
    // Looks at the save on progress until the offer has been seen running and unlocked; from then
    // on the timer's reports are enough.
    OnProgress([this] {
        if (!_isInitialized) UpdateToUnlockEvent();
    });
    // Had the offer been found unlocked during the lines above, the flag would silence the
    // progress handler. Clearing it lets that handler run at least once more.
    _isInitialized = false;  // the stage's start looks once more
}

void HomeEventOfferItemControl::UpdateToUnlockEvent() {
    SetupEventOfferVisual(EventOffer().IsCanShow(), EventOffer().IsWaitingNextEvent());
}

// The flag is just raised here, never lowered, so the end of an event doesn't make the button
// forget that it was unlocked.
void HomeEventOfferItemControl::SetupEventOfferVisual(bool isShow, bool isWaiting) {
    _isRunning = isShow;
    _isWaiting = isWaiting;
    if (isShow && IsUnlocked(UnlockFeatureType::EventOffer)) _isInitialized = true;
    UpdateUI();
}

// Owed rewards swap the gate's parts for the reward's parts and keep the button in colour even if
// no event runs. For example, an unlocked offer that waits with nothing owed is visible but grey,
// and has no hand.
void HomeEventOfferItemControl::UpdateUI() {
    const bool isOwed = !EventOffer().ClaimedPreviousRewards(), isOpen = _isRunning && _isInitialized;
    SetGrey(!isOpen && !isOwed);
    Show((_isInitialized || IsIntroduced(UnlockFeatureType::EventOffer)) && (_isRunning || _isWaiting || isOwed));
    _tutHandContainer->setActive(isOpen);
    for (const Ref<engine::Object>& part : _gateObjects) part->setActive(!isOwed);
    for (const Ref<engine::Object>& part : _rewardObjects) part->setActive(isOwed);
    _icon.Show(_iconImage, UISpriteKeys::GetEventOfferIcon(EventOffer().VisualId()), destroyToken());
}

// A timer tells a new listener both times, of which only one applies.
void HomeEventOfferItemControl::UpdateEventOfferVisual(double remainTime) {
    if (_isRunning) ShowTime(remainTime);
}

void HomeEventOfferItemControl::UpdateEventOfferVisualWaitingNextEvent(double remainTime) {
    if (!_isRunning) ShowTime(remainTime);
}

// The order decides what a tap means. Rewards still owed come first, even if the feature is
// locked; then come the lock's explanation, the running event and the waiting one. If none
// applies, nothing happens.
void HomeEventOfferItemControl::OnClick() {
    SaveLoadManager& player = Get<SaveLoadManager>();
    const PlayerEventOfferOperation& event = EventOffer();
    if (!event.ClaimedPreviousRewards()) {
        Open(ModalIds::EVENT_OFFER_RECEIVE_REWARDS);
    } else if (!IsUnlocked(UnlockFeatureType::EventOffer)) {
        // The save is written just when the call returns true, not on each tap of a locked button.
        if (player.PlayerTrackingOperation->CheckAndCompleteSoftTutorial(
                TutorialSoftId::INTRODUCE_EVENT_OFFER_CONDITION))
            player.Save();
        run(DataUtils::ShowUnlockConditionFeatureToast(UnlockFeatureType::EventOffer));
    } else if (event.IsCanShow()) {
        Open(Window());
    } else if (event.IsWaitingNextEvent()) {
        Warn(engine::formatText(
            LocalizationManager::GetLocalize(LocalizeKeys::KEY_EVENT_OFFER_WAITING_DESCRIPTION),
            InBlue(LocalizationManager::GetLocalize(LocalizeKeys::GetEventOfferName(event.VisualId()))),
            InBlue(StringExtensions::GetFormatedTime(event.GetRemainTimeToStart()))));
    }
}

// ---- Rushes

void HomeEventRushItem::describe(engine::Fields<HomeEventRushItem>& f) {
    FIELD_LIST(HomeEventRushItem, rushEventType, rushObject, remainTimeText)
}

void HomeEventRushItemControl::describe(engine::Fields<HomeEventRushItemControl>& f) {
    f.base<HomeButtonControl>();
    FIELD_LIST(HomeEventRushItemControl, _items)
}

std::string HomeEventRushItemControl::Window() const { return ModalIds::RUSH_EVENT_GATE; }

void HomeEventRushItemControl::SetUp() {
    DefineForTutorials(TutorialKey::HOME_EVENT_RUSH_BUTTON);
    OnProgress([this] { UpdateUIVisual(); });
    UpdateUIVisual();
    // One listener for each rush timer. The type is copied into the lambda, which looks the timer
    // up by it when called, so no reference to the map's entry is kept.
    for (const auto& entry : Get<GameplayManager>().EventRushTimers())
        Follow(this, [type = entry.first] { return Get<GameplayManager>().TryGetRushEventTimer(type); });
}

// Compares each item with an optional: if it is empty no type equals it, and all the rush objects
// are hidden. A report about one rush can change which is most urgent, so the choice is made anew
// over all of them.
void HomeEventRushItemControl::UpdateUI() {
    const std::optional<RushEventType> shown = MostUrgentRush();
    for (const HomeEventRushItem& item : _items) item.rushObject->setActive(item.rushEventType == shown);
}

void HomeEventRushItemControl::UpdateEventRushVisual(double remainTime, RushEventType eventType) {
    if (Rush(eventType)->IsCanShow()) ShowTimeOf(eventType, remainTime);
}

void HomeEventRushItemControl::UpdateEventRushVisualWaitingNextEvent(double remainTime, RushEventType eventType) {
    if (!Rush(eventType)->IsCanShow()) ShowTimeOf(eventType, remainTime);
}

// Writes the time to the items of that type whether or not they are the ones shown, so a rush that
// becomes the most urgent appears with the time last reported for it.
void HomeEventRushItemControl::ShowTimeOf(RushEventType eventType, double seconds) {
    for (const HomeEventRushItem& item : _items)
        if (item.rushEventType == eventType) Deadline::Show(*item.remainTimeText, seconds);
}

}  // namespace Runtime
