#pragma once
#include "app/ui/SheetContainerModal.h"
#include "core/types/Features.h"
#include "events/mini_events/ui/MiniEventWindowData.h"
#include "gameplay/timers/events/EventTimers.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace Runtime {

class LoadingPanel;
class MiniEventSeason;

/// Base of the main window of a playable mini event (`mini-event-window`). It joins the season's leaderboard behind
/// its loading panel, counts down, and closes when the season is over.
class MiniEventModal : public SheetContainerModal<MiniEventSheetContainerModalData>, public IMiniGameEventUI {
public:
    Runtime::EventId EventId() const { return _eventId; }
    MiniEventSeason& MiniGameEventOperation() const;
    bool IsLocked() const { return _locks > 0; }

    void SetupMiniGameEventVisual() override;  ///< an override calls it
    void UpdateMiniGameEventTime(double time) override;
    void UpdateCurrentMiniGameEventToResetQuests(double) override {}

    static void describe(engine::Fields<MiniEventModal>& f);

protected:
    MiniEventModal(Runtime::EventId eventId, DailyDisplayPopupType popup) : _eventId(eventId), _popup(popup) {}

    engine::Task<> BaseInitialize(engine::Ref<MiniEventSheetContainerModalData> data) override;
    virtual engine::Task<> InitializeAfterBaseInit() { return {}; }
    Pages SheetDictionary() const override { return {}; }

private:
    friend class MiniEventLock;
    void SetLocks(int locks);
    void ShowRanking();
    engine::Task<> CloseAfterSeason();

    engine::Ref<engine::Button> _closeButton, _rankButton;
    engine::Ref<engine::Text> _remainTimeText;
    engine::Ref<LoadingPanel> _loading;
    std::vector<engine::Ref<engine::Object>> _blockers;  ///< over all that stands around the page
    Runtime::EventId _eventId;
    DailyDisplayPopupType _popup;
    int64_t _season = 0;  ///< in which it was opened
    int _locks = 0;
};

}  // namespace Runtime
