/*
 * Shows one milestone as ahead, ready or claimed, working the state out from the rules in its data
 * at each update. The cell stores no state of its own, so after a claim its owner has to call
 * UpdateUI.
 */
#include "features/quests/MilestoneCell.h"

#include "engine/reflect/FieldLists.h"
#include "engine/ui/Canvas.h"
#include "features/quests/RewardWindow.h"

namespace Runtime {

COMPONENT(MilestoneCell);

void MilestoneCell::describe(engine::Fields<MilestoneCell>& f){
    FIELD_LIST(MilestoneCell, _claimed, _ready, _claimButton, _filters, _requiredText, _resourceItemControl)}

Task<> MilestoneCell::Fill(Ref<MilestoneCellData> data) {
    _data = data;
    // The place is read at the click, so the reward starts from where the cell is by then.
    UIExtensions::SetClickListener(
        _claimButton, [this, data] { data->rules.claim(data->milestone, _resourceItemControl->object().position()); });
    _requiredText->setText(std::to_string(data->milestone.required));
    UpdateUI();
    return RewardWindow::ShowReward(_resourceItemControl, data->milestone.reward);
}

void MilestoneCell::UpdateUI() {
    // Owners may refresh cells that were never filled, and _data is empty until Fill.
    if (!IsAlive()) return;
    const bool isClaimed = _data->rules.isClaimed(_data->milestone.id);
    const bool canClaim = !isClaimed && _data->rules.points() >= _data->milestone.required;
    _claimButton->object().setActive(canClaim);
    _ready->setActive(canClaim);
    _claimed->setActive(isClaimed);
    _filters->setAlpha(isClaimed ? 0.55f : 1);
    _requiredText->setColour(StringExtensions::GetColor(isClaimed || canClaim ? "reached" : "unreached"));
}

}  // namespace Runtime
