// The windows beside the dice board.
#include "app/ui/Window.h"
#include "core/tables/events/EasterEggEventConfig.h"
#include "data/operations/events/EasterEggWalk.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "events/mini_events/games/GameParts.h"
#include "events/mini_events/games/SetRewardsModal.h"
#include "ui/common/resources/ResourceInfo.h"

namespace Runtime {
namespace {

// One roll on offer. `_id` is set in the scene and must be a roll id of the season, because `Fill`
// looks up range and price with it.
struct EasterEggChangeRollItemControl : engine::Component {
    int32_t _id = 0;
    Ref<Text> _rollText, _priceText;
    Ref<Image> _priceIcon;
    Ref<Button> _selectButton;
    Ref<Object> _chosenMark;
    LoadedIcon _coin;

    FIELDS(EasterEggChangeRollItemControl, _id, _rollText, _priceText, _priceIcon, _selectButton, _chosenMark)
};
COMPONENT(EasterEggChangeRollItemControl);

// Lists the rolls of the season, marks the current one and closes as soon as another is picked.
struct EasterEggChangeRollModal : MiniEventSideModal {
    std::vector<Ref<EasterEggChangeRollItemControl>> _controls;

    Task<> Fill() override {
        const EasterEggEventConfigItem& season = EasterEggOperation().Row();
        for (const Ref<EasterEggChangeRollItemControl>& cell : _controls) {
            const EasterEggRollConfigItem& roll = season.GetRoll(cell->_id);
            cell->_rollText->setText(formatText(Words("rolls_with_number"), roll.minRoll, roll.maxRoll));
            cell->_priceText->setText(std::to_string(roll.costCoin));
            cell->_coin.Show(cell->_priceIcon, ResourceInfo::Icon(season.playMoneyType), Life());
            cell->_chosenMark->setActive(roll.rollTypeId == EasterEggOperation().CurrentRollId());
            // The id is captured by value, since `roll` is gone by the time of the click.
            UIExtensions::SetClickListener(cell->_selectButton, [this, id = roll.rollTypeId] { OnSelect(id); });
        }
        co_return;
    }

    // The choice is saved before the window closes. The marks need no redraw, as `Fill` sets them
    // when the window is filled again.
    void OnSelect(int rollId) {
        EasterEggOperation().SetRollId(rollId);
        Get<SaveLoadManager>().Save();
        CloseOnceOpen();
    }

    FIELDS_AND_BASE(EasterEggChangeRollModal, MiniEventSideModal, _controls)
};
COMPONENT(EasterEggChangeRollModal);

// Supplies only the season's data; the base class draws the window and runs the claim.
struct EasterEggSetRewardsModal : SetRewardsModal {
    // Built anew from the current season at each call, so the rows follow a change of season.
    std::vector<Row> Rows() const override { return RowsOf(EasterEggOperation().Row().setRewards); }
    MiniEventSets Sets() const override { return EasterEggOperation().Sets(); }
    ResourceEarnSourceType EarnSource() const override { return ResourceEarnSourceType::ClaimSetEasterEgg; }
    // Only records the claim. `SetRewardsModal::Claim` has added the reward just before and saves
    // just after.
    void RecordClaim(int setRequired) override { EasterEggOperation().ClaimSetReward(setRequired); }

    FIELDS_AND_BASE(EasterEggSetRewardsModal, SetRewardsModal)
};
COMPONENT(EasterEggSetRewardsModal);

}  // namespace
}  // namespace Runtime
