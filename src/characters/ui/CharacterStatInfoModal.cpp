/*
 * Lists how far the chef's stats stand above their base, with the total profit bonus apart from
 * the rest. Opening the modal sets a listener on the chef's profit stat and runs ShowStats once;
 * the listener's callback runs it again. ShowStats takes its numbers from RaiseOf, which it also
 * hands to CharacterStatInfoControl::ShowAll.
 */
#include "characters/ui/CharacterStatInfoControl.h"
#include "characters/ui/CostumeWindow.h"
#include "core/types/StatExtensions.h"
#include "gameplay/actors/staff/CharacterMain.h"
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {
namespace {

/// How far the chef's stats are above their base.
struct CharacterStatInfoModal : BaseModal<EmptyModalData> {
    Ref<Button> _closeButton;
    Ref<Text> _totalIncreaseProfitText;
    Ref<Object> _statGroup;
    Ref<ControlContainer> _container;

    StatListener _profitListener;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        const Ref<CharacterMain>& chef = Get<GameplayManager>().CharacterMain();
        // Without a chef the listener gets a null stat and RaiseOf answers 0 for each stat, so no
        // lines are added.
        _profitListener = StatListener(chef ? chef->TryGetStat(Gameplay::StatType::AllProfitMultiplier) : nullptr,
                                       [this] { run(ShowStats()); });
        // The listener's callback holds `this`, so it is dropped when the modal closes.
        WhenClosed([this] { _profitListener.Drop(); });
        return ShowStats();
    }

    Task<> ShowStats() {
        co_await Newest();
        // Lines are added to what the container holds, so those of an earlier run have to go first
        // or they would show twice.
        co_await _container->cleanup();
        _totalIncreaseProfitText->setText(BonusText(RaiseOf(Gameplay::StatType::AllProfitMultiplier)));
        co_await CharacterStatInfoControl::ShowAll(_container, RaiseOf);
        // Has to wait for ShowAll: only then does the count tell whether any stat was raised
        // enough for a line.
        _statGroup->setActive(_container->count() > 0);
    }

    static float RaiseOf(Gameplay::StatType stat) {
        const Ref<CharacterMain>& chef = Get<GameplayManager>().CharacterMain();
        if (!chef) return 0;
        const float total = chef->GetTotalStatValue(stat), base = chef->GetBaseStatValue(stat);
        // A percent stat is compared by difference: 0.05 raised to 0.12 gives 0.07. Others go by
        // ratio: 2 raised to 2.5 gives 0.25, and a base of zero or less gives 0, which avoids
        // dividing by zero.
        if (StatTypeExtensions::IsPercentValue(stat)) return total - base;
        return base > 0 ? total / base - 1 : 0;
    }

    FIELDS_AND_BASE(CharacterStatInfoModal, BaseModal, _closeButton, _totalIncreaseProfitText, _statGroup, _container)
};
COMPONENT(CharacterStatInfoModal);

struct ResourceEquipmentInfoModalData : IModalData {
    int32_t equipmentId = 0, equipmentLevel = 0;
};

/// Has no markup yet, and nothing opens it.
struct ResourceEquipmentInfoModal : BaseModal<ResourceEquipmentInfoModalData> {
    Ref<Button> _closeButton;

    FIELDS_AND_BASE(ResourceEquipmentInfoModal, BaseModal, _closeButton)
};
COMPONENT(ResourceEquipmentInfoModal);

}  // namespace
}  // namespace Runtime
