/*
 * Draws the two rows of days, tabs for quests and cells for login gifts, while the rules stay with
 * the caller. Tabs ask the caller's functions how many days are open and what can be claimed, and
 * report a choice through show. Cells are filled once by Show and then switched between their
 * looks by SetupVisual. For tabs, Show must come before UpdateNotiUI, which calls the functions
 * stored there.
 */
#include "features/quests/Days.h"

#include "core/audio/AudioManager.h"
#include "engine/controls/Toggle.h"
#include "engine/reflect/FieldLists.h"
#include "features/quests/RewardWindow.h"

namespace Runtime {

// ---- Tabs

class QuestDayToggle : public engine::Toggle {
public:
    Ref<Object> _lock, _badge;
    Ref<Text> _dayText;

    FIELDS_AND_BASE(QuestDayToggle, engine::Toggle, _lock, _badge, _dayText)
};
COMPONENT(QuestDayToggle);

COMPONENT(DayTabs);

void DayTabs::describe(engine::Fields<DayTabs>& f) { FIELD_LIST(DayTabs, _toggles) }

void DayTabs::Show(Days days) {
    BeginLife();
    _days = std::move(days);
    int dayId = 0;
    for (const Ref<QuestDayToggle>& tab : _toggles) {
        // Listeners of an earlier Show go first, or one click would choose twice. The new one is
        // added only after setIsOn, so the preset tab isn't taken for a click.
        tab->onValueChanged.removeAll();
        tab->_dayText->setText(RewardWindow::DayName(++dayId));
        tab->setIsOn(dayId == _days.chosen);
        tab->onValueChanged.add([this, dayId](bool isOn) {
            if (!isOn) return;
            Get<AudioManager>().PlayClick();
            Choose(dayId);
        });
    }
    // The preset day equals the chosen one, so this doesn't call show for it; the caller loads the
    // first page.
    UpdateNotiUI();
}

void DayTabs::Choose(int dayId) {
    // A locked day isn't recorded as chosen. With 3 days open, tapping day 5 turns its tab on but
    // keeps the old page; once 5 days are open, UpdateNotiUI calls this again and the page loads.
    if (dayId == _days.chosen || dayId > _days.open()) return;
    _days.chosen = dayId;
    _days.show(dayId);
}

void DayTabs::UpdateNotiUI() {
    for (int dayId = 1; dayId <= int(_toggles.size()); ++dayId) {
        const QuestDayToggle& tab = *_toggles[size_t(dayId - 1)];
        const bool isLocked = dayId > _days.open();
        tab._lock->setActive(isLocked);
        tab._badge->setActive(!isLocked && _days.canClaim(dayId));
        if (tab.isOn()) Choose(dayId);
    }
}

// ---- Gifts

class OnlineStreakItemControl : public engine::Component {
public:
    Task<> Initialize(const ResourceRows& rewards) {
        _titleText->setText(RewardWindow::DayName(_dayId));
        return ResourceItemControl::ShowAll(_rewardsContainer, rewards,
                                            _isLarge ? ControlIds::RESOURCE_ITEM : ControlIds::RESOURCE_ITEM_SIMPLE);
    }

    void SetupVisual(bool isReached, bool canClaim) {
        // Reached but not claimable is taken as claimed. A day still ahead shows neither mark.
        _checked->setActive(isReached && !canClaim);
        _claimable->setActive(isReached && canClaim);
    }

    int _dayId = 1;
    bool _isLarge = false;
    Ref<Object> _claimable, _checked;
    Ref<Text> _titleText;
    Ref<ControlContainer> _rewardsContainer;

    FIELDS(OnlineStreakItemControl, _dayId, _isLarge, _claimable, _checked, _titleText, _rewardsContainer)
};
COMPONENT(OnlineStreakItemControl);

COMPONENT(DayCells);

void DayCells::describe(engine::Fields<DayCells>& f){FIELD_LIST(DayCells, _items)}

Task<> DayCells::Show(std::vector<ResourceRows> gifts) {
    BeginLife();
    co_await StopOnClose();
    std::vector<Task<>> fillings;
    for (const Ref<OnlineStreakItemControl>& cell : _items) {
        // The day comes from the cell's own field and not its place in the list: day 7 takes
        // gifts[6]. A day of 0 would wrap to a huge index and hide the cell.
        const size_t index = size_t(cell->_dayId - 1);
        cell->object().setActive(index < gifts.size());
        if (index < gifts.size()) fillings.push_back(cell->Initialize(gifts[index]));
    }
    co_await engine::whenAll(std::move(fillings));
}

void DayCells::SetupVisual(int currentDay, const std::function<bool(int)>& canClaim) {
    for (const auto& cell : _items) cell->SetupVisual(currentDay >= cell->_dayId, canClaim(cell->_dayId));
}

}  // namespace Runtime
