/*
 * Runs the main window of a mini event: music, daily popup mark, leaderboard, countdown and the
 * close at the season's end. The leaderboard is joined behind the loading panel, and the document
 * id stored then is what the rank button later needs to refresh the ranking. MiniEventLock objects
 * raise and lower a shared count in the window, and while it is above zero the ranking can't be
 * opened and the season's end waits. Each lock belongs to one opening of the window and does
 * nothing more once that has closed.
 */
#include "events/mini_events/ui/MiniEventModal.h"

#include "core/audio/AudioManager.h"
#include "data/leaderboards/GeneralRankService.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/operations/events/PlayerGeneralRankOperation.h"
#include "events/leaderboards/LoadingPanel.h"
#include "events/mini_events/ui/MiniEventGameSheet.h"
#include "events/mini_events/ui/MiniEventLock.h"
#include "events/mini_events/ui/MiniEventWindow.h"
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {
namespace {

// Places the player's current score in the table and keeps the resulting rank and rows on the
// season. It serves both the join and the rank button.
void CacheMiniEventRanking(EventId eventId, const Ref<CloudRankData>& table) {
    MiniEventSeason& event = MiniEventClaims::Season(eventId);
    const Ranking ranking = Ranking::Of(event.GetCurrentRankResourceValue(), {}, table, event.GetRankThresholds());
    event.CacheRankOrder(ranking.playerRank, ranking.rows);
}

Task<> StoreMiniEventTable(EventId eventId, std::string documentId) {
    MiniEventClaims::Season(eventId).SetCurrentDocumentId(documentId);
    return {};
}

Task<bool> JoinMiniEventTable(EventId eventId) {
    const MiniEventSeason& event = MiniEventClaims::Season(eventId);
    // An event that can't be shown counts as success, so the loading panel gets no failure and no
    // seat is asked for.
    if (!event.IsCanShow()) co_return true;
    const GeneralRankService::Seat seat{
        RankBoard(eventId, event.CurrentSeasonId()), event.CurrentDocumentId(), event.GetCurrentRankResourceValue(),
        std::bind_front(StoreMiniEventTable, eventId), std::bind_front(CacheMiniEventRanking, eventId)};
    co_return co_await Get<GeneralRankService>().JoinOrRefresh(seat);
}

}  // namespace

void MiniEventModal::describe(engine::Fields<MiniEventModal>& f) {
    f.base<SheetContainerModal>();
    FIELD_LIST(MiniEventModal, _closeButton, _rankButton, _loading, _blockers)
    OPTIONAL_LIST(MiniEventModal, _remainTimeText)
}

MiniEventSeason& MiniEventModal::MiniGameEventOperation() const { return MiniEventClaims::Season(_eventId); }

Task<> MiniEventModal::BaseInitialize(Ref<MiniEventSheetContainerModalData> data) {
    co_await SheetContainerModal::BaseInitialize(data);
    Get<AudioManager>().StopMusic();
    WhenClosed([this] {
        // Frees the blockers, close button and back key even if a lock still lives. That lock
        // later finds its token cancelled and leaves the count alone, so it can't drop below zero.
        SetLocks(0);
        Get<AudioManager>().BackVolumeMusic();  // of the mode from which it was opened
        Get<GameplayManager>().PlayMusic();
    });
    PlayerSettingsOperation& settings = *Get<SaveLoadManager>().PlayerSettingsOperation;
    if (settings.ShouldDailyDisplay(_popup)) {
        settings.SetDisplayPopup(_popup);
        settings.SaveData();
    }
    UIExtensions::SetClickListener(_closeButton, [] { Close(); });
    UIExtensions::SetClickListener(_rankButton, [this] { ShowRanking(); });
    co_await InitializeAfterBaseInit();
    // Read before the timer is followed, because SetupMiniGameEventVisual compares the current
    // season with this value.
    _season = MiniGameEventOperation().CurrentSeasonId();
    FollowMiniEvent(this, _eventId);
    _loading->Load(std::bind_front(JoinMiniEventTable, _eventId));
}

void MiniEventModal::SetupMiniGameEventVisual() {
    if (IsMiniEventOver(_eventId, _season)) run(CloseAfterSeason());
}

// Turns still being shown are paid first, then the window waits frame by frame until the last lock
// is gone. Closing earlier would cut off whatever holds the lock.
Task<> MiniEventModal::CloseAfterSeason() {
    co_await Newest();
    for (const auto& game : object().findAllBelow<MiniEventGameSheet>(true)) game->SettleEarly();
    while (IsLocked()) co_await engine::nextFrame();
    CloseOnceOpen();
}

void MiniEventModal::UpdateMiniGameEventTime(double time) {
    if (_remainTimeText) _remainTimeText->setText(RewardWindow::TimeLeft("end_in", time));
}

void MiniEventModal::ShowRanking() {
    if (IsLocked()) return;
    const MiniEventSeason& event = MiniGameEventOperation();
    // Without a document id no table has been joined, so the board opens with no refresh.
    // Otherwise the player's rank is recomputed from the table at hand before the new score is
    // sent.
    if (const std::string documentId = event.CurrentDocumentId(); !documentId.empty()) {
        const RankBoard board(_eventId, event.CurrentSeasonId());
        CacheMiniEventRanking(_eventId,
                              Get<SaveLoadManager>().PlayerGeneralRankOperation->GetCloudRankData(board.targetId));
        // The ranking has this score already, so nobody waits for the host.
        run(Get<GeneralRankService>().CheckAndUpdateResource(board, documentId, event.GetCurrentRankResourceValue()));
    }
    OpenModal(ModalIds::MINI_EVENT_LEADER_BOARD, make<MiniEventData>(_eventId));
}

// ---- The lock

void MiniEventModal::SetLocks(int locks) {
    const bool wasLocked = IsLocked();
    _locks = locks;
    // Only the change between locked and unlocked matters: going from 0 to 1 switches everything
    // off and from 1 to 0 back on, while 1 to 2 stops here. Nested locks therefore don't free the
    // window too soon.
    if (wasLocked == IsLocked()) return;
    for (const Ref<Object>& blocker : _blockers) blocker->setActive(IsLocked());
    _closeButton->interactable = !IsLocked();
    ignoredBackKey = IsLocked();  // it still closes what was opened above
}

MiniEventLock::MiniEventLock(Object& inWindow, Ref<Object> blocker) : _blocker(std::move(blocker)) {
    if (_blocker) _blocker->setActive(true);
    // Climbs from the given object, itself included, to the nearest one that carries the window.
    for (Ref<Object> above = &inWindow; above && !_window; above = above->parent())
        _window = above->get<MiniEventModal>();
    if (!_window) return;
    // This token stands for the current opening. A lock taken when the window is already closing
    // doesn't raise the count.
    _opening = _window->Life();
    if (!_opening.isCancelled()) _window->SetLocks(_window->_locks + 1);
}

MiniEventLock::~MiniEventLock() {
    // After a close the count has been reset, so lowering it here would take away a lock of a
    // later opening.
    if (_opening.isCancelled()) return;
    if (_blocker) _blocker->setActive(false);
    if (_window) _window->SetLocks(_window->_locks - 1);
}

}  // namespace Runtime
