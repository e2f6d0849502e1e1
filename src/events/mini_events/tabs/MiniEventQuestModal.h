#pragma once
#include "app/ui/BaseModal.h"
#include "app/ui/WindowData.h"
#include "core/types/Events.h"
#include "gameplay/timers/events/EventTimers.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace Runtime {

class QuestList;

/// The quests of an event whose window has no tabs (`mini-event-quest-window`).
class MiniEventQuestModal : public BaseModal<EmptyModalData>, public IMiniGameEventUI {
public:
    void SetupMiniGameEventVisual() override;
    void UpdateMiniGameEventTime(double time) override;
    void UpdateCurrentMiniGameEventToResetQuests(double) override {}
    static void describe(engine::Fields<MiniEventQuestModal>& f);

protected:
    MiniEventQuestModal(EventId eventId, const char* cell) : _eventId(eventId), _cell(cell) {}
    engine::Task<> BaseInitialize(engine::Ref<EmptyModalData> data) override;

private:
    engine::Ref<engine::Button> _closeButton;
    engine::Ref<engine::Text> _titleText, _remainTimeText;
    engine::Ref<QuestList> _quests;
    EventId _eventId;
    int64_t _season = 0;  ///< in which it was opened
    const char* _cell;
};

}  // namespace Runtime
