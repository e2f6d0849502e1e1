/*
 * Pays out one roll on a circular board and notes in the player's data what is still due, so that
 * an interrupted walk can be finished. The constructor fixes the slots and the hidden reward and
 * notes the full debt. Land and ClaimHidden then pay parts of it and reduce the note, while
 * SettleOwed rebuilds a walk from that note. The hidden reward has to come last: claiming it
 * clears the whole note, and landings pay only while something is owed.
 */
#include "data/operations/events/EasterEggWalk.h"

#include "core/Get.h"
#include "core/util/MathHelper.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {

PlayerEasterEggEventOperation& EasterEggOperation() { return *Get<SaveLoadManager>().PlayerEasterEggEventOperation; }

EasterEggWalk::EasterEggWalk(int steps, bool ignoreHidden) : _startSlotId(EasterEggOperation().CurrentCharSlotId()) {
    const EasterEggEventConfigItem& season = EasterEggOperation().Row();
    // Slot ids start at 1 and wrap: on a board of 20, a start at 19 gives 20 and then 1, since 20
    // % 20 + 1 is 1.
    for (int step = 0; step < steps; ++step)
        _slots.push_back(season.GetSlot((_startSlotId + step) % int(season.slots.size()) + 1));
    if (!ignoreHidden && !_slots.empty() && _slots.back().slotType == EasterEggSlotType::Hidden) {
        std::vector<float> weights;
        for (const EasterEggHiddenConfigItem& row : season.hiddenRewards) weights.push_back(row.hiddenRewardRate);
        _hidden = season.hiddenRewards.at(MathHelper::RandomChoiceFollowingDistribution(weights));
    }
    NoteOwed(Steps());
}

bool EasterEggWalk::SettleOwed() {
    if (!IsOwed()) return false;
    // A copy taken before the walk is built, because the constructor overwrites the note, with a
    // hidden id of 0.
    const auto owed = EasterEggOperation().Owed();
    EasterEggWalk walk(owed.steps, true);
    for (const EasterEggHiddenConfigItem& row : EasterEggOperation().Row().hiddenRewards)
        if (row.hiddenRewardId == owed.hiddenRewardId) walk._hidden = row;
    walk.NoteOwed(walk.Steps());
    walk.Settle();
    return true;
}

void EasterEggWalk::NoteOwed(int stepsLeft) const {
    EasterEggOperation().SetOwed({stepsLeft, _hidden ? _hidden->hiddenRewardId : 0});
}

/// Not when it was paid as its season ended.
bool EasterEggWalk::IsOwed() {
    const auto owed = EasterEggOperation().Owed();
    return owed.steps > 0 || owed.hiddenRewardId != 0;
}

ResourceRows EasterEggWalk::Land(int step) {
    for (int next = int(_landings.size()); next <= step; ++next) {
        // Only the last slot and a StartPoint on the way pay. With five steps and a StartPoint
        // third, the noted steps go from 5 to 2 to 0.
        const int stepsLeft = Steps() - next - 1;
        // The saved figure stands only on slots that pay.
        const bool pays = IsOwed() && (stepsLeft == 0 || SlotAt(next).slotType == EasterEggSlotType::StartPoint);
        if (pays) NoteOwed(stepsLeft);
        _landings.push_back(pays ? PayLanding(SlotAt(next)) : ResourceRows{});
    }
    return _landings.at(step);
}

ResourceRows EasterEggWalk::ClaimHidden() {
    if (_hidden && !_hiddenGranted && IsOwed()) {
        SaveLoadManager& save = Get<SaveLoadManager>();
        EasterEggOperation().SetOwed({});
        _hiddenGranted = save.PlayerResourceOperation->AddResource(
            _hidden->reward, ResourceEarnSourceType::EasterEggHidden, std::to_string(_hidden->hiddenRewardId));
        save.Save();
    }
    return _hiddenGranted.value_or(ResourceRows{});
}

void EasterEggWalk::Settle() {
    // Without steps this would be Land(-1), and the look-up at its end would throw.
    if (Steps() > 0) Land(Steps() - 1);
    ClaimHidden();
}

ResourceRows EasterEggWalk::PayLanding(const EasterEggSlotConfigItem& slot) {
    PlayerEasterEggEventOperation& board = EasterEggOperation();
    // Asked before the jump is recorded, since an Empty slot pays on the first visit only.
    const bool isFirstVisit = !board.IsJumpedToSlot(slot.slotId);
    board.JumpToSlotId(slot.slotId);

    ResourceData pay;
    if (slot.slotType == EasterEggSlotType::StartPoint)
        pay = {board.Row().milestoneMoneyType, slot.slotValue};
    else if (slot.slotType == EasterEggSlotType::Set)
        pay = {board.Row().milestoneMoneyType, board.NumberUnlockedOfSet(slot.slotValue)};
    else if (slot.slotType == EasterEggSlotType::Empty && isFirstVisit)
        pay = {board.Row().playMoneyType, slot.slotValue};

    SaveLoadManager& save = Get<SaveLoadManager>();
    ResourceRows granted;
    if (pay.resourceNumber > 0) {
        granted = save.PlayerResourceOperation->AddResource(pay, ResourceEarnSourceType::EasterEggJump,
                                                            std::to_string(slot.slotId));
    }
    // Needed even when nothing was granted: the jump and the lowered note must be stored together.
    save.Save();
    return granted;
}

}  // namespace Runtime
