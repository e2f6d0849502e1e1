// What the sources of the mini events' windows share.
#pragma once
#include "app/launch/GameManager.h"
#include "core/messages/EventMessages.h"
#include "data/operations/events/MiniEventClaims.h"
#include "engine/reflect/FieldLists.h"
#include "events/mini_events/ui/MiniEventWindowData.h"
#include "features/quests/RewardWindow.h"
#include "gameplay/timers/events/EventTimers.h"

namespace Runtime {

/// The window hears the event's timer until it closes.
template <class Window>
void FollowMiniEvent(Window* window, EventId eventId) {
    RewardWindow::FollowTimer(window, Get<GameManager>().TryGetMiniGameEventTimer(eventId));
}

/// Whether the season is over in which a window was opened. The next one may have begun at once.
inline bool IsMiniEventOver(EventId eventId, int64_t season) {
    const MiniEventSeason& event = MiniEventClaims::Season(eventId);
    return !event.IsCanShow() || event.CurrentSeasonId() != season;
}

/// Base of the small windows above an event's own, which end with its season.
struct MiniEventSideModal : BaseModal<EmptyModalData>, IMiniGameEventUI {
    Ref<Button> _closeButton;
    EventId _eventId{};
    int64_t _season = 0;  ///< in which it was opened

    virtual Task<> Fill() = 0;
    Task<> BaseInitialize(Ref<EmptyModalData>) final {
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        _season = MiniEventClaims::Season(_eventId).CurrentSeasonId();
        FollowMiniEvent(this, _eventId);
        return Fill();
    }

    void SetupMiniGameEventVisual() override {
        if (IsMiniEventOver(_eventId, _season)) CloseOnceOpen();
    }
    void UpdateMiniGameEventTime(double) override {}
    void UpdateCurrentMiniGameEventToResetQuests(double) override {}

    FIELDS_AND_BASE(MiniEventSideModal, BaseModal, _closeButton, _eventId)
};

/// Calls `changed` whenever the balance of this currency changes, until the window closes.
inline void ListenToMoney(WindowLife& window, MoneyType money, std::function<void()> changed) {
    window.Listen<UpdatedResourceMessage>(DataScope{}, [=](const UpdatedResourceMessage& message) {
        if (message.ResourceId == ResourceId(money)) changed();
    });
}

/// For a claim, which answers nothing when it wasn't due.
inline void ShowClaimed(const ResourceRows& granted, const engine::vec3& place) {
    if (!granted.empty()) DataUtils::DisplayRewards(granted, place);
}

}  // namespace Runtime
