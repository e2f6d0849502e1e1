#pragma once
#include "app/ui/WindowLife.h"
#include "core/resources/ResourceData.h"

namespace Runtime {

class OnlineStreakItemControl;
class QuestDayToggle;

// Days count from 1.

/// A tab for each day of quests. A locked one can be chosen too, but loads nothing.
class DayTabs : public BaseWidget {
public:
    struct Days {
        std::function<int()> open;  ///< the later days are locked
        int chosen = 1;
        std::function<bool(int dayId)> canClaim;
        std::function<void(int dayId)> show;  ///< hears every later choice
    };

    void Show(Days days);
    void UpdateNotiUI();  ///< after quests have changed, or a day has opened: one that was chosen before is shown now

    static void describe(engine::Fields<DayTabs>& f);

private:
    void Choose(int dayId);

    std::vector<engine::Ref<QuestDayToggle>> _toggles;
    Days _days;
};

/// The gifts of a week of logins: claimed, ready or coming.
class DayCells : public BaseWidget {
public:
    engine::Task<> Show(std::vector<ResourceRows> gifts);  ///< cells without one are hidden
    void SetupVisual(int currentDay, const std::function<bool(int dayId)>& canClaim);

    static void describe(engine::Fields<DayCells>& f);

private:
    std::vector<engine::Ref<OnlineStreakItemControl>> _items;
};

}  // namespace Runtime
