/*
 * Runs the home buttons of the mini events and the group that holds them. A button reads its
 * event's state from the save through Operation and redraws in UpdateUIVisual, which its timer,
 * progress or a rank reward message can set off; OnClick reads the same state afresh. The zombie
 * hunt adds a condition of its own by overriding CheckCanShow. The container stands above the
 * buttons: while an event in its list owes rewards, it hides them and offers the claim instead.
 */
#include "ui/home/buttons/MiniEventButtons.h"

#include "app/launch/GameManager.h"
#include "core/Get.h"
#include "core/ids/LocalizeKeys.h"
#include "core/l10n/LocalizationManager.h"
#include "core/messages/EventMessages.h"
#include "core/messages/WindowMessages.h"
#include "core/util/StringExtensions.h"
#include "core/util/UIExtensions.h"
#include "data/operations/DataUtils.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "data/save/SaveLoadManager.h"
#include "engine/graphics/Text.h"
#include "engine/reflect/FieldLists.h"
#include "engine/text/Format.h"
#include "events/mini_events/ui/MiniEventWindowData.h"
#include "events/mini_events/ui/ZombieHuntLock.h"
#include "ui/common/Words.h"

namespace Runtime {

using engine::Ref;

COMPONENT(HomeBoatBreakerEventControl);
COMPONENT(HomeEasterEggEventControl);
COMPONENT(HomeSlotMachineEventControl);
COMPONENT(HomeSpecialOfferEvent);
COMPONENT(HomeZombieHuntEventControl);
COMPONENT(HomeMiniGameEventContainer);

// Looked up on each call instead of being kept. The button's methods use the result at once, so
// the save must hold an operation for _eventId.
Ref<IPlayerMiniGameEventOperation> HomeMiniEventControl::Operation() const {
    return Get<SaveLoadManager>().GetMiniGameEventOperation(_eventId);
}

std::string HomeMiniEventControl::Window() const { return _window(Operation()->VisualId()); }
bool HomeMiniEventControl::CheckPreviousSeasonClaimedRewards() const {
    return Operation()->PreviousSeasonClaimedRewards();
}
bool HomeMiniEventControl::CheckCanShow() { return Operation()->IsCanShow(); }

void HomeMiniEventControl::SetUp() {
    // Until the button has been seen open and running, progress redraws it; after that the flag
    // spares the work.
    _isInitialized = false;
    On<UpdateMiniEventRankRewardsMessage>(MiniEventScope{}, [this] { UpdateUIVisual(); });
    OnProgress([this] {
        if (!_isInitialized) UpdateUIVisual();
    });
    Follow(this, [this] { return Get<GameManager>().TryGetMiniGameEventTimer(_eventId); });
}

void HomeMiniEventControl::UpdateUIVisual() {
    // With rewards still owed the button stays as it was; the next
    // UpdateMiniEventRankRewardsMessage leads back here.
    if (!CheckPreviousSeasonClaimedRewards()) return;
    const bool isRunning = CheckCanShow();
    if (!isRunning && !_isNotDisable) return Show(false);

    const bool isUnlocked = IsUnlocked(UnlockFeatureType::MiniGameEvent);
    const bool isIntroduced = IsIntroduced(UnlockFeatureType::MiniGameEvent);
    // An event that runs while the feature is introduced but still locked gives a grey button with
    // its picture and no mark. With _disableWhenNotUnlock set, the same case hides the button.
    const bool isKnown = isUnlocked || (isIntroduced && !_disableWhenNotUnlock);
    const bool isOpen = isRunning && isUnlocked;
    if (isOpen) _isInitialized = true;
    Show(isKnown);
    SetGrey(!isOpen);
    if (_notiObject) _notiObject->setActive(isOpen);
    if (!isRunning) _remainTimeText->setText(Words("back_soon"));
    for (const DataIdWithObject& look : _contents)
        look.content->setActive(isKnown && look.dataId == Operation()->VisualId());
}

// A timer also tells a new listener the time of a season that is over.
void HomeMiniEventControl::UpdateMiniGameEventTime(double time) {
    if (Operation()->IsCanShow()) ShowTime(time);
}

void HomeMiniEventControl::OnClick() {
    const Ref<IPlayerMiniGameEventOperation> event = Operation();
    // The lock is checked first, since a season can run before the player may join. Between
    // seasons the tap tells how long it is until the next start.
    if (!IsUnlocked(UnlockFeatureType::MiniGameEvent))
        run(DataUtils::ShowUnlockConditionFeatureToast(UnlockFeatureType::MiniGameEvent, event->VisualId(), _eventId));
    else if (event->IsCanShow())
        Open(Window(), engine::make<MiniEventSheetContainerModalData>(0));
    else
        Warn(engine::formatText(LocalizationManager::GetLocalize(LocalizeKeys::KEY_WORLD_EVENT_COMING_UP),
                                StringExtensions::GetFormatedTime(event->GetRemainTimeToStart())));
}

// ---- The zombie hunt

bool HomeZombieHuntEventControl::CheckCanShow() {
    const PlayerZombieHuntEventOperation& hunt = *Get<SaveLoadManager>().PlayerZombieHuntEventOperation;
    const bool canShow = hunt.IsCanShow() && hunt.IsReachedTheEarliestUnlockCondition();
    // UpdateUIVisual asks here when it redraws, so the tutorial object follows the same answer as
    // the button.
    _tutorialObject->setActive(canShow);
    return canShow;
}

void HomeZombieHuntEventControl::UpdateMiniGameEventTime(double time) {
    // The season is not checked as in the base class, and the wait for the next hunt is shown by
    // the same means. A zero is skipped so that it does not replace the time of the other count.
    if (time > 0) ShowTime(time);
}

void HomeZombieHuntEventControl::UpdateZombieHuntVisualWaitingNextEvent(double remainTime) {
    if (remainTime > 0) ShowTime(remainTime);
}

void HomeZombieHuntEventControl::OnClick() {
    const PlayerZombieHuntEventOperation& hunt = *Get<SaveLoadManager>().PlayerZombieHuntEventOperation;
    if (hunt.IsReachedTheEarliestUnlockCondition()) return HomeMiniEventControl::OnClick();
    ExplainZombieHuntLock();
}

// ---- The group

void HomeMiniGameEventContainer::describe(engine::Fields<HomeMiniGameEventContainer>& f) {
    FIELD_LIST(HomeMiniGameEventContainer, _content, _listItemControl, _eventIdsToCheck)
    OPTIONAL_LIST(HomeMiniGameEventContainer, _rewardContent, _claimButton)
}

void HomeMiniGameEventContainer::Initialize() {
    for (const Ref<HomeMiniEventControl>& button : _listItemControl) button->Initialize();
    // A second Initialize would otherwise add its subscription to the old one.
    _subscriptions.dispose();
    _subscriptions +=
        WorldMessenger::Subscribe<UpdateMiniEventRankRewardsMessage>(MiniEventScope{}, [this] { CheckAndUpdateUI(); });
    if (_claimButton) UIExtensions::SetClickListener(_claimButton, [this] { OnClaimButtonClicked(); });
    CheckAndUpdateUI();
}

void HomeMiniGameEventContainer::Deinitialize() {
    for (const Ref<HomeMiniEventControl>& button : _listItemControl) button->DeInitialize();
    _subscriptions.dispose();
}

void HomeMiniGameEventContainer::CheckAndUpdateUI() {
    // The order of the list decides: if the second and third ids owe, the second is claimed first.
    // An id without an operation counts as owing nothing.
    const auto owing = std::find_if(_eventIdsToCheck.begin(), _eventIdsToCheck.end(), [](EventId id) {
        const Ref<IPlayerMiniGameEventOperation> event = Get<SaveLoadManager>().GetMiniGameEventOperation(id);
        return event && !event->PreviousSeasonClaimedRewards();
    });
    const bool canClaim = owing != _eventIdsToCheck.end();
    // OnClaimButtonClicked relies on this id, so it is renewed together with the visibility.
    _currentCanReceiveRewardEventId = canClaim ? *owing : EventId::None;
    _content->setActive(!canClaim);
    if (_rewardContent) _rewardContent->setActive(canClaim);
}

void HomeMiniGameEventContainer::OnClaimButtonClicked() const {
    const auto data = engine::make<MiniGameLeaderboardReceiveRewardsModalData>(_currentCanReceiveRewardEventId);
    WorldMessenger::Publish(UIScope{}, ShowModalMessage(ModalIds::MINI_EVENT_RECEIVE_REWARDS, data));
}

}  // namespace Runtime
